/*
 * Plays minutes of fixed frame times and checks the performance log in its three forms: the file,
 * the form sent to a server and the analytics event. Start writes the settings that turn logging
 * on and name the address, then brings the game to the idle scene; PlayMinute supplies the frames.
 * The loopback server keeps the requests, so sending is checked without an outside service.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using System.Web;
using BrenvicV3;
using Game.Core;

namespace Game.Tests.Services;

public sealed class PerformanceLoggerTests : IDisposable
{
    private readonly TestFolder data = new();
    /// <summary>
    /// The path must match the one that Start writes into services.json.
    /// </summary>
    private readonly LoopbackServer server = new() { Answers = new() { ["/sheet"] = "" } };
    private readonly List<string> events = [];

    private string LogFile => data.PathOf("perf_log.json");

    public void Dispose()
    {
        server.Dispose();
        data.Dispose();
    }

    [Fact]
    public void Ten_minutes_of_play_are_logged_and_sent_where_the_maker_wants_it()
    {
        // Opened before the game, so that the line about the load time is caught too.
        using var log = new LogLines("[PERF] ");
        using var game = Start("1");
        PlayMinute(game);
        PlayMinute(game);

        game.RunUntil(() => server.Requests.Count == 2);
        var file = JsonNode.Parse(File.ReadAllText(LogFile))!.AsObject();
        Assert.Equal(
            ["deviceModel", "buildVersion", "operatingSystem", "avgFPS", "minFPS", "maxFPS", "memoryMB", "loadTimeSec", "timestamp"],
            file.Select(static member => member.Key));
        // The average is frames by time, 660 / 60 = 11, and not the mean of 10 and 20.
        Assert.Equal([11, 10, 20], new[] { "avgFPS", "minFPS", "maxFPS" }.Select(name => MathF.Round((float)file[name]!, 2)));
        Assert.InRange((float)file["memoryMB"]!, 20, 20_000);
        // A request is kept as its path, a space and the form, so the path is cut off before
        // parsing.
        var form = HttpUtility.ParseQueryString(server.Requests.Last()["/sheet ".Length..]);
        Assert.Equal<string>(
            ["device", "version", "operating_system", "avg_fps", "min_fps", "max_fps", "memory", "load_time", "timestamp"], form.AllKeys!);
        Assert.Equal(("1.0.0", "10.00"), (form["version"], form["min_fps"]));
        Assert.DoesNotContain(System.Environment.MachineName, server.Requests.Last(), StringComparison.OrdinalIgnoreCase);

        // Makes twelve minutes in all, two more than are logged. The 20 frames after the tenth
        // request give an eleventh the chance to show up.
        for (var minute = 0; minute < 10; minute++)
            PlayMinute(game);

        game.RunUntil(() => server.Requests.Count == 10);
        game.RunFrames(20);
        Assert.Equal(10, server.Requests.Count);
        // The upload is told after the request has reached the server, so the line has to be
        // waited for.
        game.RunUntil(() => Told("Uploaded") == 10);
        Assert.Equal((1, 1, 10), (Told("App Start Load Time"), Told("Performance logging started"), Told("Logging complete")));

        int Told(string line) => log.All.Count(written => written.Contains(line, StringComparison.Ordinal));
    }

    [Fact]
    public void Every_minute_of_play_is_an_event_whether_the_log_is_on_or_off()
    {
        // Only "1" turns the log on in these tests; with "true" there is no file and no request,
        // but the events still come.
        using var game = Start("true");
        PlayMinute(game);
        PlayMinute(game);

        Assert.Equal(["averageFPS 11.00, maxFPS 20.00, minFPS 10.00", "averageFPS 11.00, maxFPS 20.00, minFPS 10.00"], events);
        Assert.False(File.Exists(LogFile));
        Assert.Empty(server.Requests);
    }

    private TestScreens Start(string wish)
    {
        // Both files are written before the game is made, so they are there when it starts.
        data.Write("remote-values.json", $$"""{ "performanceLogger": "{{wish}}" }""");
        data.Write("services.json", $$"""{ "performanceLog": "{{server.Address}}sheet" }""");
        var game = new TestScreens(data);
        BrenvicAPI.OnEventTrack += Record;
        game.RunUntil(static () => BrenvicAPI.IsInitialized);
        game.Do(static () => GameEvents.IdleSceneReady.Raise());
        return game;
    }

    /// <summary>On a slow machine, which gets faster in the end.</summary>
    private static void PlayMinute(TestScreens game)
    {
        // 540 frames of 0.1 s are 54 s and 120 of 0.05 s are 6 s: one minute, at 10 and then 20
        // frames a second.
        for (var frame = 0; frame < 660; frame++)
            game.World.Frame(frame < 540 ? 0.1 : 0.05);
    }

    private void Record(string name, IReadOnlyDictionary<string, string> values)
    {
        // The services have an event of the same name, which comes by frames and tells of the machine too.
        if (name == "devicePerformance" && !values.ContainsKey("deviceModel"))
            events.Add(string.Join(", ", values.Select(static value => $"{value.Key} {double.Parse(value.Value, CultureInfo.InvariantCulture):F2}")));
    }
}
