namespace Engine;

/// <summary>How smoothly the game ran for a while, in frames per second. All are 0 before the first frame.</summary>
public sealed class FrameRates
{
    /// <summary>A window that is shown again begins with a frame that took no time, and no display is that fast.</summary>
    private const float ShortestFrame = 0.001f;

    /// <summary>What takes longer is a machine that slept.</summary>
    private const float LongestFrame = 10;

    public int Frames { get; private set; }

    public double Seconds { get; private set; }

    public float Average => Frames > 0 ? (float)(Frames / Seconds) : 0;

    /// <summary>Of a single frame, as is <see cref="Highest"/>.</summary>
    public float Lowest { get; private set; }

    public float Highest { get; private set; }

    public void Add(float frameSeconds)
    {
        if (frameSeconds is < ShortestFrame or > LongestFrame)
            return;

        var rate = 1 / frameSeconds;
        (Lowest, Highest) = Frames > 0 ? (MathF.Min(Lowest, rate), MathF.Max(Highest, rate)) : (rate, rate);
        Frames++;
        Seconds += frameSeconds;
    }

    public void Clear() => (Frames, Seconds, Lowest, Highest) = (0, 0, 0, 0);

    /// <summary>The average, and what a frame took, for a display.</summary>
    public override string ToString() => Frames > 0 ? $"FPS: {Average:0} ({1000 / Average:0.0} ms)" : "FPS: 0";
}
