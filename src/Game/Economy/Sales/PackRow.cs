/*
 * Add builds the whole row and hands its block, tag and button to the component, but sets no
 * price. A seller then sets Price, which tints the button's block and redraws the tag.
 */
using Engine.UI;
using Game.UI;

namespace Game.Economy;

/// <summary>A row on a light panel that sells something: its picture, how much one gets, and the price on a button.</summary>
public sealed class PackRow : UiComponent, IPriced
{
    public const float Height = 190;

    private Block block = null!;
    private PriceTag tag = null!;

    public QLButton Button { get; private set; } = null!;

    public Image Picture { get; private set; } = null!;

    [DisallowNull]
    public Price? Price
    {
        get;
        set
        {
            // The field starts as null, so the first price gets drawn; after that an equal one
            // costs no redraw.
            if (field == value)
                return;

            field = value;
            block.Tone = value.Tone;
            Button.Ask(value);
            tag.Show(value);
        }
    }

    public static PackRow Add(UiRect parent, string icon, string amount, float iconSize = 214)
    {
        var rect = parent.AddImage(icon, new BoxSprite(Theme.RowPlate, radius: 44)).Rect;
        rect.Size = new Vector2(820, Height);
        var picture = rect.AddIcon(icon, shadow: 5);
        // 95 is half of Height. At the default 214 the picture is taller than the row and sticks
        // out by 12 above and below.
        picture.Rect.Around(130, 95, iconSize, iconSize);
        var number = rect.AddText("Amount", amount, Theme.Plain(110) with { Color = Theme.Navy });
        (number.Alignment, number.SmallestSize) = (new Vector2(0, 0.5f), 50);
        number.Rect.At(264, 20, 220, 150);
        var block = Block.Add(rect, "Buy", Tone.Green, radius: 44, lip: 16);
        block.Rect.At(500, 29, 292, 136);
        return rect.Object.Add(new PackRow
        {
            block = block, tag = PriceTag.Add(block.Face, 66), Button = block.AddControl<QLButton>(), Picture = picture,
        });
    }
}
