/*
 * Sells booster levels for diamonds, once through the card on the idle screen and once through
 * BoosterSales directly. Both tests run a whole game and feed it through GameEvents, so the card,
 * the sale and the saved values are checked together.
 */
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using Managers.Installer;
using QuarletSDK.ParameterSystem;
using UI.Screens;

namespace Game.Tests.Economy;

public sealed class BoosterSalesTests : IDisposable
{
    private readonly TestScreens game = new();

    private static BoosterSales Sales => TestGame.Service<BoosterSales>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_first_diamond_unlocks_the_booster_and_each_further_level_is_dearer()
    {
        var card = game.Open<SpinnerBoosterUpgradeButton>(ScreenType.Idle).Card;
        Assert.Equal(("UNLOCK", false, false), (card.Caption.Text, card.Button.IsUsable, card.IsCalling));

        game.Do(() => GameEvents.AddGold!(4));
        Assert.Equal((true, true), (card.Button.IsUsable, card.IsCalling));

        // Four diamonds pay for prices 1 and 2. The third click would cost 3 with 1 left, so it
        // changes nothing.
        game.Do(card.Button.Click);
        game.Do(card.Button.Click);
        game.Do(card.Button.Click);
        Assert.Equal((2, 1, 3), (Sales.Level, GameEvents.GetGold!(), Sales.Price));
        Assert.Equal(("UPGRADE", false, false), (card.Caption.Text, card.Button.IsUsable, card.IsCalling));

        // The reset takes the price back to 1 but keeps the level, and the one remaining diamond
        // is enough again.
        game.Do(TestGame.Service<BoosterUpgradeCounter>().Reset);
        Assert.Equal((1, true), (Sales.Price, card.Button.IsUsable));
        var saved = game.World.Get<PreferenceStore>();
        Assert.Equal(("2", "1"), (saved.GetString("BoosterUpgradeLevel11"), saved.GetString("HardCurrency")));
    }

    [Fact]
    public void Nothing_is_sold_while_an_upgrade_is_shown_nor_beyond_the_last_level()
    {
        game.Do(() => GameEvents.AddGold!(100));
        game.Do(() => GameEvents.UpgradePresentationBusyChanged!(true));
        Assert.False(Sales.TryBuy());

        game.Do(() => GameEvents.UpgradePresentationBusyChanged!(false));
        // Sets the level without a purchase, so the price is still 1: the step to 10 leaves 99,
        // and the next is refused despite the diamonds.
        game.Do(() => ManagerInstaller.MainContainer!.Parameter<int>("BoosterUpgradeLevel").Value = 9);
        Assert.True(Sales.TryBuy());
        Assert.False(Sales.TryBuy());
        Assert.Equal((10, 99), (Sales.Level, GameEvents.GetGold!()));
    }
}
