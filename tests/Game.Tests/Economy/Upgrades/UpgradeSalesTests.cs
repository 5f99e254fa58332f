/*
 * Buys and gives launcher upgrades on a TestWallet and checks balance, saved values and reported
 * steps together. Each test gets a fresh player at upgrade level 1, and the handler added in the
 * constructor records what Upgraded reports. Purchases go through TryBuy or TryBuyForDiamonds,
 * which can refuse; Give is the free way.
 */
using Game.Core;
using Game.Economy;

namespace Game.Tests.Economy;

public sealed class UpgradeSalesTests : IDisposable
{
    private const ThreeButtonUpgradeType Launcher = ThreeButtonUpgradeType.LAUNCHER;

    private readonly TestWallet player = new();
    private readonly List<UpgradeStep> steps = [];

    public UpgradeSalesTests() => player.Sales.Upgraded += steps.Add;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Whoever_has_just_enough_coins_gets_the_next_level_until_there_is_none()
    {
        // The first upgrade takes 12 and leaves 14, one short of the next price. With 1000 more,
        // 1014 - 15 = 999 remain, and the last refusal is due to the top level, not to money.
        player.Wallet.Coins.Add(12 + 14);
        Assert.True(player.Sales.TryBuy(Launcher));
        Assert.Equal(("14", "2"), (player.Preferences.GetString("SoftCurrency33"), player.Preferences.GetString("SlingUpgradeLevel33")));

        // 12 coins times 1.25 are 15.
        Assert.False(player.Sales.TryBuy(Launcher));
        player.Wallet.Coins.Add(1000);
        Assert.True(player.Sales.TryBuy(Launcher));
        Assert.False(player.Sales.TryBuy(Launcher));

        Assert.Equal(999, player.Wallet.Coins.Balance);
        Assert.Equal([new(Launcher, 1, 2), new(Launcher, 2, 3)], steps);
    }

    [Fact]
    public void While_an_upgrade_is_shown_nothing_is_sold_but_presents_come()
    {
        player.Wallet.Coins.Add(12);
        GameEvents.UpgradePresentationBusyChanged!(true);
        Assert.False(player.Sales.TryBuy(Launcher));

        // Give ignores the busy flag that blocks buying, and takes no coins.
        player.Sales.Give(Launcher);
        Assert.Equal((12, 2), (player.Wallet.Coins.Balance, player.Sales.LevelOf(Launcher)));
    }

    [Fact]
    public void Whoever_fails_at_the_news_of_an_upgrade_changes_neither_it_nor_its_price()
    {
        player.Wallet.Coins.Add(12);
        // Both handlers throw, yet the sale returns true, the coins and the level are saved, and
        // Upgraded still reaches its own listeners.
        player.Sales.Changed += () => throw new InvalidOperationException("A card is broken.");
        player.Sales.Upgrading += _ => throw new InvalidOperationException("A scene is broken.");

        Assert.True(player.Sales.TryBuy(Launcher));

        Assert.Equal(("0", "2"), (player.Preferences.GetString("SoftCurrency33"), player.Preferences.GetString("SlingUpgradeLevel33")));
        Assert.Equal([new(Launcher, 1, 2)], steps);
    }

    /// <summary>
    /// Diamond prices are counted for each upgrade type: after one purchase the launcher costs 2
    /// while the spinner still costs 1. The two steps use up 1 + 2 = 3 diamonds, so the spinner is
    /// refused for lack of them. The launcher is refused later, with 100 at hand, because it is at
    /// its top level.
    /// </summary>
    [Fact]
    public void Diamonds_buy_the_same_step_and_each_is_dearer()
    {
        player.Wallet.Diamonds.Add(3);
        Assert.True(player.Sales.TryBuyForDiamonds(Launcher));
        Assert.Equal(("2", "2"), (player.Preferences.GetString("HardCurrency"), player.Preferences.GetString("SlingUpgradeLevel33")));
        Assert.Equal((2, 1), (player.Sales.DiamondPriceOf(Launcher), player.Sales.DiamondPriceOf(ThreeButtonUpgradeType.SPINNER)));

        Assert.True(player.Sales.TryBuyForDiamonds(Launcher));
        Assert.False(player.Sales.TryBuyForDiamonds(ThreeButtonUpgradeType.SPINNER));
        player.Wallet.Diamonds.Add(100);
        Assert.False(player.Sales.TryBuyForDiamonds(Launcher));

        Assert.Equal((100, 0), (player.Wallet.Diamonds.Balance, player.Wallet.Coins.Balance));
        Assert.Equal([new(Launcher, 1, 2, Diamonds: 1), new(Launcher, 2, 3, Diamonds: 2)], steps);
    }

    [Fact]
    public void The_fifth_level_is_saved_with_its_wrench_before_anybody_shows_it()
    {
        var wrenches = 0.0;
        // Reads the balance inside the event, so the final 1 shows that the wrench was in the
        // wallet before listeners were called.
        player.Sales.Upgraded += _ => wrenches = player.Wallet.Wrenches.Balance;
        // The player starts at level 1, so this is the level that the Give below leads to. The
        // check before it shows that levels 2 to 4 bring no wrench.
        for (var level = 2; level <= 5; level++)
        {
            Assert.Equal(0, wrenches);
            player.Sales.Give(Launcher);
        }

        Assert.Equal(1, wrenches);
    }

    /// <summary>
    /// The factor is 2 to the power of level / levelsPerWrench in whole numbers: 25 / 5 = 5 gives
    /// 32, and 9 / 10 = 0 gives 1. A spacing of zero gives 1 instead of dividing by zero.
    /// </summary>
    [Theory]
    [InlineData(9, 10, 1)]
    [InlineData(10, 10, 2)]
    [InlineData(11, 10, 2)]
    [InlineData(25, 5, 32)]
    [InlineData(10, 0, 1)]
    public void Every_wrench_doubles_the_factor(int level, int levelsPerWrench, int factor) =>
        Assert.Equal(factor, UpgradeFactors.At(level, levelsPerWrench));
}
