using Game.Core;

namespace Game.Tests.Economy;

[Collection("Static game state")]
public sealed class CurrencyWalletTests : IDisposable
{
    private readonly TestWallet player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Coins_are_kept_to_the_fraction_and_saved_with_their_level()
    {
        GameEvents.AddMoney!(40.25);
        GameEvents.SpendMoney!(100);
        Assert.Equal(-59.75, GameEvents.GetMoney!());
        Assert.Equal("-59.75", player.Preferences.GetString("SoftCurrency33"));
        Assert.False(player.Preferences.Has("HardCurrency"));
    }

    [Fact]
    public void A_million_diamonds_can_only_be_forged_and_no_counter_goes_on_showing_them()
    {
        var shown = 0.0;
        player.Wallet.Gold.Changed += () => shown = player.Wallet.Gold.Balance;
        GameEvents.AddGold!(999_999);
        Assert.Equal((999_999, "999999"), (shown, player.Preferences.GetString("HardCurrency")));

        GameEvents.AddGold!(1);
        Assert.Equal((0, "0"), (shown, player.Preferences.GetString("HardCurrency")));
    }

    [Fact]
    public void Wrenches_are_never_added_in_the_negative()
    {
        GameEvents.AddWrenches!(3);
        GameEvents.AddWrenches!(-5);
        GameEvents.SpendWrenches!(1);
        Assert.Equal(2, GameEvents.GetWrenches!());
    }
}
