using Engine.Platform;
using Engine.Preferences;
using KorvaneSDK;
using Sdk;

namespace BrenvicV3;

/// <summary>Starts the outside platforms, and hands events and remote values between them and the game.</summary>
public sealed class BrenvicMono : Component, IFrameUpdate
{
    private const string DevModeKey = "BrenvicDevMode";

    /// <summary>No platform holds up the boot for longer, whatever its own limits are.</summary>
    private const double PatienceSeconds = 10;

    private readonly FrameRateSampler frameRates = new();
    private PreferenceStore preferences = null!;

    public required Installation Installation { get; init; }

    public required Korvane Korvane { get; init; }

    public required RemoteValues Remote { get; init; }

    /// <summary>Besides the maker's own analytics.</summary>
    public IReadOnlyList<IPlatform> Platforms { get; init; } = [];

    /// <summary>Names of the platforms that the boot waits for.</summary>
    public IReadOnlyList<string> Preconditions { get; init; } = [];

    public AdvertCounters Adverts { get; private set; } = null!;

    public DebugEntries Debug { get; } = new();

    public bool IsInitialized { get; private set; }

    /// <summary>Whether the services tell in the log what they do. The choice is kept.</summary>
    public bool IsDevMode
    {
        get => preferences.GetInt(DevModeKey) == 1;
        set => preferences.SetInt(DevModeKey, value ? 1 : 0);
    }

    public void FrameUpdate()
    {
        if (frameRates.Add(World.Clock.UnscaledDelta))
            TrackPerformance();
    }

    public void Track(string name, IReadOnlyDictionary<string, string> parameters)
    {
        if (IsDevMode)
            Log.Info($"[Brenvic] Event {name}: {string.Join(", ", parameters.Select(static entry => $"{entry.Key}: {entry.Value}"))}");

        Korvane.Track(name, parameters);
        foreach (var analytics in Platforms.OfType<IAnalytics>())
            analytics.Track(name, parameters);
    }

    protected override void OnCreated()
    {
        preferences = World.Get<PreferenceStore>();
        Adverts = new AdvertCounters(World.Clock, preferences);
        Debug.Add(new DebugMethod("EnableBrenvicLogs", "Brenvic", () => IsDevMode = true));
        Debug.Add(new DebugMethod("DisableBrenvicLogs", "Brenvic", () => IsDevMode = false));
        Debug.Add(new DebugInfo("DeviceID", "Quarlet", () => Installation.Id));
        Korvane.RemoteConfigFetched += UseRemoteValues;
        BrenvicAPI.Mono = this;
        StartPlatforms().Forget("Starting the services");
    }

    protected override void OnDestroyed() => Korvane.RemoteConfigFetched -= UseRemoteValues;

    private async Task StartPlatforms()
    {
        var needed = new List<Task>();
        foreach (var platform in Platforms.Prepend(Korvane))
        {
            var start = Start(platform);
            if (Preconditions.Contains(platform.Name))
                needed.Add(start);
        }

        var ready = Task.WhenAll(needed);
        await Task.WhenAny(ready, World.Tasks.Delay(PatienceSeconds, ClockKind.Real, DestroyToken));
        if (!ready.IsCompleted)
            Log.Error($"Some services haven't started within {PatienceSeconds} s. The game goes on without waiting for them.");

        IsInitialized = true;
        ReportExperiments();
    }

    private static async Task Start(IPlatform platform)
    {
        try
        {
            await platform.Start();
        }
        catch (Exception exception)
        {
            Log.Error($"{platform.Name} can't start. The game goes on without it.", exception);
        }
    }

    private void UseRemoteValues(IReadOnlyDictionary<string, string> fetched)
    {
        Remote.Apply(fetched);
        if (IsInitialized)
            ReportExperiments();
    }

    private void ReportExperiments()
    {
        var (first, second) = (Remote.PrimaryExperiment, Remote.SecondaryExperiment);
        var groups = new[] { first, second }.OfType<Experiment>().ToDictionary(test => test.Name, test => test.Value);
        if (groups.Count == 0)
            return;

        Korvane.SetAbGroups(first?.Value, second?.Value);
        Track("ABGroup", groups);
    }

    private void TrackPerformance()
    {
        var parameters = frameRates.Describe();
        parameters["deviceModel"] = Installation.System.DeviceModel;
        parameters["deviceType"] = Installation.System.DeviceType;
        parameters["deviceId"] = Installation.Id;
        Track("devicePerformance", parameters);
    }
}
