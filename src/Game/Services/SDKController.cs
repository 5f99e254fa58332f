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

/// <summary>Starts the maker's services and clocks with the game. It belongs into the first scene and outlives it.</summary>
public sealed class SDKController : Component
{
    private const string RemoteValuesFile = "remote-values.json";

    private LocalAnalytics? analytics;

    /// <summary>The game may leave its first scene. It never waits for a server that doesn't answer.</summary>
    public static bool IsSdksReady() => BrenvicAPI.IsInitialized;

    protected override void OnCreated()
    {
        Object.KeepAcrossScenes();
        var addresses = ServiceAddresses.Load(World.Get<Application>());
        StartServices(addresses);
        StartClocks(addresses).Forget("Starting the clocks");
        AddTimeTravel();
    }

    protected override void OnEnabled() => GameEvents.SaveDataCleared += Stopwatch.DeleteAll;

    protected override void OnDisabled() => GameEvents.SaveDataCleared -= Stopwatch.DeleteAll;

    protected override void OnDestroyed() => analytics?.Dispose();

    private static void AddTimeTravel()
    {
        Add("Week", TimeSpan.FromDays(7));
        Add("Day", TimeSpan.FromDays(1));
        Add("Hour", TimeSpan.FromHours(1));
        Add("Minutes", TimeSpan.FromMinutes(1));
        Add("Seconds", TimeSpan.FromSeconds(1));
        BrenvicAPI.AddDebugInfo("OstrandFetch", static () => Ostrand.TimeFetchedFromServer.ToString());

        static void Add(string name, TimeSpan time) => BrenvicAPI.AddDebugMethod($"Add {name}", () => DebugTimeShift.ShiftTime(time));
    }

    private void StartServices(ServiceAddresses addresses)
    {
        var (application, preferences) = (World.Get<Application>(), World.Get<PreferenceStore>());
        var configuration = World.Get<SettingsStore>().Get<BrenvicConfigurations>();
        var installation = new Installation(application, World.Get<SystemInfo>(), preferences);
        analytics = new LocalAnalytics(application, preferences);
        Object.Add(new BrenvicMono
        {
            Preconditions = configuration.Preconditions,
            Installation = installation,
            Korvane = new Korvane(analytics, new MakerServer(World.Get<WebRequests>(), addresses.RemoteConfigServer), installation),
            Remote = new RemoteValues(configuration.RemoteDefaults, Path.Combine(application.DataFolder, RemoteValuesFile)),
        });
    }

    private async Task StartClocks(ServiceAddresses addresses)
    {
        var clock = await ServerClock.Fetch(new MakerServer(World.Get<WebRequests>(), addresses.TimeServer));
        Ostrand.Start(clock, World.Get<PreferenceStore>());
        Stopwatch.Start(clock, World.Get<PreferenceStore>());
    }
}
