using Sdk;

namespace BrenvicV3;

/// <summary>Tells the maker every few minutes how smoothly the game runs, and on what kind of machine.</summary>
internal sealed class PerformanceReports : Component, IFrameUpdate
{
    private const int FramesPerReport = 7200;

    /// <summary>Above it nobody sees a difference.</summary>
    private const float HighestRate = 60;

    private readonly FrameRates rates = new();

    public required Installation Installation { get; init; }

    public void FrameUpdate()
    {
        rates.Add(World.Clock.UnscaledDelta);
        if (rates.Frames < FramesPerReport)
            return;

        BrenvicAPI.WriteLine($"AverageFPS: {Format(rates.Average)}");
        Report();
        rates.Clear();
    }

    private void Report() => BrenvicAPI.TrackCustomEvent("devicePerformance", new Dictionary<string, string>
    {
        ["averageFPS"] = Format(Math.Min(rates.Average, HighestRate)),
        ["minFPS"] = Format(rates.Lowest),
        ["maxFPS"] = Format(Math.Min(rates.Highest, HighestRate)),
        ["usedSystemMemory"] = Format(Environment.WorkingSet),
        ["deviceModel"] = Installation.System.DeviceModel,
        // A machine's own name is often that of its owner.
        ["deviceName"] = Installation.System.DeviceModel,
        ["deviceType"] = Installation.System.DeviceType,
        ["deviceId"] = Installation.Id,
    });

    private static string Format(double value) => value.ToString("0.00", CultureInfo.InvariantCulture);
}
