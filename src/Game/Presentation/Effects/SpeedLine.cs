namespace Kestrun.Whirlix.Fx;

/// <summary>One wedge that shoots out of the picture, in fractions of it from its bottom left corner.</summary>
/// <param name="Tip">Towards the middle.</param>
/// <param name="End">Beyond the edge.</param>
/// <param name="Width">At its end, of the picture's height.</param>
public readonly record struct SpeedLine(Vector2 Tip, Vector2 End, float Width)
{
    /// <summary>Part of the picture on each side that lines keep to, so that nothing hides the road.</summary>
    public const float Margin = 0.2f;

    private const float Seconds = 0.3f;

    /// <summary>Part of that time in which it swells up, before it sets out.</summary>
    private const float Swelling = 0.2f;
    private const float Longest = 0.4f;

    // Angles below the horizon. Higher up is what is still far, and lower down the track of the whirlix.
    private const float Highest = 0.15f;
    private const float Lowest = 1.25f;

    /// <param name="index">They stand in a fan on each side, each with a rhythm of its own.</param>
    /// <param name="source">Where the whirlix is heading; all lines come from there.</param>
    /// <param name="strength">Share of the lines that is shown.</param>
    public static SpeedLine At(int index, int count, double time, Vector2 source, float strength)
    {
        var (round, life) = Rhythm(index, time);
        var angle = float.Lerp(Highest, Lowest, (index + Noise.At(round, index, 1)) / count);
        var way = new Vector2(index % 2 == 0 ? MathF.Cos(angle) : -MathF.Cos(angle), -MathF.Sin(angle));
        var isShown = ((index * 7) + (round * 3)) % count < strength * count;

        var edge = DistanceToEdge(source, way, 0);
        var innermost = MathF.Max(DistanceToEdge(source, way, Margin), edge - Longest);
        return new SpeedLine(
            source + (way * Numbers.Remap(life, Swelling, 1, innermost, edge)),
            source + (way * (edge + 0.03f)),
            isShown ? Numbers.Lerp(0.5f, 1, life / Swelling) * (0.016f + (0.012f * Noise.At(round, index, 2))) : 0);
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
