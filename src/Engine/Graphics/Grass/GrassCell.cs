namespace Engine.Graphics;

/// <summary>Plants of one kind on a few square metres.</summary>
public sealed class GrassCell
{
    private readonly GrassTuft[] tufts;
    private readonly bool[] isCut;

    /// <param name="tufts">
    /// In such an order that the first of them, however few, are spread evenly: from far away only these are drawn.
    /// </param>
    /// <param name="area">The ground on which they stand, in square metres.</param>
    /// <param name="kind">Common grass if none is given.</param>
    public GrassCell(GrassTuft[] tufts, float area, GrassKind? kind = null)
    {
        (this.tufts, Area, Kind) = (tufts, area, kind ?? GrassKind.Common);
        isCut = new bool[tufts.Length];
        var bounds = Bounds.Empty;
        foreach (ref readonly var tuft in tufts.AsSpan())
            bounds = bounds.Include(tuft.Position).Include(tuft.Position + new Vector3(0, tuft.Height, 0));

        Bounds = bounds.Expand(GrassTuft.Radius);
    }

    public GrassKind Kind { get; }

    public Bounds Bounds { get; }

    public float Area { get; }

    public int Count => tufts.Length;

    public int CutCount { get; private set; }

    /// <summary>Grows whenever something was cut or has grown back.</summary>
    internal int Version { get; private set; }

    internal ReadOnlySpan<GrassTuft> Tufts => tufts;

    internal ReadOnlySpan<bool> IsCut => isCut;

    /// <summary>Whether a place lies among the tufts or as near to one as given, seen from above.</summary>
    public bool GrowsAt(Vector3 place, float reach = 0)
    {
        var radius = MathF.Max(MathF.Max(GrassTuft.Radius, MathF.Sqrt(Area / Count)), reach);
        foreach (ref readonly var tuft in tufts.AsSpan())
        {
            if ((tuft.Position - place).Planar().LengthSquared() <= radius * radius)
                return true;
        }

        return false;
    }

    /// <summary>Cuts what something has passed on its way.</summary>
    /// <param name="cut">Gets the tufts that were not cut before.</param>
    public void Cut(Vector3 from, Vector3 to, float radius, List<CutTuft> cut)
    {
        var way = to - from;
        var length = MathF.Max(way.LengthSquared(), 1e-6f);
        for (var i = 0; i < tufts.Length; i++)
        {
            var place = tufts[i].Position;
            var passed = from + (way * Numbers.Clamp01(Vector3.Dot(place - from, way) / length));
            if (isCut[i] || Vector3.DistanceSquared(place, passed) > radius * radius)
                continue;

            isCut[i] = true;
            CutCount++;
            Version++;
            cut.Add(new CutTuft(place, tufts[i].Ground, Kind));
        }
    }

    public void GrowBack()
    {
        if (CutCount == 0)
            return;

        Array.Clear(isCut);
        CutCount = 0;
        Version++;
    }
}
