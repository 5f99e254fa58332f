using BrenvicV3;
using Engine.Preferences;
using Engine.Web;
using OstrandSDK;

namespace Sdk.Tests.Brenvic.Remote;

/// <summary>Remote values, and what they decide about the variants and tags of a player.</summary>
public sealed class RemoteValuesTests : StartedServices
{
    [Fact]
    public void The_servers_values_replace_defaults_and_the_own_file_replaces_both()
    {
        Server.Answers["/config/parameters"] = """
            {"message": "ok", "config": {"adInterval": 90, "economyAb": "ECONOMY_A", "levelAb": "LEVEL_A"},
            "experiments": [{"experiment_key": "economyAb"}]}
            """;
        File.WriteAllText(Path.Combine(Folder, "own.json"), """{"levelAb": "LEVEL_B"}""");

        Start(Server.Address);

        Assert.Equal(("90", "ECONOMY_A", "LEVEL_B", "60"), (Value("adInterval"), Value("economyAb"), Value("levelAb"), Value("rwAdDurationTime")));
        Assert.Equal(new Experiment("economyAb", "ECONOMY_A"), BrenvicAPI.Remote.Experiments.Primary);
    }

    [Fact]
    public void A_game_that_takes_no_values_still_hears_which_test_its_player_is_in()
    {
        Server.Answers["/config/parameters"] = """{"config": {"adInterval": 90}, "experiments": [{"experiment_key": "economyAb"}]}""";

        Start(Server.Address, usesValues: false);

        Assert.Equal("120", Value("adInterval"));
        Assert.Equal(new Experiment("economyAb", "ECONOMY_DEF"), BrenvicAPI.Remote.Experiments.Primary);
    }

    [Fact]
    public async Task Other_analytics_hear_once_which_variants_a_player_has()
    {
        Server.Answers["/config/parameters"] = """
            {"config": {"economyAb": "ECONOMY_A"}, "experiments": [
                {"experiment_key": "economyAb", "experiment_variant": "ECONOMY_A", "experiment_id": 17, "experiment_type": "ab"}]}
            """;
        File.WriteAllText(
            Path.Combine(Folder, "own.json"),
            """{"experiment_name_2": "levelAb", "levelAb": "LEVEL_B", "experiment_name_3": "railAb", "railAb": "RAIL_A"}""");
        var others = new HearingPlatform();

        PlatformSet started = null!;
        Start(Server.Address, platforms => started = platforms with { SecondaryAnalytics = others });
        await started.Korvane.Start();

        Assert.Equal("economyAb ECONOMY_A, levelAb LEVEL_B", Assert.Single(others.Heard, static line => line.Name == "ABGroup").Parameters);
        Assert.DoesNotContain("ABGroup", Events());
        Assert.Contains(
            "\"abgroup\":\"ECONOMY_A\",\"abgroup_02\":\"LEVEL_B\"", Events()[..Events().IndexOf("\"attribution\"", StringComparison.Ordinal)]);
        Assert.Equal(("ECONOMY_A", "17", "ab"), (Info("experiment_variant"), Info("experiment_id"), Info("experiment_type")));
        Assert.Equal(
            "[Brenvic] ERROR: Unknown experiment key: | experiment_name_3:railAb",
            Assert.Single(Logged, static entry => entry.Message.Contains("xperiment")).Message);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("""{"config": "soon"}""")]
    [InlineData("<html>")]
    public void A_broken_answer_leaves_the_defaults(string? answer)
    {
        Server.Answers["/config/parameters"] = answer;

        Start(Server.Address);

        Assert.Equal("120", Value("adInterval"));
    }

