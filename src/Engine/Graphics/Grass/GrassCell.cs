namespace Engine.Graphics;

/// <summary>Plants of one kind on a few square metres, with what was cut of them.</summary>
public sealed class GrassCell
{
    private readonly GrassPlot plot;
    private readonly GrassTuft[] tufts;

    /// <summary>How much of each was cut and hasn't grown back: 0 for whole ones, 255 for those that were just mown.</summary>
    private readonly byte[] missing;

    /// <summary>Seconds until each is whole again; empty for plants that don't grow back.</summary>
    private readonly float[] untilWhole;

    /// <param name="plot">Others may have cells of the same one, and mow these.</param>
    public GrassCell(GrassPlot plot)
    {
        (this.plot, tufts, missing) = (plot, plot.Tufts, new byte[plot.Count]);
        untilWhole = Kind.RegrowSeconds < 0 ? [] : new float[plot.Count];
    }

    public GrassKind Kind => plot.Kind;

    public Bounds Bounds => plot.Bounds;

    public float Area => plot.Area;

    public int Count => tufts.Length;

    public int CutCount { get; private set; }

    /// <summary>Grows whenever something was cut or has grown back.</summary>
    internal int Version { get; private set; }

    internal ReadOnlySpan<GrassTuft> Tufts => tufts;

    internal ReadOnlySpan<byte> Missing => missing;

    /// <inheritdoc cref="GrassPlot.GrowsAt"/>
    public bool GrowsAt(Vector3 place, float reach = 0) => plot.GrowsAt(place, reach);

    /// <summary>Cuts what something has passed on its way.</summary>
    /// <param name="cut">Gets the tufts that stood high enough.</param>
    public void Cut(Vector3 from, Vector3 to, float radius, List<CutTuft> cut)
    {
        var way = to - from;
        var length = MathF.Max(way.LengthSquared(), 1e-6f);
        for (var i = 0; i < tufts.Length; i++)
        {
            var place = tufts[i].Position;
            var passed = from + (way * Numbers.Clamp01(Vector3.Dot(place - from, way) / length));
            if (1 - Share(missing[i]) <= Kind.RequiredHeightForCut || Vector3.DistanceSquared(place, passed) > radius * radius)
                continue;

            CutCount += missing[i] == 0 ? 1 : 0;
            Version++;
            cut.Add(new CutTuft(place, tufts[i].Ground, Kind, 1 - Share(missing[i])));
            missing[i] = byte.MaxValue;
            if (untilWhole.Length > 0)
                untilWhole[i] = Kind.RegrowSeconds;
        }
    }

    /// <summary>Lets what was cut grow on.</summary>
    /// <param name="low">Gets the tufts that aren't whole yet.</param>
    public void Grow(float seconds, List<CutTuft> low)
    {
        if (CutCount == 0 || untilWhole.Length == 0)
            return;

        Version++;
        for (var i = 0; i < missing.Length; i++)
        {
            if (missing[i] == 0)
                continue;

            untilWhole[i] -= seconds;
            missing[i] = MissingAt(untilWhole[i]);
            if (missing[i] == 0)
                CutCount--;
            else
                low.Add(new CutTuft(tufts[i].Position, tufts[i].Ground, Kind, Share(missing[i])));
        }
    }

    public void GrowBack()
    {
        if (CutCount == 0)
            return;

        Array.Clear(missing);
        CutCount = 0;
        Version++;
    }

    private static float Share(byte missing) => missing / (float)byte.MaxValue;

    /// <summary>Never 0 before it is whole, whatever the curve says.</summary>
    private byte MissingAt(float untilWhole) => untilWhole <= 0
        ? (byte)0
        : (byte)Math.Clamp(byte.MaxValue * (1 - Kind.RegrowCurve.At(1 - (untilWhole / Kind.RegrowSeconds))), 1, byte.MaxValue);
}
