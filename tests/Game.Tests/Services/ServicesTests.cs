/*
 * Boots the game on a temporary data folder and checks how the JSON files in it steer services,
 * time, variants and saved notes. Each test writes its files before the start, and a loopback
 * server plays the servers that services.json names. Boot runs frames until the services are
 * ready; tests that look at an earlier moment or need screens use RunningGame or TestScreens on
 * the same folder. Results come from the static services while a game lives, or from the files it
 * leaves behind.
 */
using Autofac;
using BrenvicV3;
using Engine.Platform;
using Engine.Preferences;
using Game.Levels;
using Game.Services;
using Managers;
using Managers.Ads;
using Managers.Installer;
using OstrandSDK;
using Tickwell;

namespace Game.Tests.Services;

/// <summary>The whole program with its services.</summary>
public sealed class ServicesTests : IDisposable
{
    /// <summary>
    /// Serves all games that a test starts one after the other, so the next one finds what the last
    /// one saved.
    /// </summary>
    private readonly TestFolder data = new();

    /// <summary>
    /// Both are needed: the tests resolve from the container, which is null at first, and they read
    /// time and variants.
    /// </summary>
    private static bool HasStarted => ManagerInstaller.MainContainer is not null && SDKController.IsSdksReady();

    public void Dispose() => data.Dispose();

    [Fact]
    public void The_servers_of_an_installation_decide_time_and_variants()
    {
        // Read as milliseconds since 1970, the timestamp falls into 2031, which tells the server's
        // time from that of the machine.
        using var server = new LoopbackServer
        {
            Answers =
            {
                ["/general/time"] = """{"timestamp": 1935817689000}""",
                ["/config/parameters"] = """{"config": {"economyAb": "ECONOMY_A"}}""",
            },
        };
        data.Write("services.json", $$"""{"generalServer": "{{server.Address}}", "remoteConfigServer": "{{server.Address}}"}""");

        using var host = Boot();

        Assert.Equal(2031, Ostrand.GetTime().Year);
        Assert.Equal("ECONOMY_A", Variant());
    }

    [Fact]
    public void Events_of_the_game_reach_the_server_that_an_installation_names()
    {
        using var server = new LoopbackServer { Answers = { ["/events/production"] = """{"received": true}""" } };
        data.Write("services.json", $$"""{"eventServer": "{{server.Address}}"}""");

        using var host = Boot();

        // No frames run during this wait, so an event that Boot has not yet delivered must arrive
        // without them.
        Assert.True(SpinWait.SpinUntil(
            () => server.Requests.Any(static request => request.Contains("\"name\":\"KorvaneOpen\"", StringComparison.Ordinal)),
            TimeSpan.FromSeconds(60)));
    }

    [Fact]
    public void Nobody_can_play_before_the_clocks_run()
    {
        // The server holds its answer back until this task is completed, which keeps the time
        // unknown for as long as the test wants.
        var answer = new TaskCompletionSource();
        using var server = new LoopbackServer { Answers = { ["/general/time"] = """{"timestamp": 1935817689000}""" }, Pause = answer.Task };
        data.Write("services.json", $$"""{"generalServer": "{{server.Address}}"}""");
        using var game = new RunningGame(data);

        // Waits until event tracking has started, so that the check after it finds a start that is
        // under way and lacks only the time.
        game.RunUntil(static () => BrenvicAPI.IsInitialized);
        Assert.False(SDKController.IsSdksReady());
        answer.SetResult();
        game.RunUntil(SDKController.IsSdksReady);

        Assert.Equal(2031, Ostrand.GetTime().Year);
    }

    [Fact]
    public void Without_servers_one_file_switches_variants()
    {
        data.Write("remote-values.json", """{"economyAb": "ECONOMY_A"}""");

        using (Boot())
            Assert.Equal("ECONOMY_A", Variant());

        // The file exists but is broken JSON, which must lead to the default variant and not stop
        // the start.
        data.Write("remote-values.json", "{");

        using (Boot())
            Assert.Equal("ECONOMY_DEF", Variant());
    }

    /// <summary>
    /// Variant A means 90 seconds whatever the interval says. Any other variant, known or not,
    /// takes the interval if it is a usable number and 120 if not; "-5" and "NaN" can be parsed as
    /// numbers but still count as unusable.
    /// </summary>
    [Theory]
    [InlineData("ADINTERVAL_A", "200", 90)]
    [InlineData("ADINTERVAL_DEF", "200", 200)]
    [InlineData("ADINTERVAL_X", "200", 200)]
    [InlineData("ADINTERVAL_X", "soon", 120)]
    [InlineData("ADINTERVAL_X", "-5", 120)]
    [InlineData("ADINTERVAL_X", "NaN", 120)]
    public void A_remote_text_that_means_nothing_gives_the_default(string variant, string interval, float expected)
    {
        data.Write("remote-values.json", $$"""{"experiment_name": "adIntervalAb", "adIntervalAb": "{{variant}}", "adInterval": "{{interval}}"}""");

        using var host = Boot();

        Assert.Equal(expected, ManagerInstaller.MainContainer!.Resolve<IAdIntervalResolver>().GetIntervalSeconds());
    }

