/*
 * Starts the platforms one after another and links them with the game through BrenvicAPI, whose
 * static Mono points at this component. OnCreated builds the helpers, subscribes to fetched remote
 * values and sets off two background tasks, one for the adverts and one that runs StartPlatforms.
 * IsInitialized turns true near the end of that sequence and decides whether UseRemoteValues
 * reports experiments at once. The starter and the helpers are null until OnCreated has run, so
 * IsReady fails before that.
 */
using Engine.Preferences;
using Sdk;

namespace BrenvicV3;

/// <summary>Starts the outside platforms, and hands events and remote values between them and the game.</summary>
public sealed class BrenvicMono : Component
{
    private const string DevModeKey = "brenvic_devModeEnabledLocalOverride";

    /// <summary>
    /// Keys that already have a debug line. DebugEntries.Add doesn't look for doubles of a
    /// DebugInfo, so without this set every fetch would list the same keys again.
    /// </summary>
    private readonly HashSet<string> listedValues = [];
    private PlatformStarter starter = null!;
    private ExperimentReports experiments = null!;

    public required SDKConfiguration Configuration { get; init; }

    public required Installation Installation { get; init; }

    public required PlatformSet Platforms { get; init; }

    public required RemoteValues Remote { get; init; }

    /// <summary>Null where nobody can write any.</summary>
    public BugReports? BugReports { get; init; }

    public AdUnits AdUnits { get; init; } = new();

    public AdvertCounters AdvertCounters { get; private set; } = null!;

    internal AdvertDesk Adverts { get; private set; } = null!;

    internal AttributionDesk Attribution { get; private set; } = null!;

    internal ConnectionWatch Connection { get; private set; } = null!;

    public UserTags UserTags { get; private set; } = null!;

    public DebugEntries Debug { get; } = new();

    public bool IsInitialized { get; private set; }

    /// <summary>Whether the services tell in the log what they do. The choice is kept.</summary>
    public bool IsDevMode
    {
        // A stored choice wins over the configuration: with DevMode true and nothing stored this
        // reads 1 and gives true, while a stored 0 gives false.
        get => Installation.Memory.GetInt(DevModeKey, Configuration.DevMode ? 1 : 0) == 1;
        set => Installation.Memory.SetInt(DevModeKey, value ? 1 : 0);
    }

    /// <summary>Whether a platform has started.</summary>
    public bool IsReady(IPlatform platform) => starter.IsReady(platform);

    /// <summary>
    /// Doesn't raise BrenvicAPI.OnEventTrack itself; TrackCustomEvent does that after calling here.
    /// </summary>
    public void Track(string name, IReadOnlyDictionary<string, string> parameters)
    {
        if (IsDevMode)
        {
            var pairs = parameters.Select(static entry => $"{entry.Key}: {entry.Value}");
            BrenvicAPI.WriteLine($"Logging custom event: {name} with parameters: {string.Join(", ", pairs)}");
        }

        foreach (var analytics in (ReadOnlySpan<IAnalytics>)[Platforms.SecondaryAnalytics, Platforms.Korvane, Platforms.CloudPlatform])
            analytics.Tell(name, platform => platform.Track(name, parameters));
    }

    protected override void OnCreated()
    {
        starter = new PlatformStarter(World.Tasks, DestroyToken);
        AdvertCounters = new AdvertCounters(World.Clock, World.Get<PreferenceStore>());
        // One task for both the advert desk and the MediationInitializer. It only waits; the
        // mediation itself is started in StartPlatforms.
        var networkStart = World.Tasks.Until(() => starter.IsReady(Platforms.Mediation), DestroyToken);
        Adverts = new AdvertDesk(this, networkStart);
        Attribution = new AttributionDesk(this);
        Connection = new ConnectionWatch(World.Tasks, DestroyToken);
        experiments = new ExperimentReports(this);
        UserTags = new UserTags(Platforms.Korvane, Installation, Debug);
        Platforms.Korvane.RemoteConfigFetched += UseRemoteValues;
        // Has to come before the event debugger is added, since that registers its button through
        // BrenvicAPI, which drops it while Mono is null.
        BrenvicAPI.Mono = this;
        new ServiceCommands(this).Register();
        ListRemoteValues();
        Object.Add(new PerformanceReports { Installation = Installation });
        // Read once, so switching the mode on later doesn't add the debugger to this component.
        if (IsDevMode)
            Object.Add<BrenvicEventDebugger>();

        new MediationInitializer(this).Run(networkStart).Forget("Starting the adverts");
        StartPlatforms().Forget("Starting the services");
    }

    protected override void OnDestroyed()
    {
        Platforms.Korvane.RemoteConfigFetched -= UseRemoteValues;
        Adverts.Dispose();
    }

    private async Task StartPlatforms()
    {
        // Players hardly have other lines, and a bug report without any would not even tell the version.
        Log.Info($"{Installation.AppName} {Installation.Version} on {Installation.System.OperatingSystem}");
        BrenvicAPI.WriteLine($"Starting initialize sequence for deviceID: {Installation.Id}, Environment: {Installation.Environment}");
        (IPlatform, BootConfiguration)[] order =
        [
            (Platforms.Mediation, Configuration.Mediation),
            (Platforms.Korvane, Configuration.Korvane),
            (Platforms.CloudPlatform, Configuration.CloudPlatform),
            (Platforms.Attribution, Configuration.Attribution),
            (Platforms.SecondaryAnalytics, Configuration.SecondaryAnalytics),
            (Platforms.Social, Configuration.Social),
        ];
        foreach (var (platform, boot) in order)
        {
            // Added before the start, and asked anew whenever it is shown, so a platform that
            // hangs can be seen as False.
            Debug.Add(new DebugInfo(platform.Name, "Quarlet", () => IsReady(platform).ToString()));
            await starter.Start(platform, boot);
        }

        // An exception in the loop or here leaves IsInitialized false and sends none of the
        // reports below.
        await starter.WaitForPreconditions();
        IsInitialized = true;
        AdvertCounters.StartSeconds();
        // First, so that all events from here on belong to the variants of this player.
        experiments.Report();
        Attribution.Report().Forget("Reporting where the player comes from");
        BugReports?.SendCrash().Forget("Telling of a crash");
        Platforms.Korvane.QueueTuning.Follow(World.Tasks, DestroyToken).Forget("Asking for the settings of the event queue");
    }

    private void UseRemoteValues(IReadOnlyDictionary<string, string> fetched)
    {
        // With automatic fetching off, only the entry under ExperimentKey gets through; if it
        // wasn't fetched, Apply receives an empty dictionary.
        Remote.Apply(Configuration.AutoFetchRemoteConfigs
            ? fetched
            : fetched.Where(static entry => entry.Key == RemoteValues.ExperimentKey).ToDictionary());
        ListRemoteValues();
        // Values that come earlier are applied without a report; StartPlatforms reports once it
        // has set IsInitialized.
        if (IsInitialized)
            experiments.Report();
    }

    private void ListRemoteValues()
    {
        // Add returns false for known keys: after a and b, a fetch that brings a, b and c lists
        // only c. The lines read Remote when shown, so old ones follow new values.
        foreach (var key in Remote.Keys.Where(listedValues.Add))
            Debug.Add(new DebugInfo(key, "Remote Configurations", () => Secrets.Hide(key, Remote.Get(key))));
    }
}
