/*
 * Builds the offers that multiply a run's coins, and the timer that shares their place. Add puts
 * two fixed buttons and the multiplier bar under one parent and hands them to a
 * TripleItRewardView, together with the action that leads on. Each offer has its own animated
 * place, so it can come and go without the others.
 */
using Engine.UI;
using Game.UI;
using UI.Screens.Rewards.TripleItAb;

namespace UI.Screens.Rewards;

/// <summary>How the coins of a run can be multiplied. All forms of the offer stand in the same place, between the coins and the way on.</summary>
internal static class StoppedOffers
{
    private static readonly Color BrownShadow = Color.FromHex("8A3D00");

    public static TripleItRewardView Add(UiRect screen, RewardRevealContinueActionView wayOn)
    {
        var rect = screen.NewChild("Triple it").Fill();
        return rect.Object.Add(new TripleItRewardView
        {
            AdPlace = "stop",
            WayOn = wayOn,
            Offers =
            [
                AddFixed(rect, TripleItOfferKind.Classic, multiplier: 3, Advert.rwStopTripleIt, "classic"),
                AddBar(rect),
                AddFixed(rect, TripleItOfferKind.X6, multiplier: 6, Advert.rwStopTripleItX6, "x6"),
            ],
            Timer = AutoCoinX3ActiveTimerView.Add(rect, 540, 1424),
        });
    }

    private static TripleItFixedOffer AddFixed(UiRect parent, TripleItOfferKind kind, float multiplier, Advert advert, string analyticsType)
    {
        var place = parent.NewChild<PopScaleVisibilityAnimator>(kind.ToString());
        place.Rect.At(120, 1288, 840, 252);
        var button = FilmButton.Add(place.Rect, radius: 72, lip: 26, filmX: 146, filmSize: 184);
        // The text on the button and the offer below take the same multiplier, so the player gets
        // what the button promises.
        button.Face.AddText("Factor", GameUtility.FormatMultiplier(multiplier), Theme.Text(204)).Rect.Around(408, 106, 340, 230);
        var coins = button.Face.AddImage("Coins", Parts.Picture("coin-pile", shadow: 14) with { ShadowColor = BrownShadow });
        coins.KeepsAspect = true;
        coins.Rect.Around(676, 88, 290, 290);
        return new TripleItFixedOffer(kind, place, button, multiplier, advert, analyticsType);
    }

    private static TripleItMultiplierBarOffer AddBar(UiRect parent)
    {
        var place = parent.NewChild<PopScaleVisibilityAnimator>(nameof(TripleItOfferKind.MultiplierBar));
        // Taller than the fixed offers, as the bar stands above its button. It ends at 1278 + 300
        // = 1578, short of the continue button, which StoppedResult puts at 1612.
        place.Rect.At(110, 1278, TripleItMultiplierBarView.Width, 300);
        var bar = TripleItMultiplierBarView.Add(place.Rect);
        bar.Rect.At(0, 0, TripleItMultiplierBarView.Width, TripleItMultiplierBarView.Height);
        // Fills the place down to its lower edge, 128 + 172 = 300, and is centred on the screen:
        // 110 + 40 + 390 = 540.
        var buttonPlace = place.Rect.NewChild("Button").At(40, 128, 780, 172);
        var button = FilmButton.Add(buttonPlace, radius: 58, lip: 20, filmX: 164, filmSize: 138);
        var total = IconNumber.Add(button.Face.NewChild("Total").Fill(left: 240, right: 40), "coin", 122, Theme.Text(112), shadow: 0);
        return new TripleItMultiplierBarOffer(place, bar, button, total);
    }
}
