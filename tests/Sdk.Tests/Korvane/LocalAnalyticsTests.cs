/*
 * Runs sessions of LocalAnalytics against a folder and two local servers, and checks what arrives
 * in the file of events or in the requests. Tests of the file start offline, let the using block
 * dispose of the session and read what it left; the one about the time played polls the file of a
 * running session instead. Tests of sending wait until a server has been sent the expected names,
 * as requests arrive in the background. StartedAnalytics brings the folder and servers and clears
 * them away.
 */
using Engine;
using KorvaneSDK;

namespace Sdk.Tests;

public sealed class LocalAnalyticsTests : StartedAnalytics
{
    /// <summary>
    /// One dictionary shared by the tests for events without data, so nothing may be added to it.
    /// </summary>
    private static readonly Dictionary<string, string> Nothing = [];

    [Fact]
    public void An_absurdly_large_event_is_cut()
    {
        // The body of 11 million letters is dropped whole, while the short message stays and isCut
        // marks the loss.
        using (var analytics = StartSession(isOnline: false))
            analytics.Track("fetched", new Dictionary<string, string> { ["body"] = new('x', 11_000_000), ["message"] = "200" });

        Assert.EndsWith("\"name\":\"fetched\",\"data\":{\"message\":\"200\"},\"isCut\":true}\n", KeptEvents.Read(Folder));
    }

    [Fact]
    public void A_full_disk_is_told_once_and_ends_well()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "Only Linux can pretend to have a full disk.");
        // The link has to be there before the session starts: writes to the file of events then
        // end in /dev/full, which fails them for lack of space.
        File.CreateSymbolicLink(Path.Combine(Folder, "analytics.jsonl"), "/dev/full");
        var warnings = new List<LogEntry>();
        Log.Written += warnings.Add;

        using (var analytics = StartSession(isOnline: false))
        {
            for (var i = 0; i < 3; i++)
                analytics.Track("uiClick", Nothing);
        }

        Log.Written -= warnings.Add;
        Assert.Single(warnings);
    }

    [Fact]
    public void An_event_that_can_not_be_written_takes_no_other_with_it()
    {
        using (var analytics = StartSession(isOnline: false))
        {
            analytics.Track("broken", new Dictionary<string, string> { ["text"] = null! });
            analytics.Track("uiClick", Nothing);
        }

        Assert.Contains("uiClick", KeptEvents.Read(Folder));
    }

    [Fact]
    public void Events_are_kept_although_the_machine_is_busy_with_something_else()
    {
        // Some of them wait on after this test.
        var end = new TaskCompletionSource();
        // Blocks far more work items than the thread pool has threads at hand, so an event that
        // needed a free one would not be written in time.
        for (var i = 0; i < 200; i++)
            ThreadPool.QueueUserWorkItem(_ => end.Task.Wait());

        // As the game's own, this thread isn't one of those that wait.
        var game = new Thread(() =>
        {
            using var analytics = StartSession(isOnline: false);
            analytics.Track("uiClick", Nothing);
        });
        game.Start();
        game.Join();
        var events = KeptEvents.Read(Folder);
        // Comes after the reading, or the freed pool could still have helped, and before the
        // assertion, so that a failure leaves no thread blocked.
        end.SetResult();

        Assert.Contains("uiClick", events);
    }

    [Fact]
    public async Task The_server_decides_how_events_wait_and_where_they_go()
    {
        var analytics = StartSession();
        var tuning = new QueueTuning(analytics, new MakerServer(Web, Server.Address), Installation);
        await Answer("""{"queueSize": 2, "windowTime": 600, "baseAPI": "GATEWAY", "playtimeInterval": 5}""");
        Assert.Equal(new QueueSettings { Size = 2, Seconds = 600, PlaytimeSeconds = 5, Endpoint = KorvaneEndpointType.GATEWAY }, analytics.Queue);

        // This answer has no playtimeInterval and an endpoint that doesn't exist, so 5 and GATEWAY
        // stay from the first one, while windowTime goes from 600 to 60.
        await Answer("""{"queueSize": 2, "windowTime": 60, "baseAPI": "NOWHERE"}""");
        analytics.Track("first", Nothing);
        analytics.Track("second", Nothing);

        WaitFor(() => Names(Gateway) is ["first", "second"]);
        Assert.Equal(new QueueSettings { Size = 2, Seconds = 60, PlaytimeSeconds = 5, Endpoint = KorvaneEndpointType.GATEWAY }, analytics.Queue);

        Task Answer(string settings)
        {
            // With two dollar signs, the first two of the three closing braces end the inserted
            // value and the third closes the outer JSON object.
            Server.Answers["/general/batchConfig"] = $$"""{"initializationParameters": {{settings}}}""";
            return tuning.Ask();
        }
    }

    [Fact]
    public void A_gateway_without_an_address_is_told_once_and_stops_no_event()
    {
        using var warnings = new LogLines("gateway");
        var analytics = StartSession(hasGateway: false);
        // The same endpoint is set twice, so a warning for each setting would make two and fail
        // the test.
        for (var i = 0; i < 2; i++)
            analytics.Queue = analytics.Queue with { Endpoint = KorvaneEndpointType.GATEWAY };

        analytics.Track("uiClick", Nothing, isUrgent: true);

        WaitFor(() => Names(Server) is ["uiClick"]);
        Assert.Single(warnings.All);
    }

    [Fact]
    public void The_time_played_is_told_again_and_again_however_often_the_settings_come()
    {
        var analytics = StartSession(isOnline: false);

        // The condition sets the queue anew on each poll, far more often than once a second. If
        // that restarted the interval, no event would ever come due. Two events split the text
        // into three parts, hence more than 2.
        WaitFor(() =>
        {
            analytics.Queue = new QueueSettings { PlaytimeSeconds = 1 };
            return KeptEvents.Read(Folder).Split("\"name\":\"KorvanePlaytime\",\"data\":{\"PlaytimeSeconds\":\"").Length > 2;
        });
    }

    [Fact]
    public async Task The_country_is_asked_for_once_and_belongs_to_all_events_from_then_on()
    {
        Server.Answers["/country"] = """{"country": "DE"}""";
        for (var session = 0; session < 2; session++)
        {
            var analytics = StartSession();
            var korvane = new Korvane(analytics, new MakerServer(Web, ""), new MakerServer(Web, ""), Installation)
            {
                CountryLookup = new MakerServer(Web, Server.Address + "country"),
            };
            await korvane.Start();
            // In the first session this waits for the answer; in the second the country is already
            // remembered, so it passes at once.
            WaitFor(() => Installation.Memory.Has("CountryIs"));
            korvane.SetMediationCountry("AT");
            analytics.Track("last", Nothing, isUrgent: true);
            // The server outlives both sessions and its names add up: session 0 needs one "last",
            // session 1 needs two.
            WaitFor(() => Names(Server).Count(static name => name == "last") > session);
            // The base class disposes of both again at the end, so a second Dispose has to do no
            // harm.
            analytics.Dispose();
            Installation.Dispose();
        }

        Assert.Single(Server.Requests, static request => request.StartsWith("/country", StringComparison.Ordinal));
        // The two keys differ in the case of "code", and the lookup minds it.
        Assert.Equal(
            ("DE", "AT"),
            ((string?)Batches(Server)[^1]["metadata"]!["countryCode-countryIs"], (string?)Batches(Server)[^1]["metadata"]!["countrycode-mediation"]));
    }
}
