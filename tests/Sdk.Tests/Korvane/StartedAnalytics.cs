/*
 * Gives each test a folder, two loopback servers and a way to start the game as often as it likes.
 * StartSession builds a new Installation and LocalAnalytics on the same folder, so what one
 * session leaves behind is found by the next. The helpers turn the recorded requests of a server
 * into batches, events and names, step by step. Sending happens in the background, so tests look
 * at these through WaitFor.
 */
using System.Text.Json.Nodes;
using Engine.Platform;
using Engine.Web;
using KorvaneSDK;

namespace Sdk.Tests;

/// <summary>For tests with a game that starts several times, and the server that takes its events.</summary>
public abstract class StartedAnalytics : IDisposable
{
    private protected const string Confirmed = """{"received": true}""";

    /// <summary>
    /// Each start adds its analytics and then its installation, and they are disposed of in that
    /// order.
    /// </summary>
    private readonly List<IDisposable> sessions = [];

    private protected TestFolder Folder { get; } = new();

    private protected LoopbackServer Server { get; } = new() { Answers = { ["/events/production"] = Confirmed } };

    private protected LoopbackServer Gateway { get; } = new() { Answers = { ["/events/production"] = Confirmed } };

    private protected WebRequests Web { get; } = new();

    /// <summary>
    /// That of the latest start; null until StartSession was called.
    /// </summary>
    private protected Installation Installation { get; private set; } = null!;

    public void Dispose()
    {
        // The sessions go first, as they still use the web, the servers and the folder that are
        // taken away after them.
        sessions.ForEach(static session => session.Dispose());
        Web.Dispose();
        Server.Dispose();
        Gateway.Dispose();
        Folder.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>What a server was sent, in order.</summary>
    private protected static List<JsonObject> Batches(LoopbackServer server) => server.Requests.ToArray()
        .Where(static request => request.StartsWith("/events", StringComparison.Ordinal))
        .Select(ReadBatch)
        .ToList();

    private protected static List<JsonObject> Events(LoopbackServer server) => Batches(server).SelectMany(EventsOf).ToList();

    private protected static string[] Names(LoopbackServer server) => Events(server).Select(NameOf).ToArray();

    private protected static IEnumerable<string> NamesIn(string request) => EventsOf(ReadBatch(request)).Select(NameOf);

    /// <summary>
    /// Fails the test if the condition doesn't hold within 60 seconds. It is called many times, so
    /// it must bear repetition.
    /// </summary>
    private protected static void WaitFor(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, TimeSpan.FromSeconds(60)));

    /// <summary>The game starts. One that started before stays as if it had been killed, as long as nobody disposes of it.</summary>
    private protected LocalAnalytics StartSession(bool isOnline = true, bool isDebugging = false, bool hasGateway = true)
    {
        var application = new Application { Name = "Test", Version = "1", DataFolder = Folder, ContentFolder = Folder, IsDebugging = isDebugging };
        Installation = new Installation(application, new SystemInfo());
        var analytics = new LocalAnalytics(
            application, Installation,
            new EventServers(At(Server, isOnline), At(Gateway, isOnline && hasGateway)) { FirstPause = TimeSpan.FromSeconds(0.05) });
        sessions.AddRange([analytics, Installation]);
        return analytics;

        // A blank address stands for a server that can't be reached: being offline blanks both, a
        // missing gateway just the second.
        MakerServer At(LoopbackServer server, bool isSet) => new(Web, isSet ? server.Address : "");
    }

    /// <summary>
    /// A request is kept as path, space and body, such as "/events/production {...}". The cut
    /// starts at the space, which JSON allows before a value.
    /// </summary>
    private static JsonObject ReadBatch(string request) => JsonNode.Parse(request[request.IndexOf(' ')..])!.AsObject();

    private static IEnumerable<JsonObject> EventsOf(JsonObject batch) => batch["events"]!.AsArray().Select(static one => one!.AsObject());

    private static string NameOf(JsonObject one) => (string)one["name"]!;
}
