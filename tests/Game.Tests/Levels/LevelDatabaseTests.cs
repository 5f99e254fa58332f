/*
 * Checks the level rules on parts wired by hand: which level is current, how groups and the funnel
 * wrap, what each level saves, and which reward, launcher and spinner it gets. The constructor
 * joins sixteen levels, four of them with stats, to shared parameters, and a test moves the game
 * by setting these or by calling the funnel and the database. SaveStore and GameEvents are static,
 * so the store is pointed at fresh preferences and the events are reset before and after each
 * test. A switch of level goes in order: save the progress, move the funnel, apply the new level's
 * data.
 */
using System.Numerics;
using Engine.Preferences;
using Game.Core;
using Game.Levels;
using GameData;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Levels;

public sealed class LevelDatabaseTests : IDisposable
{
    private readonly PreferenceStore preferences = new();
    private readonly IntParameter current = new(1);
    private readonly IntParameter reached = new(1);
    private readonly IntParameter funnelLevel = new(1);
    /// <summary>
    /// Coins and launcher level are made with resetValueOnBind, and the tests expect them back at 0
    /// and 1 on a level that has saved nothing yet.
    /// </summary>
    private readonly DoubleParameter coins = new(0, resetValueOnBind: true);
    private readonly IntParameter launcherLevel = new(1, resetValueOnBind: true);
    private readonly SpinnerFunnelService funnel;
    private readonly WhirlixStatsProvider stats;
    private readonly GameSetttingsSO gameSettings = new();
    private readonly MaxDistanceFlagStore flags;
    private readonly LevelRunCompletionProvider completion;
    private readonly LevelDatabaseSO database;

