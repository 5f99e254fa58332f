/*
 * Buys goods for 50 diamonds and copies the saved preferences twice, in the middle of the purchase
 * and after it. Each copy is then put back as the save file and a new game is started on it, as if
 * the program had died at that moment. The player must have either the diamonds or the goods,
 * never both or neither.
 */
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using IAP;
using UI.Screens;

namespace Game.Tests.Shop;

public sealed class KilledPurchaseTests : IDisposable
{
    private readonly TestFolder data = new();

    private static CurrencyWallet Wallet => TestGame.Service<CurrencyWallet>();

    private string SavedFile => data.PathOf("preferences.json");

    public void Dispose() => data.Dispose();

    [Fact]
    public void A_game_that_is_killed_in_the_middle_of_a_purchase_has_the_diamonds_and_after_it_the_goods()
    {
        string during;
        string after;
        using (var game = new TestScreens(data))
        {
            game.Do(() => Wallet.Diamonds.Add(50));
            var store = game.World.Get<PreferenceStore>();
            store.Flush();
            during = "";
            // The wallet already holds the goods here, yet the copy must start without them: even
            // a forced flush may not save half a purchase.
            Wallet.UpgradeCurrency.Changed += () =>
            {
                // The goods are there, the price is not paid yet.
                store.Flush();
                during = File.ReadAllText(SavedFile);
            };
            TestGame.Service<IPurchaseContext>().CurrentReward = new IAPReward
            {
                ItemSprite = "bolt", Price = 50, Rewards = [new IAPRewardMap { RewardType = RewardType.UpgradeCurrency, Quantity = 30 }],
            };
            var popup = game.Open<PurchaseConfirmScreen>(ScreenType.PurchaseConfirm);
            game.Do(popup.Purchase.Click);
            store.Flush();
            after = File.ReadAllText(SavedFile);
        }

        // The restarts happen only here, after the first game is gone, since each one overwrites
        // the file that it used.
        Assert.Equal([(50, 0), (0, 30)], new[] { during, after }.Select(StartWith));
    }

    /// <returns>The diamonds and the goods of the player.</returns>
    private (double, double) StartWith(string saved)
    {
        File.WriteAllText(SavedFile, saved);
        using var game = new TestScreens(data);
        return (Wallet.Diamonds.Balance, Wallet.UpgradeCurrency.Balance);
    }
}
