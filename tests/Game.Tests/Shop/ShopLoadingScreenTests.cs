/*
 * Opens the loading popup over the idle screen and checks that it outlasts 200 frames and goes
 * only when the transaction reports its end, here a failed one.
 */
using Game.Core;
using UI.Screens;
using UI.Screens.IdleScreen;

namespace Game.Tests.Shop;

public sealed class ShopLoadingScreenTests
{
    [Fact]
    public void A_purchase_covers_the_screen_until_it_is_over_however_it_went()
    {
        using var game = new TestScreens();
        game.Open<IdleScreenController>(ScreenType.Idle);
        var closed = 0;
        GameEvents.ShopLoadingClosed += () => closed++;

        game.Do(() => GameEvents.OpenScreen!(ScreenType.ShopLoading));
        game.RunFrames(200);
        Assert.Equal(ScreenType.ShopLoading, GameEvents.CurrentPopup);

        game.Do(() => GameEvents.ShopTransactionFinished!(false));

        // The count of 1 also rules out that closing is announced twice.
        Assert.Equal((1, true), (closed, GameEvents.IsIdleScreenFree));
        Assert.Null(game.World.FindFirst<ShopLoadingScreen>());
    }
}
