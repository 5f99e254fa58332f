using System.Collections.Concurrent;
using System.Diagnostics;
using KorvaneSDK;

namespace Sdk.Tests;

public sealed class EventDeliveryTests : StartedAnalytics
{
    private static readonly Dictionary<string, string> Nothing = [];

    /// <summary>Names of events that the server has not refused.</summary>
    private readonly ConcurrentQueue<string> taken = [];

    [Fact]
    public void Events_wait_for_each_other_and_arrive_in_order_and_once()
    {
        var analytics = StartSession();
        analytics.Queue = new QueueSettings { Size = 3, Seconds = 600 };
        analytics.SetMetadata(new Dictionary<string, string> { ["deviceId"] = "me" });

        for (var i = 0; i < 5; i++)
            analytics.Track($"event{i}", new Dictionary<string, string> { ["größe"] = $"{i}" });

        WaitFor(() => Events(Server).Count == 3);
        analytics.Track("urgent", Nothing, isUrgent: true);
        WaitFor(() => Names(Server).Contains("urgent"));

        Assert.Equal(["event0", "event1", "event2", "event3", "event4", "urgent"], Names(Server));
        Assert.Equal(Enumerable.Range(1, 6), Events(Server).Select(static one => (int)one["number"]!));
        Assert.Equal(2, Batches(Server).Count);
        Assert.Equal("4", (string?)Events(Server)[4]["Data"]!["größe"]);
        Assert.All(Batches(Server), static batch => Assert.Equal("me", (string?)batch["metadata"]!["deviceId"]));
        Assert.All(Batches(Server), static batch => Assert.True((DateTime)batch["sentAt"]! >= (DateTime)batch["events"]![0]!["time"]!));
    }

    [Fact]
    public void An_event_that_nothing_follows_is_sent_in_time()
    {
        var analytics = StartSession();
        analytics.Queue = new QueueSettings { Size = 10, Seconds = 1 };

        analytics.Track("uiClick", Nothing);

        WaitFor(() => Names(Server) is ["uiClick"]);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("<html>Welcome! Please log in.</html>")]
    [InlineData("""{"received": false}""")]
    [InlineData("[]")]
    [InlineData("""{"\ud800": 0, "received": true}""")]
    public void A_server_that_fails_is_asked_ever_more_rarely_and_gets_everything_in_the_end(string? answer)
    {
        Server.Answers["/events/production"] = answer;
        var analytics = StartSession();
        var watch = Stopwatch.StartNew();

        for (var i = 0; i < 200; i++)
            analytics.Track($"event{i}", Nothing, isUrgent: true);

        WaitFor(() => Server.Requests.Count >= 4);
        // After pauses of 0.05, 0.1 and 0.2 s.
        Assert.InRange(watch.Elapsed.TotalSeconds, 0.33, 20);
        Server.Answers["/events/production"] = Confirmed;
        var failed = Server.Requests.Count;
        WaitFor(() => Names(Server).LastOrDefault() == "event199" && Server.Requests.Count > failed);

        Assert.Equal(Enumerable.Range(0, 200).Select(static i => $"event{i}"), Names(Server)[^200..]);
    }

    [Theory]
    [InlineData(400, "bad")]
    [InlineData(413, "bad")]
    [InlineData(422, "bad bad bad")]
    public void Events_that_the_server_refuses_for_good_hold_up_no_others(int status, string bad)
    {
        Server.Refuse = request => request.Contains("\"bad\"", StringComparison.Ordinal) ? status : Take(request);
        var analytics = StartSession();
        analytics.Queue = new QueueSettings { Size = 1000 };

        foreach (var name in $"first second {bad}".Split(' '))
            analytics.Track(name, Nothing);

        analytics.Track("urgent", Nothing, isUrgent: true);
        WaitFor(() => taken.Contains("urgent"));
        analytics.Track("last", Nothing, isUrgent: true);
        WaitFor(() => taken.Contains("last") && Installation.Memory.GetInt("EventsSent/production") == KeptEvents.Read(Folder).Length);

        Assert.Equal(["first", "second", "urgent", "last"], taken.Distinct());
    }

    [Theory]
    [InlineData(400)]
    [InlineData(401)]
    [InlineData(429)]
    public void A_server_that_refuses_everything_for_a_while_gets_everything_in_the_end(int status)
    {
        // It comes back while the game looks for a bad event.
        Server.Refuse = request => Server.Requests.Count < 7 ? status : Take(request);
        var analytics = StartSession();
        for (var i = 0; i < 30; i++)
            analytics.Track($"event{i}", Nothing, isUrgent: i % 10 == 9);

        WaitFor(() => taken.Distinct().Count() == 30);
    }

