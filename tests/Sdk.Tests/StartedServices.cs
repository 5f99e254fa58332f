using System.Collections.Concurrent;
using BrenvicV3;
using Engine;
using Engine.Platform;
using Engine.Preferences;
using Engine.Web;
using KorvaneSDK;

namespace Sdk.Tests;

/// <summary>For tests that need the services of a game, with a folder and a server of their own.</summary>
public abstract class StartedServices : IDisposable
{
    private LocalAnalytics? analytics;

    protected StartedServices() => Log.Written += Logged.Enqueue;

    private protected TestFolder Folder { get; } = new();

    private protected LoopbackServer Server { get; } = new();

    private protected GameWorld World { get; } = new();

    private protected Installation? Installation { get; private set; }

    /// <summary>All that the log has said since the test began.</summary>
    private protected ConcurrentQueue<LogEntry> Logged { get; } = [];

    public void Dispose()
    {
        Log.Written -= Logged.Enqueue;
        World.Dispose();
        analytics?.Dispose();
        Installation?.Dispose();
        Server.Dispose();
        StaticState.Reset();
        Folder.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A remote value.</summary>
    private protected static string Value(string key) => BrenvicAPI.GetRemoteValue(key);

    /// <summary>A line of the debug console.</summary>
    private protected static string Info(string name) => BrenvicAPI.Debug!.Infos.Single(info => info.Name == name).Value();

    /// <summary>All events so far.</summary>
    private protected string Events()
    {
        // They are written in the background, and in order.
        var end = $"read {Guid.NewGuid()}";
        analytics!.Track(end, new Dictionary<string, string>());
        var text = "";
        Assert.True(SpinWait.SpinUntil(() => (text = KeptEvents.Read(Folder)).Contains(end, StringComparison.Ordinal), TimeSpan.FromSeconds(60)));
        return text[..(text.TrimEnd().LastIndexOf('\n') + 1)];
    }

    /// <param name="address">Of the one server that plays all of the maker's; blank for none.</param>
    /// <param name="change">Puts other platforms in.</param>
    /// <param name="usesValues">Whether the game takes the server's values.</param>
    private protected void Start(
        string address = "", Func<PlatformSet, PlatformSet>? change = null, bool isDevMode = false, bool usesValues = true)
    {
        World.AddModule(new PreferenceStore());
        var application = World.AddModule(new Application { Name = "Test", Version = "1", DataFolder = Folder, ContentFolder = Folder });
        var maker = new MakerServer(World.AddModule(new WebRequests()), address);
        Installation = new Installation(application, new SystemInfo());
        analytics = new LocalAnalytics(application, Installation, new EventServers(maker, maker));
        var network = new TestNetwork();
        network.Started.SetResult();
        var platforms = new PlatformSet
        {
            Mediation = network, Korvane = new Korvane(analytics, maker, maker, Installation) { UsesRemoteConfig = true },
        };
        var defaults = new Dictionary<string, string> { ["adInterval"] = "120", ["economyAb"] = "ECONOMY_DEF", ["rwAdDurationTime"] = "60" };
        World.Run(() => new SceneObject("Services", World.Scenes.Persistent).Add(new BrenvicMono
        {
            Configuration = new SDKConfiguration
            {
                DevMode = isDevMode,
                Mediation = new BootConfiguration { IsPrecondition = true },
                Korvane = new KorvaneConfiguration { IsPrecondition = true },
                AutoFetchRemoteConfigs = usesValues,
            },
            Installation = Installation,
            Platforms = change?.Invoke(platforms) ?? platforms,
            Remote = new RemoteValues(defaults, Folder.PathOf("own.json")),
        }));
        for (var frames = 0; !BrenvicAPI.IsInitialized && frames < 5000; frames++)
        {
            World.Frame(1 / 60.0);
            Thread.Sleep(1);
        }

        Assert.True(BrenvicAPI.IsInitialized);
    }
}
