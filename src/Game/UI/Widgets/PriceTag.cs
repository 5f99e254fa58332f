using Engine.UI;

namespace Game.UI;

/// <summary>Shows a <see cref="Price"/> in the middle of a button or a plate.</summary>
public sealed class PriceTag : UiComponent
{
    /// <summary>How much wider than its room a text may be, since it gets smaller then. One that is longer does without its clock.</summary>
    private const float MostTooWide = 1.3f;

    private IconNumber amount = null!;
    private Image loading = null!;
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
        return place.Object.Add(new PriceTag { amount = amount, loading = loading, size = size, diamondShare = diamondShare });
    }

    public void Show(Price price)
    {
        var isComing = price == Price.NoAdvertYet;
        loading.Object.IsActiveSelf = isComing;
        amount.Object.IsActiveSelf = !isComing;
        if (isComing)
            return;

        var iconSize = size * price.Icon switch { "film" => 1.6f, "clock" => 1.05f, _ => diamondShare };
        var hasIcon = price.Icon.Length > 0 && !(price.Icon == "clock" && amount.Number.WidthOf(price.Text) > (Rect.Size.X - iconSize) * MostTooWide);
        amount.Icon.Object.IsActiveSelf = hasIcon;
        if (hasIcon)
            amount.ShowIcon(price.Icon, iconSize);

        amount.Number.Color = price is { Icon: "diamond", CanPay: false } ? Theme.CannotPay : Color.White;
        amount.Show(price.Text);
    }
}