    [Theory]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("[]")]
    [InlineData("[null]")]
    [InlineData("[{}]")]
    [InlineData("""[{"experiment_key": null}]""")]
    [InlineData("""[{"experiment_key": "adInterval", "experiment_id": "\ud800"}]""")]
    public void Values_count_without_an_experiment_too(string experiments)
    {
        Server.Answers["/config/parameters"] = $$"""{"config": {"adInterval": "90"}, "experiments": {{experiments}}}""";

        Start(Server.Address);

        Assert.Equal("90", Value("adInterval"));
        Assert.Null(BrenvicAPI.Remote.Experiments.Primary);
        Assert.Equal("N/A", Info("experiment_id"));
    }

    [Fact]
    public void Events_name_no_variant_that_is_blank()
    {
        File.WriteAllText(Path.Combine(Folder, "own.json"), """{"experiment_name": "economyAb", "economyAb": ""}""");

        Start();

        Assert.DoesNotContain("\"abgroup\":\"\"", Events());
    }

    [Fact]
    public void An_own_file_with_text_that_is_none_leaves_the_defaults()
    {
        File.WriteAllText(Path.Combine(Folder, "own.json"), """{"adInterval": "\ud800"}""");

        Start("");

        Assert.Equal("120", Value("adInterval"));
    }

    [Fact]
    public void A_test_that_names_a_missing_value_is_none_and_told_once()
    {
        File.WriteAllText(Path.Combine(Folder, "own.json"), """{"experiment_name": "gravityAb", "experiment_name_2": "levityAb"}""");

        Start("");

        Assert.Null(BrenvicAPI.Remote.Experiments.Primary);
        Assert.Single(Logged, static entry => entry.Message.StartsWith("[Experiments] Malformed experiment config", StringComparison.Ordinal));
    }

    [Fact]
    public async Task A_player_gets_tags_once_and_keeps_them()
    {
        Server.Answers["/config/parameters"] = """{"config": {}}""";
        Server.Answers["/config/tags"] = $$$"""{"tags": {"value": "{{{new string('x', 900_000)}}}"}}""";
        Start(Server.Address);
        await BrenvicAPI.UserTags!.Fetch(0.03);
        Server.Answers["/config/tags"] = """{"tags": {"value": "high"}}""";
        await BrenvicAPI.UserTags.Fetch(0.02);
        Server.Answers["/config/tags"] = """{"tags": {"value": "low"}}""";
        await BrenvicAPI.UserTags.Fetch(0.01);

        var requests = Server.Requests.Where(static request => request.StartsWith("/config/tags", StringComparison.Ordinal)).ToList();
        Assert.Equal(2, requests.Count);
        Assert.Contains("\"tags\":[{\"type\":\"cpm\",\"value\":20}]", requests[1]);
        Assert.Equal("high", new UserTags(null!, Installation!, new DebugEntries()).Assigned!["value"]);
    }

    [Fact]
    public void Codes_among_the_remote_values_reach_only_the_game()
    {
        Server.Answers["/config/parameters"] = """
            {"config": {"debugConsolePass": "open-sesame", "supportCode": "open-sesame"}, "experiments": [{"experiment_key": "debugConsolePass"}]}
            """;

        Start(Server.Address);

        Assert.Equal(("open-sesame", "***"), (Value("debugConsolePass"), Info("debugConsolePass")));
        Assert.Equal("debugConsolePass/***", Info("Primary Experiment"));
        Assert.DoesNotContain("open-sesame", Events());
    }

    [Fact]
    public void Values_can_be_had_as_what_they_mean()
    {
        File.WriteAllText(
            Path.Combine(Folder, "own.json"),
            """{"speed": "2.5", "isOn": "true", "format": "Banner", "other": "1", "debugConsolePass": "open-sesame"}""");
        Start();

        Assert.Equal((2.5f, true), (BrenvicAPI.CastRemoteValue<float>("speed"), BrenvicAPI.CastRemoteValue("isOn", false)));
        Assert.Equal(
            (AdvertFormat.Banner, AdvertFormat.Rewarded),
            (BrenvicAPI.CastRemoteValue<AdvertFormat>("format"), BrenvicAPI.CastRemoteValue<AdvertFormat>("other")));
        Assert.Equal(7, BrenvicAPI.CastRemoteValue("unknown", 7));
        Assert.Throws<InvalidCastException>(static () => BrenvicAPI.CastRemoteValue<int>("unknown"));
        var failure = Assert.Throws<InvalidCastException>(static () => BrenvicAPI.CastRemoteValue("debugConsolePass", 7));
        Assert.Equal("Invalid cast from: *** to Int32", failure.Message);
        Assert.DoesNotContain("sesame", failure.ToString());

        BrenvicAPI.GetAllRemoteValues()["speed"] = "9";
        Assert.Equal("2.5", BrenvicAPI.GetAllRemoteValues()["speed"]);
    }

    [Fact]
    public async Task What_is_wrong_with_values_is_told_without_them()
    {
        const string broken = """{"config": {"debugConsolePass": no-open-sesame}}""";
        File.WriteAllText(Path.Combine(Folder, "own.json"), broken);
        Server.Answers["/config/parameters"] = broken;
        Server.Answers["/general/time"] = broken;

        Start(Server.Address);
        using var web = new WebRequests();
        await ServerClock.Fetch(new MakerServer(web, Server.Address), new PreferenceStore());

        Assert.Equal(2, Logged.Count(static entry => entry.Message.EndsWith("Line 1 is no JSON.", StringComparison.Ordinal)));
        Assert.DoesNotContain(Logged, static entry => $"{entry.Message}{entry.Exception}".Contains("sesame", StringComparison.Ordinal));
    }

    private sealed class HearingPlatform : IProgressionAnalytics
    {
        public string Name => "Others";

        public List<(string Name, string Parameters)> Heard { get; } = [];

        public Task Start() => Task.CompletedTask;

        public void Track(string name, IReadOnlyDictionary<string, string> parameters) =>
            Heard.Add((name, string.Join(", ", parameters.Select(static entry => $"{entry.Key} {entry.Value}"))));

        public void TrackProgression(ProgressionState state, string environment, string identifier)
        {
        }

        public void TrackAdvert(AdRevenue revenue)
        {
        }
    }
}
