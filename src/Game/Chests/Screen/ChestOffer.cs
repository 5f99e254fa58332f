/*
 * Builds the button that offers three times the coins for an advert, and wraps it in the view that
 * the reward flow plays.
 */
using Engine.UI;
using Game.UI;
using UI.Screens.Rewards;
using UI.Screens.Rewards.TripleItAb;

namespace SpinnerChest.Idle;

/// <summary>Triples the coins of a chest for an advert.</summary>
internal static class ChestOffer
{
    public static TripleItRewardView Add(UiRect screen, RewardRevealContinueActionView wayOn)
    {
        var rect = screen.NewChild("Triple it").Fill();
        var place = rect.NewChild<PopScaleVisibilityAnimator>("TripleButton");
        // Its middle is at 540 (200 + 680 / 2) and 1570 (1484 + 172 / 2). The timer below is given
        // the same point, so move both together.
        place.Rect.At(200, 1484, 680, 172);
        var button = FilmButton.Add(place.Rect, radius: 48, lip: 18, filmX: 104, filmSize: 124);
        var word = button.Face.AddText("Word", "", Theme.Text(78));
        word.SmallestSize = 36;
        word.Rect.Fill(left: 182, right: 44);
        word.Says("Chest/Triple", isUpperCase: true);
        var factor = place.Rect.AddImage("Factor", new BoxSprite(Color.FromHex("FFA928"), Color.FromHex("F57C00"), radius: 51, rim: 6)).Rect;
        // Centred near the corner: it reaches 34 past the right edge (663 + 51 - 680) and 38 above
        // the top. As a child of the button's place it moves and scales along.
        factor.Around(663, 13, 102, 102);
        factor.AddText("Text", "x3", Theme.Plain(54));
        return rect.Object.Add(new TripleItRewardView
        {
            AdPlace = "chest",
            WayOn = wayOn,
            Offers = [new TripleItFixedOffer(TripleItOfferKind.Classic, place, button, multiplier: 3, Advert.rwChestTripleIt, "classic")],
            Timer = AutoCoinX3ActiveTimerView.Add(rect, 540, 1570),
        });
    }
}
