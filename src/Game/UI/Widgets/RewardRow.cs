/*
 * Builds a reward line in one call to Add: a plate of fixed size with icon, name and amount, which
 * callers can change afterwards.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>A row on a light panel: icon, what it is for, and the amount at the right.</summary>
public sealed class RewardRow : UiComponent
{
    public const float Height = 86;

    public Image Icon { get; private set; } = null!;

    public Label Name { get; private set; } = null!;

    public Label Amount { get; private set; } = null!;

    public static RewardRow Add(UiRect parent, string icon, string name, string amount)
    {
        var rect = parent.AddImage(name, new BoxSprite(Theme.RowPlate, radius: 30)).Rect;
        rect.Size = new Vector2(792, Height);
        var row = rect.Object.Add(new RewardRow());
        row.Icon = rect.AddIcon(icon, shadow: 0);
        // Higher than the row, 98 against 86: centred 2 above the middle, it stands out 8 at the
        // top and 4 at the bottom.
        row.Icon.Rect.Hang(new Vector2(0, 0.5f), 58, 2, 98, 98);
        row.Name = rect.AddText("Name", name, Theme.Row());
        (row.Name.Alignment, row.Name.SmallestSize) = (new Vector2(0, 0.5f), 30);
        row.Name.Rect.Fill(left: 128, right: 220);
        row.Amount = rect.AddText("Amount", amount, Theme.Plain(52) with { Color = Theme.Navy });
        row.Amount.Alignment = new Vector2(1, 0.5f);
        // Starts at 500 though the name's box runs to 792 - 220 = 572; opposite alignments keep
        // short texts apart in the shared 72.
        row.Amount.Rect.Fill(left: 500, right: 32);
        return row;
    }
}
