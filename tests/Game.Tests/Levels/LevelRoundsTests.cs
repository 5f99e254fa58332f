/*
 * Checks what changes when the courses start over. The funnel goes round the same courses while
 * the shown level number keeps rising, and LevelRounds finds the round, or tour, from the two.
 * Some tests start a whole game from saved preferences and play it to the idle screen; others
 * build only the providers for a shown level through RoundsAt and CourseOf. Both kinds use the
 * game's settings from TestCourse, so a change to those can fail a test without any change to
 * code.
 */
using Engine.Content;
using Game.Core;
using Game.Economy;
using Game.Levels;
using Game.Tests.Whirlix;
using Game.Tests.Whirlix.Launch;
using Game.World;
using Game.World.Lighting;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using QuarletSDK.ParameterSystem;
using Scriptables;
using UI.Screens.Rewards;

namespace Game.Tests.Levels;

public sealed class LevelRoundsTests : IDisposable
{
    private static readonly LevelSettingsSO Levels = LevelSettingsSO.Load(TestCourse.Settings);

    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    /// <summary>
    /// Shown minus played gives the levels of the rounds already finished. The cases fit dividing
    /// this by the number of levels and rounding to the nearest whole: 8 levels are one round with
    /// 8, with 9 (0.89) and with 6 (1.33), so the round is 2. Cutting off would fail for 9 and
    /// rounding up for 6.
    /// </summary>
    [Theory]
    [InlineData(8, 8, 8, 1)]
    [InlineData(9, 1, 8, 2)]
    [InlineData(16, 8, 8, 2)]
    [InlineData(17, 1, 8, 3)]
    // A pack has brought a ninth level, and then a test leaves out two.
    [InlineData(9, 9, 9, 1)]
    [InlineData(9, 1, 9, 2)]
    [InlineData(17, 9, 9, 2)]
    [InlineData(9, 1, 6, 2)]
    public void A_round_begins_behind_the_last_level_however_many_there_are(int shown, int played, int levels, int round) =>
        Assert.Equal(round, LevelRounds.NumberOf(shown, played, levels));

    [Fact]
    public void Whoever_wins_the_last_level_reads_it_and_begins_a_richer_round_in_another_light()
    {
        RunningGame.SavePlace(data, 8);
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Pull();
        // The win is called only once the whirlix spins, so that there is a run to be won.
        game.RunUntil(() => CurrentWhirlix.Instance.Controller is { IsSpinning: true });
        game.Win();
        game.RunUntil(() => game.World.FindFirst<GameWonPicture>() is not null);

        var isReady = false;
        // Subscribed before GoOn, so that the event cannot pass unnoticed.
        GameEvents.IdleSceneReady += () => isReady = true;
        game.GoOn();
        game.RunUntil(() => isReady);

        // The place was the eighth and last course, so the funnel is back at 1 and the round is 2.
        Assert.Equal((1, 2), (TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel(), TestGame.Service<LevelRounds>().Number));
        Assert.Equal(50, TestGame.Service<ILevelSettingsProvider>().CoinFactor);
        Assert.Equal(99, TestGame.Service<ILaunchPowerEvaluator>().Evaluate(0, 0).Base);
        var sunset = game.World.Get<SettingsStore>().Get<EnvironmentLighting>("Lighting/Sunset");
        Assert.Equal(sunset.SkyTop, game.World.FindFirst<LevelCourse>()!.Light!.Air.SkyTop);
    }

    [Fact]
    public void Coins_from_before_they_grew_buy_as_much_as_then()
    {
        // The 55 after SoftCurrency marks the coins of level 5. No coin factor is saved beside
        // them, which is how the game can tell that they are old.
        data.Write("preferences.json", """{ "SpinnerFunnelLevelId": "5", "CurrentLevelID": "5", "IdleVisualLevel": "5", "SoftCurrency55": "101" }""");
        // The second start reads what the first one saved. The amount must stay 808 and not be
        // multiplied again to 6464.
        for (var start = 0; start < 2; start++)
        {
            using var game = new RunningGame(data);
            game.RunToIdle();
            Assert.Equal(101 * 8, GameEvents.GetMoney!());
        }
    }

    [Theory]
    [InlineData(9)]
    [InlineData(17)]
    public void The_first_launch_of_a_tour_is_faster_than_that_of_each_level_before(int tour)
    {
        // The strongest of all earlier levels counts: levels 1 to 8 for tour 9, and 1 to 16 for
        // 17.
        var before = Enumerable.Range(1, tour - 1).Max(FirstLaunchKmh);

        Assert.True(FirstLaunchKmh(tour) > before, $"{FirstLaunchKmh(tour)} km/h, but {before} before");
    }

