/*
 * Tests the bot that buys upgrades by itself, and what test mode changes. The first test switches
 * the bot on, off and on again, hands it coins in between and compares its purchases, its time and
 * the launcher's level through Reached. The second switches test mode on through the settings and
 * reads the logged prices.
 */
using Game.Core;
using Game.Debug.Tools;
using Game.Economy;
using Tickwell;
using Tutorial.Managers;
using UI.Screens.IdleScreen;

namespace Game.Tests.Debug.Tools;

public sealed class TestManagerTests
{
    [Fact]
    public void The_bot_buys_each_kind_once_when_there_are_coins_and_measures_only_its_own_time()
    {
        using var game = new TestScreens();
        var (bot, sales) = (TestGame.Service<TestManager>(), TestGame.Service<UpgradeSales>());
        game.Open<IdleScreenController>(ScreenType.Idle);
        var launcher = sales.PriceOf(ThreeButtonUpgradeType.LAUNCHER);
        game.Do(bot.ActivateAutoBotWithReset);
        game.RunFrames(30);
        // Without coins nothing is bought, but time counts: 30 frames are half a second.
        Assert.Equal((0, 0.5, 1), Reached());

        game.Do(() => GameEvents.AddMoney!(launcher));
        game.RunFrames(30);
        // Exactly the launcher's price pays for one purchase, which lifts its level from 1 to 2.
        Assert.Equal((1, 1, 2), Reached());

        game.Do(bot.DeactivateAutoBot);
        game.Do(() => GameEvents.AddMoney!(1000));
        game.RunFrames(600);
        // While the bot is off, neither 1000 coins nor 600 frames change its count or its time.
        Assert.Equal((1, 1, 2), Reached());

        game.Do(bot.ActivateAutoBotWithoutReset);
        game.RunFrames(600);
        // Without a reset the count goes on from 1. Spinner and income make it 3, and the
        // launcher, bought before, stays at 2.
        Assert.Equal((3, 1, 2), Reached());
        Assert.Equal((2, 2), (sales.LevelOf(ThreeButtonUpgradeType.SPINNER), sales.LevelOf(ThreeButtonUpgradeType.INCOME)));

        (int Purchases, double Seconds, int Launcher) Reached() =>
            (bot.CurrentUpgradeId, Math.Round(bot.Elapsed.TotalSeconds, 1), sales.LevelOf(ThreeButtonUpgradeType.LAUNCHER));
    }

    [Fact]
    public void In_test_mode_each_new_price_is_logged_and_only_tutorials_stay_away()
    {
        using var game = new TestScreens();
        using var log = new LogLines("Sling =>");
        // Nothing is called on TestManager; fetching it ensures that it exists before the settings
        // are read anew.
        var (sales, _) = (TestGame.Service<UpgradeSales>(), TestGame.Service<TestManager>());
        game.ReadAnew("GameSettings/GameSettings", """{ "testMode": true }""");
        game.Open<IdleScreenController>(ScreenType.Idle);
        var first = sales.PriceOf(ThreeButtonUpgradeType.LAUNCHER);
        game.Do(() => GameEvents.AddMoney!(first));
        game.Do(() => sales.TryBuy(ThreeButtonUpgradeType.LAUNCHER));

        // Two lines are due: the price when the screen opens and the next one after the purchase.
        Assert.Equal([$"{first}", $"{sales.PriceOf(ThreeButtonUpgradeType.LAUNCHER)}"], log.All.Select(static line => line.Split(" => ")[1]));
        Assert.True(Stopwatch.TryGet("IdleChestReward", out _));
        Assert.False(TestGame.Service<TutorialManager>().IsAhead(TutorialType.FirstUpgrade));
    }
}
