/*
 * Compares, for each level below the highest, how many upgrades a pack of coins buys with how many
 * its price in diamonds would buy directly. Prices and the pack come from the services of a
 * running game. CountBought makes both counts, each with its own rule for the price of the nth
 * upgrade.
 */
using Game.Core;
using Game.Economy;
using IAP.Shop;
using Scriptables;

namespace Game.Tests.Shop;

public sealed class CoinPackTests : IDisposable
{
    private readonly TestScreens game = new();
    private readonly ThreeButtonUpgradeType[] upgrades = Enum.GetValues<ThreeButtonUpgradeType>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_pack_of_coins_buys_more_upgrades_than_its_diamonds_would_or_all_that_are_left()
    {
        var prices = TestGame.Service<ILevelSettingsProvider>();
        var most = TestGame.Service<UpgradeSales>().MaxLevel;
        var diamonds = TestGame.Service<ShopSO>().ItemsThatGive(RewardType.Money).Single().Reward.Price;
        // Levels are bought in turns, so the three stand about equal.
        for (var level = 1; level < most; level++)
        {
            var coins = TestGame.Service<GameSetttingsSO>().ShopMoneyMultiplier * upgrades.Max(type => prices.UpgradeCost(type, level));
            var left = (most - level) * upgrades.Length;
            // With three types at level 4, purchases 0 to 2 cost what level 4 does, and number 3
            // is the first type at level 5.
            var withCoins = CountBought(coins, left, nth => prices.UpgradeCost(upgrades[nth % upgrades.Length], level + (nth / upgrades.Length)));
            var withDiamonds = CountBought(diamonds, left, nth => 1 + (nth / upgrades.Length));

            Assert.True(withCoins == left || withCoins > withDiamonds, $"At level {level} it buys {withCoins}, its diamonds {withDiamonds}.");
        }
    }

    private static int CountBought(double budget, int left, Func<int, double> priceOf)
    {
        var bought = 0;
        // Checking left first keeps priceOf from being asked beyond the highest level. A budget of
        // 5 with prices 1, 1, 1, 2 ends at 0 and gives 4.
        while (bought < left && (budget -= priceOf(bought)) >= 0)
            bought++;

        return bought;
    }
}
