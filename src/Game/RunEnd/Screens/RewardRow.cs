/*
 * Builds one row of the rewards panel: a plate of fixed size with an icon and a name on the left,
 * an amount and a coin on the right. Add leaves the amount empty and hands the parts out, so that
 * the caller fills in the texts and can use the coin as a place on screen. AddInfo is an extra
 * step for a row that should also explain itself.
 */
using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards;

/// <summary>A row on a light panel: what the coins are for, how many, and the coin where they fly from.</summary>
public sealed class RewardRow : UiComponent
{
    public const float Height = 112;

    public Label Name { get; private set; } = null!;

    public Label Amount { get; private set; } = null!;

    public Image Coin { get; private set; } = null!;

    public static RewardRow Add(UiRect parent, string icon, string name = "")
    {
        var rect = parent.AddImage("Reward", new BoxSprite(Theme.RowPlate, radius: 36)).Rect;
        rect.Size = new Vector2(836, Height);
        var row = rect.Object.Add(new RewardRow());
        rect.AddIcon(icon, shadow: 0).Rect.Hang(new Vector2(0, 0.5f), 68, 2, 104, 104);
        row.Name = rect.AddText("Name", name, Theme.Row(52));
        (row.Name.Alignment, row.Name.SmallestSize) = (new Vector2(0, 0.5f), 30);
        // Of the 836 across, the name gets 142 to 436 and the amount 440 to 714, so changing one
        // inset means changing the other.
        row.Name.Rect.Fill(left: 142, right: 400);
        row.Amount = rect.AddText("Amount", "", Theme.Plain(66) with { Color = Theme.Navy });
        (row.Amount.Alignment, row.Amount.SmallestSize) = (new Vector2(1, 0.5f), 40);
        row.Amount.Rect.Fill(left: 440, right: 122);
        row.Coin = rect.AddIcon("coin", shadow: 0);
        row.Coin.Rect.Hang(new Vector2(1, 0.5f), -64, 0, 96, 96);
        return row;
    }

    /// <summary>Makes a button of it, with a small "i".</summary>
    public QLButton AddInfo()
    {
        Object.Require<Image>().IsHitTarget = true;
        var mark = Rect.AddImage("Info", new BoxSprite(Tone.Blue.Top, Tone.Blue.Bottom, radius: 24, rim: 4)).Rect;
        mark.Hang(new Vector2(0, 1), 112, -28, 44, 44);
        mark.AddIcon("info", shadow: 0).Rect.Hang(new Vector2(0.5f), 0, 0, 36, 36);
        return Object.Add<QLButton>();
    }
}
