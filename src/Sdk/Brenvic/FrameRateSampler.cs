namespace BrenvicV3;

/// <summary>Frame rates over a window of some minutes.</summary>
internal sealed class FrameRateSampler
{
    private const int WindowFrames = 7200;

    /// <summary>A window that is shown again begins with a frame that took no time, and no display is that fast.</summary>
    private const float ShortestFrame = 0.001f;

    private int count;
    private double sum;
    private float lowest;
    private float highest;

    /// <summary>True when a window is full; its numbers stay readable until the next frame.</summary>
    public bool Add(float deltaSeconds)
    {
        if (deltaSeconds < ShortestFrame)
            return false;

        if (count == WindowFrames)
            count = 0;

        if (count == 0)
            (sum, lowest, highest) = (0, float.MaxValue, 0);

        var rate = 1 / deltaSeconds;
        (sum, lowest, highest) = (sum + rate, MathF.Min(lowest, rate), MathF.Max(highest, rate));
        return ++count == WindowFrames;
    }

    /// <summary>Above 60 frames a second nobody sees a difference.</summary>
    public Dictionary<string, string> Describe() => new()
    {
        ["averageFPS"] = Format(Math.Min(sum / count, 60)),
        ["minFPS"] = Format(lowest),
        ["maxFPS"] = Format(Math.Min(highest, 60)),
        ["usedSystemMemory"] = Format(Environment.WorkingSet),
    };

    private static string Format(double value) => value.ToString("0.00", CultureInfo.InvariantCulture);
}
