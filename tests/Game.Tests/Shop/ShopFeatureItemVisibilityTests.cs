/*
 * Checks on a shop that TestScreens opens from replaced settings that an item tied to a locked
 * feature gets no card, and that the remaining cards are laid out as if it were not listed. Cards
 * reopens the shop and reads each card's price, centre and width.
 */
using Game.Core;
using IAP.Shop;
using Scriptables;
using UI.Screens;

namespace Game.Tests.Shop;

public sealed class ShopFeatureItemVisibilityTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_item_is_for_sale_once_its_feature_is_unlocked_and_leaves_no_gap_before()
    {
        game.ReadAnew("Shop", """
            { "sections": [
              { "items": [
                { "feature": "energySystem", "reward": { "price": 1, "rewards": [{ "rewardType": "gold", "quantity": 1 }] } },
                { "reward": { "price": 2, "rewards": [{ "rewardType": "gold", "quantity": 2 }] } }] },
              { "items": [{ "feature": "energySystem", "reward": { "price": 3, "rewards": [{ "rewardType": "gold", "quantity": 3 }] } }] }] }
            """);
        // The second section holds nothing but a locked item, so one card is left, centred at 500
        // over the full width of 1000.
        Assert.Equal([(2, 500, 1000)], Cards());

        TestGame.Service<FeatureDataSO>().UnlockFeature(FeatureType.EnergySystem);
        game.Open<UIScreen>(ScreenType.Idle);
        // Two cards of 487 leave a gap of 26 in 1000, with centres at 487 / 2 = 243.5 and 1000 -
        // 243.5 = 756.5.
        Assert.Equal([(1, 243.5f, 487), (2, 756.5f, 487), (3, 500, 1000)], Cards());

        IEnumerable<(double, float, float)> Cards()
        {
            game.Open<ShopScreen>(ScreenType.Shop);
            return game.World.FindAll<ShopCard>().Select(static card => (card.Reward.Price, card.Rect.AnchoredPosition.X, card.Rect.Size.X));
        }
    }
}