    public LevelDatabaseTests()
    {
        GameEvents.Reset();
        SaveStore.Use(preferences);
        // Registered before loading, so that the store knows which parameters to fill. SaveByLevel
        // gives each level a value of its own, and the level parameters are then loaded for level
        // 1, where the funnel starts too.
        SaveStore.RegisterParameters(
        [
            new ParameterAsset("SoftCurrency", coins) { IsSaved = true, SaveByLevel = true },
            new ParameterAsset("SlingUpgradeLevel", launcherLevel) { IsSaved = true, SaveByLevel = true },
        ]);
        SaveStore.LoadParameters();
        SaveStore.LoadLevelParameters(1, "1");
        // The test stats have a win distance of 380 that the four levels are not given, so a test
        // can tell which stats it got.
        var settings = new LevelSettingsSO
        {
            WhirlixStatsByLevelId = Enumerable.Range(1, 4).ToDictionary(id => id, _ => new WhirlixStatsSO()),
            TestStats = new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 380 } },
        };
        funnel = new SpinnerFunnelService(settings, funnelLevel);
        // Upgrades other than the launcher's get a parameter that stays at 1, so a total moves
        // with launcherLevel alone.
        stats = new WhirlixStatsProvider(
            settings, funnel, new UpgradeLevels(name => name == "SlingUpgradeLevel" ? launcherLevel : new IntParameter(1)), gameSettings);
        LevelData[] levels = [.. Enumerable.Range(1, 16).Select(id => new LevelData(id))];
        // The flags need the database and the database needs the flags. Lazy breaks this circle,
        // but its value must not be asked for before the database is assigned below, or it would
        // hold null.
        flags = new MaxDistanceFlagStore(new Lazy<ILevelDatabaseProvider>(() => database!));
        completion = new LevelRunCompletionProvider(funnel, new IdleVisualLevelCounter(new IntParameter(1), funnel));
        database = new LevelDatabaseSO(levels, current, reached, funnel, [flags], completion);
    }

    public void Dispose()
    {
        preferences.Dispose();
        GameEvents.Reset();
    }

    [Fact]
    public void The_level_number_of_earlier_versions_is_taken_over_once()
    {
        var saved = new IntParameter(1);
        SaveStore.RegisterParameters([new ParameterAsset("IdleVisualLevel", saved) { IsSaved = true }]);
        SaveStore.LoadParameters();
        // The old key has to be there before the counter is built, because building it is what
        // takes the number over. The 12 must then also stand under the new key, and counting down
        // from it gives 11.
        SaveStore.Save("idle_screen_visual_level_counter", 12);
        var counter = new IdleVisualLevelCounter(saved, funnel);

        Assert.Equal((12, "12"), (counter.Current, preferences.GetString("IdleVisualLevel")));

        counter.Decrement();
        Assert.Equal(11, counter.Current);
    }

    [Theory]
    [InlineData(1, 2, 8)]
    [InlineData(8, 1, 7)]
    [InlineData(9, 10, 16)]
    [InlineData(17, 2, 8)]
    [InlineData(-1, 2, 8)]
    public void Next_and_previous_stay_in_the_group_of_eight(int id, int next, int previous)
    {
        // Levels 1 to 8 and 9 to 16 are closed rings: after 8 comes 1, and before 9 comes 16. The
        // ids 17 and -1 are not among the sixteen and are answered as if the level were 1, with 2
        // and 8.
        current.Value = id;

        Assert.Equal(next, database.GetNextLevelInGroup()!.LevelID);
        Assert.Equal(previous, database.GetPreviousLevelInGroup()!.LevelID);
    }

    [Theory]
    [InlineData(1, 1, 0, 9)]
    [InlineData(9, 2, 1, 0)]
    [InlineData(25, 2, 1, 0)]
    public void Groups_are_known_by_their_first_levels(int id, int group, int before, int after)
    {
        current.Value = id;

        // Level 25 lies past the sixteen and counts to the last group, 2, so it has the same
        // neighbours as level 9. A 0 in the next check stands for a group that does not exist.
        Assert.Equal(group, database.GetCurrentGroupNumber());
        Assert.Equal((before, after), (database.GetFirstLevelOfPreviousGroup()?.LevelID ?? 0, database.GetFirstLevelOfNextGroup()?.LevelID ?? 0));
    }

    [Fact]
    public void Only_a_win_on_the_furthest_level_opens_new_ones()
    {
        (current.Value, reached.Value) = (2, 2);
        // MarkCompleted is given no level, and its provider was built on the funnel, so the funnel
        // has to stand at 2 before the call.
        funnelLevel.Value = 2;
        Assert.False(database.CanAdvanceToNextLevel());

        completion.MarkCompleted();
        Assert.True(database.CanAdvanceToNextLevel());

        (current.Value, funnelLevel.Value) = (3, 3);
        // The place was moved to 3 by hand, without a commit, so level 2 still counts as the
        // furthest completed one. This is the state of a game that moved on before the advance was
        // recorded; the commit ends it.
        Assert.True(database.IsPreviousLevelTheCompletedMax());

        database.CommitLevelAdvance();
        Assert.False(database.IsPreviousLevelTheCompletedMax());

        // Clearing the parameters of a level takes back its completion too.
        database.ClearLevelParameters(database.FindLevelData(2));
        Assert.False(database.IsLevelCompleted(2));
    }

    [Fact]
    public void The_dungeon_ends_with_its_last_level()
    {
        var (place, furthest) = (new IntParameter(1), new IntParameter(1));
        var dungeon = new DungeonLevels(new DungeonLevelList { DungeonLevelData = [new LevelData(1), new LevelData(2)] }, database, place, furthest);

        // With two levels the first advance goes from 1 to 2, and the second stays there: it
        // neither wraps to 1 nor counts the furthest level up to 3.
        dungeon.AdvanceDungeonLevel();
        dungeon.AdvanceDungeonLevel();

        Assert.Equal((2, 2, true), (dungeon.GetCurrentDungeonLevelData()?.LevelID, furthest.Value, dungeon.IsLastDungeonLevel()));
    }

    [Fact]
    public void A_reward_is_claimed_once_and_for_ever()
    {
        // The reward under key 0 belongs to level 1, so keys run one behind the levels. Level 2
        // would need key 1, which is absent, and gets null.
        var table = new LevelRewardsSO { LevelCompleteRewards = new Dictionary<int, LevelRewardData> { [0] = new() } };
        using (var rewards = new LevelRewardsProvider(table, current))
        {
            Assert.NotNull(rewards.GetCurrentReward());
            rewards.ClaimCurrentReward();
            // A second claim must not add the id again: the saved list is expected to be exactly
            // one 0.
            rewards.ClaimCurrentReward();
        }

        // A new provider on the same store stands for a later start of the game; it is told to
        // load the claims before it is asked about them.
        using var later = new LevelRewardsProvider(table, current);
        later.LoadClaimedRewards();
        Assert.True(later.IsCurrentRewardClaimed());
        Assert.Equal([0], SaveStore.Load<List<int>>("ClaimedLevelCompleteRewardIDs"));

        current.Value = 2;
        Assert.False(later.IsCurrentRewardClaimed());
        Assert.Null(later.GetCurrentReward());
    }

    /// <summary>
    /// The results fit the upgrades missing to the next multiple of perWrench: 7 is 2 past 5, so 3
    /// are left. At the highest level nothing is left, although 10 is only 1 past 9. A level of -2
    /// counts as 0, and a perWrench of 0 gives 0 instead of a division by zero.
    /// </summary>
    [Theory]
    [InlineData(7, 5, 20, 3)]
    [InlineData(10, 3, 10, 0)]
    [InlineData(-2, 3, 10, 3)]
    [InlineData(1, 0, 10, 0)]
    public void The_wrenches_that_are_left_follow_from_the_upgrades(int level, int perWrench, int highest, int left) =>
        Assert.Equal(left, new LevelUpgradeData(1, perWrench, highest).GetRemainingWrenches(level));

    /// <summary>
    /// A saved place of 3 stays. When it is 0, the level id decides, even against the shown number,
    /// as with id 3 and shown 1. With four levels, shown 7 wraps to 3 and shown 5 to 1, which
    /// agrees with the ids beside them. An id of -4 is no level, and the place becomes 1.
    /// </summary>
    [Theory]
    [InlineData(3, 3, 1, 3)]
    [InlineData(0, 3, 7, 3)]
    [InlineData(0, 3, 1, 3)]
    [InlineData(0, 1, 5, 1)]
    [InlineData(0, -4, 1, 1)]
    public void A_lost_place_is_found_by_the_other_numbers(int saved, int id, int shown, int expected)
    {
        var place = new IntParameter(saved);
        var settings = new LevelSettingsSO { WhirlixStatsByLevelId = Enumerable.Range(1, 4).ToDictionary(each => each, _ => new WhirlixStatsSO()) };

        new SpinnerFunnelService(settings, place, shownLevel: new IntParameter(shown), currentLevelId: new IntParameter(id)).RestoreFunnelLevel();

        Assert.Equal(expected, place.Value);
    }

    [Fact]
    public void Each_level_keeps_its_own_coins()
    {
        coins.Value = 50;
        // Saved while the funnel still stands on level 1. The move comes next, and skipSave keeps
        // the switch from saving once more after the funnel has already left.
        database.SaveCurrentLevelProgress();

        funnel.AdvanceFunnelLevel();
        database.ApplyCurrentLevelData(database.FindLevelData(2), skipSave: true);
        Assert.Equal(0, coins.Value);

        coins.Value = 7;
        database.SaveCurrentLevelProgress();
        funnel.RetreatFunnelLevel();
        database.ApplyCurrentLevelData(database.FindLevelData(1), skipSave: true);
        Assert.Equal(50, coins.Value);
    }

    [Fact]
    public void Each_level_remembers_where_its_longest_run_ended_until_it_is_reset()
    {
        SaveStore.RegisterParameters([new ParameterAsset("MaxDistanceReached", new IntParameter()) { IsSaved = true, SaveByLevel = true }]);
        using var tracker = new MaxDistanceTracker(new IntParameter(), database, new GameSetttingsSO { CountsOnlyWholeMetres = true });
        // Only whole metres count, so 120.5 is recorded as 120, and the later 120.9 is also 120
        // and no new best.
        Assert.True(IsNewBest(120.5f));
        Assert.False(IsNewBest(80));
        Assert.False(IsNewBest(120.9f));
        Assert.Equal(120, tracker.BestDistance);
        // The flag keeps the exact place, 120.5, and not the rounded distance.
        flags.SaveFlagPosition(new Vector3(1.5f, 0, 120.5f));
        Assert.True(flags.TryGetFlagPosition(out var flag));
        Assert.Equal(new Vector3(1.5f, 0, 120.5f), flag);

        funnel.AdvanceFunnelLevel();
        // Moving the funnel is enough to change whose flag is read; no level data has been applied
        // here.
        Assert.False(flags.TryGetFlagPosition(out _));

        // Level 1 is reset while the funnel stands on level 2, so the reset has to reach a level
        // that is not being played.
        database.ResetLevel(1);
        funnel.RetreatFunnelLevel();
        Assert.False(flags.TryGetFlagPosition(out _));

        bool IsNewBest(float metres)
        {
            // Every call stands for a run of its own, so the tracker is reset before the end is
            // recorded.
            tracker.ResetForRun();
            return tracker.RecordRunEnd(new RunResult { Distance = metres }).IsNewBestDistance;
        }
    }

    [Fact]
    public void Upgrades_of_the_first_level_are_known_on_the_next()
    {
        var total = new FirstLevelUpgradeTotal(stats, database, funnel);
        launcherLevel.Value = 7;
        // Launcher level 7 and two other upgrades at 1 make 9.
        Assert.Equal(9, total.GetFirstLevelUpgradeTotal());

        database.SaveCurrentLevelProgress();
        funnel.AdvanceFunnelLevel();
        database.ApplyCurrentLevelData(database.FindLevelData(2), skipSave: true);

        Assert.Equal(1, launcherLevel.Value);
        // The launcher is back at 1 on level 2, so the 9 can only come from what level 1 saved
        // before the switch.
        Assert.Equal(9, total.GetFirstLevelUpgradeTotal());
    }

    [Fact]
    public void The_proving_ground_can_take_the_place_of_every_level()
    {
        gameSettings.IsLevelTestLoopForced = true;

        Assert.Equal(380, stats.GetCurrentStats()!.GetWinDistanceMeters());
        // These settings are made without any level stats, and the test terrain is still
        // requested, because the forced loop decides first.
        Assert.Equal("Level_Test", new LevelRequestProvider(new LevelSettingsSO(), funnel, gameSettings).GetCurrentTerrainRequest().AssetKey);
    }

    [Theory]
    [InlineData("Launchers", "Launcher_9", "Launcher_9")]
    [InlineData("Launchers", " ", "Launcher_7")]
    [InlineData("", "Launcher_9", "Launcher_7")]
    public void A_level_has_its_own_launcher_only_when_it_names_it_completely(string container, string asset, string expected)
    {
        // Both container and asset must be named, and a blank asset counts as none. If either is
        // missing, the launcher comes from the device settings.
        var stats = new WhirlixStatsSO { LauncherShellSpawn = new WhirlixLevelBladeSpawn { ContainerKey = container, AssetKey = asset } };
        var settings = new LevelSettingsSO { WhirlixStatsByLevelId = new Dictionary<int, WhirlixStatsSO> { [1] = stats } };
        var devices = new UpgradeableActiveDeviceSettingsSO { LauncherAssetKey = "Launcher_7" };

        Assert.Equal(expected, new LevelRequestProvider(settings, funnel, devices: devices).GetCurrentLauncherShellRequest().AssetKey);
    }

    [Theory]
    [InlineData("", "", "Spinner_Base")]
    [InlineData("", "Spinner_9", "Spinner_9")]
    [InlineData("Spinner_7", "Spinner_9", "Spinner_7")]
    public void A_level_has_the_whirlix_that_it_names_or_the_one_for_whoever_names_none(string asset, string otherwise, string expected)
    {
        // The level's own spawn asset wins over the override, and Spinner_Base is used when both
        // are empty. The container is left unset here and the asset still counts, unlike with the
        // launcher.
        var stats = new WhirlixStatsSO { BladeSpawn = new WhirlixLevelBladeSpawn { AssetKey = asset }, BladePrefabOverride = otherwise };
        var settings = new LevelSettingsSO { WhirlixStatsByLevelId = new Dictionary<int, WhirlixStatsSO> { [1] = stats } };

        var request = new LevelRequestProvider(settings, funnel).GetCurrentSpinnerRequest();
        Assert.Equal(("SpinnerCollection-Spinners", expected), (request.ContainerKey, request.AssetKey));
    }

    [Fact]
    public void No_level_is_no_switch()
    {
        current.Value = 3;

        database.ApplyCurrentLevelData(null);

        Assert.Equal(3, current.Value);
    }

    [Fact]
    public void The_funnel_wraps_and_reads_wrong_values_as_the_nearest_level()
    {
        // Only four levels have stats, so 9 reads as 4. Advancing from there wraps to 1, and
        // retreating from 1 wraps back to 4.
        funnelLevel.Value = 9;
        Assert.Equal(4, funnel.GetCurrentFunnelLevel());
        Assert.True(funnel.IsAtLastFunnelLevel());

        funnel.AdvanceFunnelLevel();
        Assert.Equal(1, funnel.GetCurrentFunnelLevel());

        funnel.RetreatFunnelLevel();
        Assert.Equal(4, funnel.GetCurrentFunnelLevel());
    }
}
