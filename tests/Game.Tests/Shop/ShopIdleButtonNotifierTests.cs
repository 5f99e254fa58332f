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
        game.RunFrames(61);
        Assert.False(mark.IsActive);

        game.Do(() => DebugTimeShift.ShiftTime(TimeSpan.FromDays(1)));
        game.RunFrames(61);
        Assert.True(mark.IsActive);
    }
}
