using BrenvicV3;
using Engine.Platform;

namespace Sdk.Tests.Brenvic;

public sealed class ServicesTests : StartedServices
{
    [Fact]
    public void A_platform_that_never_gets_ready_does_not_hold_up_the_game_for_ever()
    {
        World.Clock.IsFixedFrame = true;

        Start("", static platforms => platforms with { Mediation = new TestNetwork() });

        // The frames of this test don't wait for other threads, so the clock may run ahead of them.
        Assert.InRange(World.Clock.RealTime, 9, 30);
    }

    [Fact]
    public void Events_are_kept_in_a_file_with_what_the_game_says_they_carry()
    {
        Start("");
        BrenvicAPI.GetParametersForEvent = name => new Dictionary<string, string> { ["of"] = name, ["words"] = "\"größe\"\n" };

        BrenvicAPI.TrackEvent("runStart");

        var lines = Events().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.Contains("\"name\":\"runStart\",\"data\":{\"of\":\"runStart\",\"words\":\"\\\"größe\\\"\\n\"}", lines[^1]);
    }

    [Fact]
    public void Developers_see_what_Korvane_tells_the_maker_about_a_start()
    {
        Server.Answers["/config/parameters"] = """{"config": {}}""";
        var heard = new List<string>();
        BrenvicAPI.OnEventTrack += (name, _) => heard.Add(name);

        Start(Server.Address);

        Assert.Equal(["KorvaneOpen", "korvane_remote_config_fetched", "attribution", "KorvaneMmpInformation"], heard);
        Assert.Contains("\"UserExistedBeforeSDK\":\"False\"", Events());
        Assert.Contains("\"name\":\"KorvaneOpen\",\"data\":{\"OpenTimeSeconds\":\"0.", Events());
        Assert.Contains(
            $"\"data\":{{\"deviceId\":\"{Installation!.Id}\",\"platform\":\"desktop\","
            + $"\"appId\":\"Test\",\"TrackerName\":\"Organic\",\"Network\":\"Organic\"}}",
            Events());
    }

    [Fact]
    public void What_fails_in_one_platform_stays_there()
    {
        var (broken, heard) = (new BrokenPlatform(), new List<string>());
        BrenvicAPI.OnEventTrack += (name, _) => heard.Add(name);

        Start("", platforms => platforms with { SecondaryAnalytics = broken });
        BrenvicAPI.TrackProgressionEventStart("Levels", "Level_1");
        BrenvicAPI.TrackCustomEvent("runStart", new Dictionary<string, string>());

        Assert.Equal("runStart", heard[^1]);
        Assert.Contains("\"name\":\"runStart\"", Events());
        Assert.Equal(("False", "True"), (Info("Broken"), Info("Social")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_developers_read_how_long_the_services_took(bool isDeveloper)
    {
        Start("", isDevMode: isDeveloper);

        Assert.Equal(isDeveloper, IsTold($"Starting initialize sequence for deviceID: {Installation!.Id}, Environment: Production"));
        Assert.Equal(isDeveloper, IsTold("Korvane init benchmark: 0."));
        Assert.Equal(isDeveloper, IsTold("Brenvic init benchmark: 0."));

        bool IsTold(string line) => Logged.Any(entry => entry.Message.StartsWith($"[Brenvic]: {line}", StringComparison.Ordinal));
    }

    [Fact]
    public void A_listener_that_fails_costs_neither_the_remote_values_nor_the_game()
    {
        Server.Answers["/config/parameters"] = """{"config": {"adInterval": "90"}}""";
        BrenvicAPI.OnEventTrack += (_, _) => throw new InvalidOperationException("The first event already.");

        Start(Server.Address);

        Assert.Equal("90", Value("adInterval"));
        Assert.Null(World.Get<Application>().Failure);
    }

    [Fact]
    public void The_maker_learns_how_smoothly_the_game_runs_but_not_whose_machine_it_is()
    {
        Start();

        // A window that is shown again begins with a frame that took no time and has no rate.
        World.Frame(0);
        World.Frame(0.05);
        World.Frame(0.01);
        for (var frame = 2; frame < 7200; frame++)
            World.Frame(0.04);

        var report = Events().Split('\n').Single(static line => line.Contains("devicePerformance", StringComparison.Ordinal));
        Assert.Contains("\"averageFPS\":\"25.0", report);
        Assert.Contains("\"minFPS\":\"20.00\",\"maxFPS\":\"60.00\"", report);
        Assert.Contains($"\"deviceId\":\"{Installation!.Id}\"", report);
        Assert.DoesNotContain(System.Environment.MachineName, report, StringComparison.OrdinalIgnoreCase);
    }

    private sealed class BrokenPlatform : IProgressionAnalytics
    {
        public string Name => "Broken";

        public Task Start() => throw new InvalidOperationException("There is no such account.");

        public void Track(string name, IReadOnlyDictionary<string, string> parameters) => throw new InvalidOperationException(name);

        public void TrackProgression(ProgressionState state, string environment, string identifier) =>
            throw new InvalidOperationException(identifier);

        public void TrackAdvert(AdRevenue revenue) => throw new InvalidOperationException(revenue.AdPlatform);
    }
}
