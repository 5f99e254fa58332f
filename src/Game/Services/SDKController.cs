using BrenvicV3;
using Engine.Content;
using Engine.Platform;
using Engine.Preferences;
using Engine.Web;
using Game.Services;
using KorvaneSDK;
using OstrandSDK;
using Sdk;
using Tickwell;

namespace Managers;

/// <summary>Starts the maker's services and clocks with the game. It belongs in the first scene and outlives it.</summary>
public sealed partial class SDKController : Component
{
    private const string RemoteValuesFile = "remote-values.json";

    /// <summary>Longer than the services wait for their platforms.</summary>
    private const double PatienceSeconds = 15;

    private static bool isGivenUp;

    private readonly LogStore log = new();
    private Installation? installation;
    private LocalAnalytics? analytics;

    static SDKController() => StaticState.OnReset(static () => isGivenUp = false);

    /// <summary>
    /// The game may leave its first scene. It doesn't wait long for a server that is silent, nor for services that failed. But without clocks
    /// each start would bring another gift of the day, and a bought boost would be lost.
    /// </summary>
    public static bool IsSdksReady() => (BrenvicAPI.IsInitialized && Stopwatch.IsInitialized) || isGivenUp;

    protected override void OnCreated()
    {
        Object.KeepAcrossScenes();
        LimitPatience().Forget("Waiting for the services");
        var addresses = World.Get<ServiceAddresses>();
        var generalServer = Server(addresses.GeneralServer);
        StartClocks(generalServer).Forget("Starting the clocks");
        StartServices(generalServer, addresses);
        DebugTimeShift.Register();
        BrenvicAPI.AddDebugInfo("Build", World.GetVersionInfo().ToString);
    }

    protected override void OnEnabled() => GameEvents.SaveDataCleared += ResetClocks;

    protected override void OnDisabled() => GameEvents.SaveDataCleared -= ResetClocks;

    protected override void OnDestroyed()
    {
        analytics?.Dispose();
        installation?.Dispose();
        log.Dispose();
    }

    /// <summary>Whoever was in tomorrow would otherwise begin there, and find themselves back in today after the next start.</summary>
    private static void ResetClocks()
    {
        Ostrand.DeleteOffset();
        Stopwatch.DeleteAll();
    }

    private MakerServer Server(string address) => new(World.Get<WebRequests>(), address);

    /// <summary>Games from before the services have left this note. Those of today never write it.</summary>
    private bool UserExistBeforeSDK() => World.Get<PreferenceStore>().GetInt("FirstPopUp", 1) == 0;

    private void StartServices(MakerServer generalServer, ServiceAddresses addresses)
    {
        var application = World.Get<Application>();
        var configuration = World.Settings<SDKConfiguration>();
        if (application.IsDebugging)
            configuration = configuration with { DevMode = true };

        installation = new Installation(application, World.Get<SystemInfo>(), UserExistBeforeSDK());
        analytics = new LocalAnalytics(application, installation, new EventServers(Server(addresses.EventServer), Server(addresses.EventGateway)));
        Object.Add(new BrenvicMono
        {
            Configuration = configuration,
            Installation = installation,
            Platforms = new PlatformSet
            {
                Mediation = World.Get<IMediation>(),
                Korvane = new Korvane(analytics, Server(addresses.RemoteConfigServer), generalServer, installation)
                {
                    CountryLookup = Server(addresses.CountryLookup),
                    UsesRemoteConfig = configuration.Korvane.UseRemoteConfig,
                },
                StoreReview = addresses.RatingPage.Length > 0 ? new RatingPopup(World) : null,
            },
            AdUnits = addresses.AdUnits,
            BugReports = new BugReports(generalServer, installation, log, application.DataFolder)
            {
                ShowPanel = static () => GameEvents.OpenScreen.Raise(ScreenType.BugReport),
            },
            Remote = new RemoteValues(configuration.RemoteDefaults, Path.Combine(application.DataFolder, RemoteValuesFile)),
        });
    }

    private async Task LimitPatience()
    {
        await World.Tasks.Delay(PatienceSeconds, ClockKind.Real, DestroyToken);
        if (IsSdksReady())
            return;

        isGivenUp = true;
        GameLog.Error("[Services] They haven't started. The game goes on without them.");
    }

    private async Task StartClocks(MakerServer server)
    {
        var preferences = World.Get<PreferenceStore>();
        // Tests and runs that must repeat bring a clock of their own.
        Ostrand.Start(await ServerClock.Fetch(server, preferences, World.Find<TimeProvider>()), preferences);
        Stopwatch.Start(preferences);
    }
}
