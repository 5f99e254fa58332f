/*
 * Checks that clearing all data in the midst of a run leaves a new game that can be played. The
 * test starts from a save on level 3, shifts the time, launches, and calls ClearData while the
 * whirlix spins, in one case with the next level already requested. It waits for the idle scene of
 * level 1, compares money, upgrades and time with those of a new game, and plays one more run to
 * its end.
 */
using Builders;
using Game.Core;
using Game.Economy;
using Game.Services;
using Kestrun.Whirlix;
using OstrandSDK;
using Scriptables;
using Tickwell;

namespace Game.Tests.Flow;

public sealed class ClearDataTests : IDisposable
{
    /// <summary>
    /// Each value differs from that of a new game, so a leftover shows: 5000 coins and 300 gold
    /// against 0, upgrade levels 7, 6 and 2 against 1.
    /// </summary>
    private const string FarOn = """
        {
          "CurrentLevelID": "3", "ReachedMaxLevelID": "3", "SpinnerFunnelLevelId": "3", "SoftCurrency33": "5000", "HardCurrency": "300",
          "CarUpgradeLevel33": "7", "SlingUpgradeLevel33": "6", "BoosterUpgradeLevel33": "2",
          "tutorial_progress": "[{\"$type\":\"TutorialProgressEntry\",\"SaveKey\":\"FirstUpgrade\",\"IsCompleted\":true}]"
        }
        """;

    private readonly TestFolder data = new();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_clears_all_data_in_a_run_or_on_the_way_to_the_next_level_has_a_new_game_before_them(bool isOnTheWay)
    {
        data.Write("preferences.json", FarOn);
        using var game = new RunningGame(data);
        game.RunToIdle();
        game.Do(static () => DebugTimeShift.ShiftTime(TimeSpan.FromDays(7)));
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Spinning);
        if (isOnTheWay)
            game.Do(static () => GameEvents.LevelAdvanceRequested.Raise());

        var isReady = false;
        // Subscribed before ClearData is called, so the event can't be missed. An idle scene that
        // gets ready with level 3 leaves the flag false, and the wait goes on.
        GameEvents.IdleSceneReady += () => isReady = TestGame.Service<ILevelDatabaseProvider>().GetCurrentLevelId() == 1;

        game.Do(game.World.FindFirst<ModeSwitcher>()!.ClearData);
        game.RunUntil(() => isReady);

        var sales = TestGame.Service<UpgradeSales>();
        Assert.Equal((0, 0), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
        Assert.All(Enum.GetValues<ThreeButtonUpgradeType>(), type => Assert.Equal(1, sales.LevelOf(type)));
        Assert.True(Stopwatch.TryGet("IdleChestReward", out _));
        // A shift of seven days that outlived the clearing would exceed the tolerance of one day.
        Assert.Equal(TestDay.Noon, Ostrand.GetTime(), TimeSpan.FromDays(1));

        game.Do(static () => GameEvents.AddMoney!(100));
        game.RunUntil(static () => GameEvents.CurrentPopup == ScreenType.TutorialScreen);
        game.RunFrames(60);
        game.Pull();
        game.RunUntil(static () => CurrentWhirlix.Instance.Phase == WhirlixPhase.Stopped);
    }
}