    [Fact]
    public void Faster_launches_make_upgrades_dearer()
    {
        // Level 12 is course 4 in the second round, so both prices are for the same course and
        // only the round differs.
        var level = new TestStats { Level = Levels.GetStats(4)! };
        var (before, tour) = (new LevelSettingsProvider(Levels, level), new LevelSettingsProvider(Levels, level, rounds: RoundsAt(12)));

        Assert.InRange(Cost(tour) / Cost(before), 1.05, 2);

        // Dividing by the coin factor takes out the growth of the coins themselves; what remains
        // must be 5 to 100 percent dearer.
        static double Cost(LevelSettingsProvider prices) => prices.UpgradeCost(ThreeButtonUpgradeType.LAUNCHER, 5) / prices.CoinFactor;
    }

    [Theory]
    [InlineData(8, null)]
    [InlineData(9, "Round/SunsetPromise")]
    [InlineData(17, "Round/SeasonsPromise")]
    [InlineData(25, "Round/Again")]
    [InlineData(33, "Round/Again")]
    public void Faster_launches_are_promised_only_where_they_are_true(int level, string? promise) =>
        Assert.Equal(promise, RoundsAt(level).Current?.Promise);

    [Fact]
    public void Each_course_brings_two_parts_of_its_own_on_all_tours()
    {
        string[] seenFromBehind = ["Core", "BitChip", "Disk", "Blades", "Wing1", "Wing2", "Wing3"];
        // Levels 9 to 24, which are two tours of eight courses.
        var profiles = Enumerable.Range(9, 16).Select(level => RoundsAt(level).SpinnerPartsProfile!).ToList();

        // This demands two things at once: the first eight profiles all differ, and the next tour
        // has the same ones in the same order.
        Assert.Equal(profiles[..8].Distinct(), profiles[8..]);
        Assert.Equal(8, profiles[..8].Select(profile => string.Join(", ", Brought(profile))).Distinct().Count());

        IEnumerable<string> Brought(string path)
        {
            var profile = TestCourse.Settings.Find<UpgradeablePartsProfileSO>(path)!;
            // Rows with an unlock level of 0 are left out; the two others must unlock at 5 and 10,
            // in slots that can be seen from behind.
            var rows = profile.Slots.Where(static row => row.UnlockLevel > 0).ToList();
            Assert.Equal([5, 10], rows.Select(static row => row.UnlockLevel).Order());
            Assert.All(rows, row => Assert.Contains(row.Slot, seenFromBehind));
            return rows.Select(static row => row.Part);
        }
    }

    [Fact]
    public void Whoever_is_on_a_tour_already_keeps_their_upgrades_and_wears_the_parts_that_these_bring()
    {
        // A shown level of 12 on course 4 puts this player in round 2. CarUpgradeLevel is read as
        // the spinner's upgrade and SlingUpgradeLevel as the launcher's.
        data.Write("preferences.json", """
            { "SpinnerFunnelLevelId": "4", "CurrentLevelID": "4", "IdleVisualLevel": "12", "CarUpgradeLevel44": "7", "SlingUpgradeLevel44": "6" }
            """);
        using var game = new RunningGame(data);
        game.RunToIdle();

        var upgrades = TestGame.Service<UpgradeLevels>();
        Assert.Equal((7, 6), (upgrades[WhirlixUpgradeChannel.Spinner], upgrades[WhirlixUpgradeChannel.Launcher]));
        Assert.Contains("Double_Blade", TestLauncher.PartsOf(CurrentWhirlix.Instance.Controller!.Transform));
    }

    /// <summary>As players read it, without upgrades.</summary>
    private static double FirstLaunchKmh(int level)
    {
        var power = new LaunchPowerEvaluator(Levels, rounds: RoundsAt(level)).Evaluate(1, 1, Levels.GetStats(CourseOf(level)));
        // Compared after rounding, as displayed, so a gain that disappears in rounding does not
        // count as faster.
        return Math.Round(TestCourse.Settings.Get<GameSetttingsSO>().ToDisplaySpeed(Speed.ToKmh(power.LaunchSpeed)));
    }

    /// <summary>
    /// Funnel and counter must agree, so both come from the one level: for 12 the funnel gets 4 and
    /// the counter 12.
    /// </summary>
    private static LevelRounds RoundsAt(int level)
    {
        var funnel = new SpinnerFunnelService(Levels, new IntParameter(CourseOf(level)));
        return new LevelRounds(TestCourse.Settings.Get<RoundSettings>(), funnel, new IdleVisualLevelCounter(new IntParameter(level), funnel));
    }

    /// <summary>
    /// Levels count from 1, so one is taken off before the remainder and added after it: with eight
    /// courses, 8 stays 8 and 9 becomes 1.
    /// </summary>
    private static int CourseOf(int level) => ((level - 1) % Levels.GetReleasedSpinnerLevelCount()) + 1;
}