    [Fact]
    public void What_is_known_of_waiting_events_may_be_damaged()
    {
        StartSession(isOnline: false).Track("runStart", Nothing);
        WaitFor(() => KeptEvents.Read(Folder).Contains("runStart", StringComparison.Ordinal));
        Installation.Memory.SetString("EventsMetadata/production", "{ \"deviceId\": \"m");
        Installation.Dispose();

        StartSession().Track("sessStart", Nothing, isUrgent: true);

        WaitFor(() => Names(Server) is ["runStart", "sessStart"]);
    }

    [Fact]
    public void A_silent_server_holds_up_nothing_and_knows_again_what_it_has_taken()
    {
        Server.Answers.Clear();
        var analytics = StartSession();
        analytics.Track("runStart", Nothing, isUrgent: true);
        WaitFor(() => Server.Requests.Count == 1);

        var watch = Stopwatch.StartNew();
        analytics.Track("runComp", Nothing);
        analytics.Dispose();
        Assert.InRange(watch.Elapsed.TotalSeconds, 0, 10);
        Installation.Dispose();
        Server.Answers["/events/production"] = Confirmed;
        StartSession().Track("sessStart", Nothing, isUrgent: true);

        WaitFor(() => Names(Server).Contains("sessStart"));
        Assert.Equal(
            ["1/1 runStart", "1/1 runStart", "1/2 runComp", "2/1 sessStart"],
            Events(Server).Select(static one => $"{one["session"]}/{one["number"]} {one["name"]}"));
    }

    [Fact]
    public void What_a_killed_game_could_not_send_arrives_with_what_was_known_then()
    {
        var killed = StartSession(isOnline: false);
        killed.SetMetadata(new Dictionary<string, string> { ["isFirstBoot"] = "True" });
        killed.Track("runStart", Nothing);
        WaitFor(() => KeptEvents.Read(Folder).Contains("runStart", StringComparison.Ordinal));
        Installation.Memory.Flush();
        File.AppendAllText(Path.Combine(Folder, "analytics.jsonl"), """{"time":"2031""");

        var analytics = StartSession();
        analytics.SetMetadata(new Dictionary<string, string> { ["isFirstBoot"] = "False" });
        analytics.Track("sessStart", Nothing, isUrgent: true);

        WaitFor(() => Names(Server).Contains("sessStart"));
        Assert.Equal(
            ["True runStart", "False sessStart"],
            Batches(Server).Select(static batch => $"{batch["metadata"]!["isFirstBoot"]} {Assert.Single(batch["events"]!.AsArray())!["name"]}"));
    }

    [Fact]
    public void Events_that_can_not_be_read_are_sent_later()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "There, nobody can take the file away.");
        var path = Path.Combine(Folder, "analytics.jsonl");
        var analytics = StartSession();
        analytics.Track("runStart", Nothing, isUrgent: true);
        WaitFor(() => Names(Server).Contains("runStart"));

        File.Move(path, path + ".moved");
        analytics.Track("runComp", Nothing, isUrgent: true);
        Thread.Sleep(200);
        File.Move(path + ".moved", path);

        WaitFor(() => Names(Server) is ["runStart", "runComp"]);
    }

    [Fact]
    public void A_full_file_is_set_aside_and_still_sent()
    {
        const int events = 100;
        using (var offline = StartSession(isOnline: false))
        {
            for (var i = 0; i < events; i++)
                offline.Track($"event{i}", new Dictionary<string, string> { ["text"] = new('x', 45_000) });
        }

        Installation.Dispose();
        StartSession().Track("last", Nothing, isUrgent: true);

        WaitFor(() => Names(Server).Contains("last"));
        Assert.Equal([.. Enumerable.Range(0, events).Select(static i => $"event{i}"), "last"], Names(Server));
        Assert.True(KeptEvents.Read(Folder).Length < 1000);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Testers_and_developers_stay_among_themselves(bool isTester)
    {
        StartSession().Dispose();
        if (isTester)
            Installation.UseSandbox(true);

        Installation.Dispose();
        Server.Answers["/events/sandbox"] = Confirmed;

        StartSession(isDebugging: !isTester).Track("uiClick", Nothing, isUrgent: true);

        WaitFor(() => Server.Requests.Any(static request => request.StartsWith("/events/sandbox", StringComparison.Ordinal)));
        Assert.Contains("uiClick", KeptEvents.Read(Folder, "analytics-sandbox.jsonl"));
        Assert.Empty(KeptEvents.Read(Folder));
    }

    private int? Take(string request)
    {
        foreach (var name in NamesIn(request))
            taken.Enqueue(name);

        return null;
    }
}
