using Sdk;

namespace BrenvicV3;

/// <summary>Tells the maker every few minutes how smoothly the game runs, and on what kind of machine.</summary>
internal sealed class PerformanceReports : Component, IFrameUpdate
{
    private const int FramesPerReport = 7200;

    /// <summary>Above it nobody sees a difference.</summary>
    private const float HighestRate = 60;

    /// <summary>A window that is shown again begins with a frame that took no time, and no display is that fast.</summary>
    private const float ShortestFrame = 0.001f;

    private int count;
    private double sum;
    private float lowest = float.MaxValue;
    private float highest;

    public required Installation Installation { get; init; }

    public void FrameUpdate()
    {
        if (World.Clock.UnscaledDelta < ShortestFrame)
            return;

        var rate = 1 / World.Clock.UnscaledDelta;
        (sum, lowest, highest) = (sum + rate, MathF.Min(lowest, rate), MathF.Max(highest, rate));
        if (++count < FramesPerReport)
            return;

        Report();
        (count, sum, lowest, highest) = (0, 0, float.MaxValue, 0);
    }

    private void Report() => BrenvicAPI.TrackCustomEvent("devicePerformance", new Dictionary<string, string>
    {
        ["averageFPS"] = Format(Math.Min(sum / count, HighestRate)),
        ["minFPS"] = Format(lowest),
        ["maxFPS"] = Format(Math.Min(highest, HighestRate)),
        ["usedSystemMemory"] = Format(Environment.WorkingSet),
        ["deviceModel"] = Installation.System.DeviceModel,
        // A machine's own name is often that of its owner.
        ["deviceName"] = Installation.System.DeviceModel,
        ["deviceType"] = Installation.System.DeviceType,
        ["deviceId"] = Installation.Id,
    });

    private static string Format(double value) => value.ToString("0.00", CultureInfo.InvariantCulture);
}
