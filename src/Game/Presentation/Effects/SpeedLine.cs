namespace Kestrun.Whirlix.Fx;

/// <summary>One wedge, in fractions of the picture from its bottom left corner.</summary>
/// <param name="Tip">Towards the middle.</param>
/// <param name="End">Beyond the edge.</param>
/// <param name="Strength">0 to 1: it flashes up and fades.</param>
public readonly record struct SpeedLine(Vector2 Tip, Vector2 End, float Width, float Strength)
{
    private const float Seconds = 0.35f;
    private const float Longest = 0.28f;

    /// <param name="index">They stand in a circle, each with a rhythm of its own.</param>
    /// <param name="source">Where the whirlix is heading; all lines come from there.</param>
    public static SpeedLine At(int index, int count, double time, Vector2 source)
    {
        var (round, life) = Rhythm(index, time);
        var angle = (index + Noise.At(round, index, 1) - 0.5f) / count * MathF.Tau;
        var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        var edge = DistanceToEdge(source, way, 0);

        // It sets out in the margin and shoots outwards.
        var innermost = MathF.Max(DistanceToEdge(source, way, SpeedLines.Margin), edge - Longest);
        var tip = float.Lerp(innermost, edge, life * 0.7f);
        var isSky = way.Y > 0.25f;
        return new SpeedLine(
            source + (way * tip),
            source + (way * (edge + 0.03f)),
            0.02f + (0.03f * Noise.At(round, index, 2)),
            isSky ? 0 : MathF.Sin(life * MathF.PI) * (0.3f + (0.3f * Noise.At(round, index, 3))));
    }

    private static (int Round, float Life) Rhythm(int index, double time)
    {
        var rounds = (time / Seconds) + (index * 0.618);
        var round = Math.Floor(rounds);
        return ((int)round, (float)(rounds - round));
    }

    /// <summary>From a place within the picture to its edge, less a margin.</summary>
    private static float DistanceToEdge(Vector2 from, Vector2 way, float margin)
    {
        var side = way.X > 0 ? 1 - margin - from.X : from.X - margin;
        var height = way.Y > 0 ? 1 - margin - from.Y : from.Y - margin;
        return MathF.Max(0, MathF.Min(side / MathF.Max(MathF.Abs(way.X), 1e-4f), height / MathF.Max(MathF.Abs(way.Y), 1e-4f)));
    }
}
