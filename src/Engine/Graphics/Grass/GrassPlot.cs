namespace Engine.Graphics;

/// <summary>Plants of one kind on a few square metres, as they were planted. A <see cref="GrassCell"/> lets them be mown.</summary>
public sealed class GrassPlot
{
    /// <param name="tufts">
    /// In such an order that the first of them, however few, are spread evenly: from far away only these are drawn.
    /// </param>
    /// <param name="area">The ground on which they stand, in square metres.</param>
    /// <param name="kind">Common grass if none is given.</param>
    public GrassPlot(GrassTuft[] tufts, float area, GrassKind? kind = null)
    {
        (Tufts, Area, Kind) = (tufts, area, kind ?? GrassKind.Common);
        var bounds = Bounds.Empty;
        foreach (ref readonly var tuft in tufts.AsSpan())
            bounds = bounds.Include(tuft.Position).Include(tuft.Position + new Vector3(0, tuft.Height, 0));

        Bounds = bounds.Expand(GrassTuft.Radius);
    }

    public GrassKind Kind { get; }

    public Bounds Bounds { get; }

    public float Area { get; }

    public int Count => Tufts.Length;

    internal GrassTuft[] Tufts { get; }

    /// <summary>Whether a place lies among the tufts or as near to one as given, seen from above.</summary>
    public bool GrowsAt(Vector3 place, float reach = 0)
    {
        var radius = MathF.Max(MathF.Max(GrassTuft.Radius, MathF.Sqrt(Area / Count)), reach);
        foreach (ref readonly var tuft in Tufts.AsSpan())
        {
            if ((tuft.Position - place).Planar().LengthSquared() <= radius * radius)
                return true;
        }

        return false;
    }
}
