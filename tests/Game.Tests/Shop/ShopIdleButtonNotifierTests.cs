/*
 * Checks when the notifier on the idle screen shows its mark. One test follows the shipped shop
 * through a day, by using up the gift and shifting the clock; the other replaces the shop with a
 * single item and reads the mark as soon as the idle screen is open.
 */
using Game.Core;
using Game.Services;
using IAP.Shop;

namespace Game.Tests.Shop;

public sealed class ShopIdleButtonNotifierTests : IDisposable
{
    private readonly TestScreens game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_way_to_the_shop_is_marked_until_the_gift_of_the_day_is_taken()
    {
        var mark = game.Open<ShopIdleButtonNotifier>(ScreenType.Idle).Mark;
        Assert.True(mark.IsActive);

        game.Do(() => TestGame.Service<ShopDailyStore>().CountFree(ShopDailyItemType.Diamond));
        // The mark is not expected to follow at once; the notifier has 61 frames to notice.
        game.RunFrames(61);
        Assert.False(mark.IsActive);

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        game.RunFrames(61);
        Assert.True(mark.IsActive);
    }

    /// <summary>
    /// The marked item is a free daily one; the others differ by a locked feature, a boost as
    /// reward, energy as the daily kind, or a price.
    /// </summary>
    [Theory]
    [InlineData("""{ "daily": "gold", "reward": { "rewards": [{ "rewardType": "gold", "quantity": 1 }] } }""", true)]
    [InlineData("""{ "daily": "gold", "reward": { "rewards": [{ "rewardType": "gold", "quantity": 1 }] }, "feature": "energySystem" }""", false)]
    [InlineData("""{ "daily": "gold", "reward": { "rewards": [{ "rewardType": "x2Timer", "boostType": "clubBoost", "quantity": 1 }] } }""", false)]
    [InlineData("""{ "daily": "energy", "reward": { "rewards": [{ "rewardType": "energy", "quantity": 1 }] } }""", false)]
    [InlineData("""{ "reward": { "price": 1, "rewards": [{ "rewardType": "gold", "quantity": 1 }] } }""", false)]
    public void The_mark_stands_for_what_can_be_had_for_nothing(string item, bool isMarked)
    {
        game.ReadAnew("Shop", $$"""{ "sections": [{ "items": [{{item}}] }] }""");

        Assert.Equal(isMarked, game.Open<ShopIdleButtonNotifier>(ScreenType.Idle).Mark.IsActive);
    }
}