    [Fact]
    public void Events_of_the_game_land_in_a_file_with_their_parameters()
    {
        // The host is closed before the file is read, so what it writes on its way out is there
        // too.
        using (Boot())
            BrenvicAPI.TrackEvent("levelComp");

        // The caller gave only a name; levelId was added on the way to the file.
        Assert.Contains("\"name\":\"levelComp\",\"data\":{\"levelId\":\"1\"}", data.Read("analytics.jsonl"));
    }

    /// <summary>
    /// Only a stored FirstPopUp of 0 tells of an earlier player; a 1 or a missing entry does not.
    /// </summary>
    [Theory]
    [InlineData("""{"FirstPopUp": 0}""", "True")]
    [InlineData("""{"FirstPopUp": 1}""", "False")]
    [InlineData("{}", "False")]
    public void The_first_start_finds_out_whether_somebody_played_before_there_were_services(string preferences, string expected)
    {
        data.Write("preferences.json", preferences);
        new TestScreens(data).Dispose();
        // With these preferences a first start would note "True". The second start must keep the
        // first answer, so the other two cases still expect "False".
        data.Write("preferences.json", """{"FirstPopUp": 0}""");
        new TestScreens(data).Dispose();

        using var installation = new PreferenceStore(data.PathOf("installation.json"));
        Assert.Equal(expected, installation.GetString("UserExistedBeforeSDK"));
    }

    [Fact]
    public void All_clocks_jump_together()
    {
        using var game = new TestScreens(data);
        // The countdown clock is read in the next step and has to run by then.
        game.RunUntil(static () => Stopwatch.IsInitialized);
        var (day, countdowns) = (Ostrand.GetTime(), Stopwatch.Now);
        List<DateTime> heard = [];
        DebugTimeShift.AddTimeShiftedListener(() => heard.Add(Ostrand.GetTime()));

        // Single fails if a debug method is missing or its name is there twice.
        foreach (var name in new[] { "Week", "Day", "Hour", "Minutes", "Seconds" })
            game.Do(BrenvicAPI.Debug!.Methods.Single(method => method.Name == $"Add {name}").Run);

        // A week and a day make the 8 days; with the hour, minute and second that is 694,861
        // seconds.
        var jump = new TimeSpan(days: 8, hours: 1, minutes: 1, seconds: 1).TotalSeconds;
        // The 30 seconds leave room for the time that passes during the test itself.
        Assert.InRange((Ostrand.GetTime() - day).TotalSeconds, jump, jump + 30);
        // Stopwatch counts in milliseconds, hence the division.
        Assert.InRange((Stopwatch.Now - countdowns) / 1000.0, jump, jump + 30);
        Assert.Equal(5, heard.Count);
        // The first jump is the week, so a listener that reads the clock must already see it 7
        // days ahead.
        Assert.InRange((heard[0] - day).TotalDays, 7, 7.1);
    }

    [Theory]
    [InlineData("1", 0)]
    [InlineData("2", 1)]
    public void A_start_on_level_1_is_noted(string level, int expected)
    {
        data.Write("preferences.json", $$"""{"CurrentLevelID": "{{level}}"}""");
        using (var game = new TestScreens(data))
            game.RunFrames(1);

        using var preferences = new PreferenceStore(data.PathOf("preferences.json"));
        // The 1 is also what GetInt returns for a missing entry, so the case of level 2 passes if
        // nothing was noted.
        Assert.Equal(expected, preferences.GetInt("FirstBootFAE", 1));
    }

    private static string Variant() => ManagerInstaller.MainContainer!.Resolve<IEconomyVariantResolver>().Variant();

    /// <summary>Until the services of the main scene stand, and time and remote values are known.</summary>
    private GameHost Boot()
    {
        var host = new GameHost(new WhirlixGame(), new HostOptions { DataFolder = data });
        host.Install();
        host.Start();
        // The limit ends a start that hangs. The host is then returned unready, and the checks of
        // the test fail.
        for (var frames = 0; !HasStarted && frames < 20_000; frames++)
        {
            host.Frame(1 / 60.0);
            // Frames advance the game's time only; answers from a server need real time to arrive.
            Thread.Sleep(1);
        }

        return host;
    }
}
