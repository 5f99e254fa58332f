/*
 * Tests what the end of a run pays. The first test builds the coordinator by hand to see which
 * base and granted amounts come out; the others start a whole game and credit a run with fixed
 * amounts, to see how a win is saved and on which level its coins stay.
 */
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using Game.Levels;
using Game.RunEnd;
using Game.Tests.Economy;
using GameData;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.RunEnd;

public sealed class RunEndRewardsTests
{
    [Fact]
    public void A_run_is_worth_its_distance_times_the_income_and_its_time_in_the_air()
    {
        var levels = new LevelSettingsSO { IncomeSettings = [new IncomeSettings(1, 10, 1, 2)] };
        var stats = new WhirlixStatsProvider(
            levels, new SpinnerFunnelService(levels, new IntParameter(1)), new UpgradeLevels(_ => new IntParameter(1)));
        var settings = new GameSetttingsSO { SpinnerStopSoftCurrencyPerPathMeter = 0.5f };
        var air = new RunStatChannels(settings);
        air.Step(isAirborne: true, 1);
        air.Step(isAirborne: true, 2);
        using var player = new TestWallet();
        // The active boost makes the granted amounts three times the base: 3 × 253 = 759 and 3 × 3
        // = 9.
        var coins = new SoftCurrencyGrantService(new TestBoost { IsActive = true }, player.Wallet);
        var rewards = new RunEndRewardCoordinator(settings, new LevelSettingsProvider(levels, stats), coins, air);

        var result = rewards.OnRunEnded(new RunResult { Distance = 250 });

        // In whole coins, or three times what the player sees would be something else.
        Assert.Equal((253, 3), (result.RunRewardBase, result.AirBonusBase));
        Assert.Equal((759, 9), (result.RunRewardGranted, result.AirBonusGranted));
    }

    [Fact]
    public void A_game_that_is_killed_has_all_of_a_win_or_nothing()
    {
        using var game = new TestScreens();
        // Stays null if the event never comes, and Assert.False fails on null too.
        bool? isSavedInPart = null;
        // A flush from another thread must still be waiting after 100 milliseconds, so nothing is
        // written while the win is only partly credited.
        GameEvents.LevelCompleted += () => isSavedInPart = Task.Run(game.World.Get<PreferenceStore>().Flush).Wait(100);

        game.Do(() => TestGame.Service<IRunEndRewardCoordinator>().CreditRewards(new RunResult { HasWon = true, RunRewardGranted = 40 }));

        Assert.False(isSavedInPart);
        Assert.Equal(2, TestGame.Service<ISpinnerFunnelService>().GetCurrentFunnelLevel());
    }

    [Fact]
    public void The_coins_of_a_win_stay_on_its_level_and_the_diamonds_come_along()
    {
        using var game = new TestScreens();

        game.Do(() => TestGame.Service<IRunEndRewardCoordinator>().CreditRewards(
            new RunResult { HasWon = true, RunRewardGranted = 40, WinBonusHardCurrency = 3 }));

        // The win has moved the game to a new level that starts without coins, so the 40 are found
        // in the save alone.
        Assert.Equal((0, 3), (GameEvents.GetMoney!(), GameEvents.GetGold!()));
        Assert.Equal(40, SaveStore.Load<double>("SoftCurrency11"));
    }
}
