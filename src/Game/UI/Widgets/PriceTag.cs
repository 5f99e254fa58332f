/*
 * Draws a price in one of three forms: a turning sign while an advert is still to come, icon and
 * text side by side, or the text below the icon. Add builds the parts for all three in the same
 * place, and Show switches on those that the price needs. It can be called again with another
 * price, since it sets every part's visibility anew.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>Shows a <see cref="Price"/> on a button or a plate.</summary>
public sealed class PriceTag : UiComponent
{
    private IconNumber amount = null!;
    private Image upperIcon = null!;
    private Label lowerText = null!;
    private Image loading = null!;
    /// <summary>
    /// Kept because ShowInRow works out the icon's size anew for each price: letters of 50 with a
    /// share of 1.42 give 71.
    /// </summary>
    private float size;
    private float diamondShare;

    /// <param name="size">Of the letters.</param>
    /// <param name="diamondShare">Of an icon beside letters of size 1.</param>
    public static PriceTag Add(UiRect ground, float size, float diamondShare = 1.42f)
    {
        var place = ground.NewChild("Price").Fill(size * 0.18f, 0, size * 0.18f);
        var loading = place.AddIcon("loading", shadow: 0);
        loading.Rect.Hang(new Vector2(0.5f), 0, 0, size * 1.4f, size * 1.4f);
        loading.Object.Add<Turning>();
        var amount = IconNumber.Add(place, "diamond", size * diamondShare, Theme.Text(size), gap: size * 0.12f, shadow: 0);
        var upperIcon = place.AddIcon("film", shadow: 0);
        var lowerText = place.AddText("Words", "", Theme.Text(size * 0.62f));
        lowerText.SmallestSize = 22;
        return place.Object.Add(new PriceTag
        {
            amount = amount, upperIcon = upperIcon, lowerText = lowerText, loading = loading, size = size, diamondShare = diamondShare,
        });
    }

    public void Show(Price price)
    {
        // Records compare by value, so a price with the same content counts as well, not just this
        // instance.
        var isComing = price == Price.NoAdvertYet;
        loading.Object.IsActiveSelf = isComing;
        amount.Object.IsActiveSelf = !isComing && !price.IsTextBelow;
        upperIcon.Object.IsActiveSelf = lowerText.Object.IsActiveSelf = price.IsTextBelow;
        if (price.IsTextBelow)
            ShowBelowEachOther(price);
        else if (!isComing)
            ShowInRow(price);
    }

    private void ShowBelowEachOther(Price price)
    {
        // Read at the time of the call, so the place must have its size by then; a later change of
        // size needs another Show.
        var height = Rect.Size.Y;
        upperIcon.Sprite = Parts.Picture(price.Icon, shadow: 0);
        // At a height of 100 the middle lies 33 below the top and the icon is 76 high, so it
        // reaches from 5 above the place to 71 below its top. The text starts at 56 and overlaps
        // its foot.
        upperIcon.Rect.Hang(new Vector2(0.5f, 1), 0, height * -0.33f, height * 0.76f, height * 0.76f);
        lowerText.Text = price.Text;
        lowerText.Rect.Fill(top: height * 0.56f, bottom: height * 0.05f);
    }

    private void ShowInRow(Price price)
    {
        // Must be set before the number is shown, which leaves room for the icon only if it is
        // switched on.
        amount.Icon.Object.IsActiveSelf = price.Icon.Length > 0;
        if (price.Icon.Length > 0)
            amount.ShowIcon(price.Icon, size * diamondShare);

        // Only a price in diamonds changes colour when it can't be paid; one in coins stays white.
        amount.Number.Color = price is { Icon: "diamond", CanPay: false } ? Theme.CannotPay : Color.White;
        // Comes last, because it places icon and number by the icon size set above.
        amount.Show(price.Text);
    }
}
