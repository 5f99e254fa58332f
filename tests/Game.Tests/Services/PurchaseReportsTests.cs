/*
 * Plays a game in which four things are bought for diamonds and compares the "transComp" events it
 * tracks with a full list. The wallet gets just the sum of the four prices, and the purchases run
 * in the order of the list, so a missing, repeated or swapped report fails the test.
 */
using BrenvicV3;
using Engine.Content;
using Game.Core;
using Game.Economy;
using IAP.Shop;
using SpinnerEnergySystem;
using SpinnerEnergySystem.Configs;

namespace Game.Tests.Services;

public sealed class PurchaseReportsTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whatever_players_pay_for_in_diamonds_is_reported_once()
    {
        List<string> reports = [];
        BrenvicAPI.OnEventTrack += (name, values) =>
        {
            // Values are joined in the order in which the event holds them, so a changed order of
            // its parameters fails as well.
            if (name == "transComp")
                reports.Add(string.Join(' ', values.Values));
        };
        game.RunFrames(70);
        var pack = game.World.Settings<ShopSO>().ItemsThatGive(RewardType.Energy).First(item => !item.IsDaily).Reward;
        var refillPrice = TestGame.Service<SpinnerEnergySystemConfig>().RefillPrice;
        game.Do(() =>
        {
            // Each of the two upgrades costs 1 diamond, hence the 2.
            TestGame.Service<CurrencyWallet>().Diamonds.Add(2 + pack.Price + refillPrice);
            TestGame.Service<SpinnerEnergyManager>().ResetToZero();
        });

        game.Do(() => TestGame.Service<UpgradeSales>().TryBuyForDiamonds(ThreeButtonUpgradeType.SPINNER));
        game.Do(() => TestGame.Service<BoosterSales>().TryBuy());
        game.Do(() => TestGame.Service<RewardSales>().TryBuy(pack, "energyPopup"));
        var refill = game.Open<EnergyOfferController>(ScreenType.OutOfEnergyScreen).Buttons.Refill;
        game.Do(refill.Click);
        // A second click on the same button must add no second report.
        game.Do(refill.Click);

        Assert.Equal(
            [
                "threeButtonDiamondSpinner idleUpgrade 1 gold", "boosterUpgradeDiamond idleUpgrade 1 gold",
                $"{pack.AnalyticParameterName} energyPopup {pack.Price} gold", $"outOfRefill outOfRefillPopup {refillPrice} gold",
            ],
            reports);
    }
}
