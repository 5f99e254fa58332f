using Game.Core;
using Game.Economy;

namespace Game.Tests.Economy;

[Collection("Static game state")]
public sealed class UpgradeSalesTests : IDisposable
{
    private const ThreeButtonUpgradeType Launcher = ThreeButtonUpgradeType.LAUNCHER;

    private readonly TestWallet player = new();
    private readonly List<UpgradeStep> steps = [];

    public UpgradeSalesTests() => player.Sales.Upgraded += steps.Add;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Who_has_just_enough_coins_gets_the_next_level_until_there_is_none()
    {
        player.Wallet.Money.Add(12 + 14);
        Assert.True(player.Sales.TryBuy(Launcher));
        Assert.Equal(("14", "2"), (player.Preferences.GetString("SoftCurrency33"), player.Preferences.GetString("SlingUpgradeLevel33")));

        // 12 coins times 1.25 are 15.
        Assert.False(player.Sales.TryBuy(Launcher));
        player.Wallet.Money.Add(1000);
        Assert.True(player.Sales.TryBuy(Launcher));
        Assert.False(player.Sales.TryBuy(Launcher));

        Assert.Equal(999, player.Wallet.Money.Balance);
        Assert.Equal([new(Launcher, 1, 2), new(Launcher, 2, 3)], steps);
    }

    [Fact]
    public void Nothing_is_sold_or_given_while_an_upgrade_is_shown()
    {
        player.Wallet.Money.Add(12);
        GameEvents.UpgradePresentationBusyChanged!(true);
        Assert.False(player.Sales.TryBuy(Launcher) || player.Sales.TryGive(Launcher));

        GameEvents.UpgradePresentationBusyChanged!(false);
        Assert.True(player.Sales.TryGive(Launcher));
        Assert.Equal((12, 2), (player.Wallet.Money.Balance, player.Sales.LevelOf(Launcher)));
    }
}
