using Engine.UI;

namespace Game.UI;

/// <summary>An amount on a dark pill, its icon hanging over the left end, and perhaps a button to get more.</summary>
public sealed class CurrencyPill : UiComponent
{
    public const float Height = 76;

    /// <summary>Where flying icons arrive.</summary>
    public Image Icon { get; private set; } = null!;

    public Label Amount { get; private set; } = null!;

    public Button? More { get; private set; }

    /// <summary>Shows or hides the button, if there is one.</summary>
    public bool HasMore
    {
        set
        {
            More?.Object.IsActiveSelf = value;
            FitAmount();
        }
    }

    public static CurrencyPill Add(UiRect parent, string icon, string amount, bool hasMore = false)
    {
        var pill = Add(parent, icon, iconX: 34, iconSize: 104, amount, textSize: 46, smallestSize: 30);
        if (hasMore)
            pill.More = AddMoreButton(pill.Rect);

        pill.FitAmount();
        return pill;
    }

    /// <summary>For what one has little of, or seldom looks at.</summary>
    public static CurrencyPill AddSmall(UiRect parent, string icon, string amount)
    {
        var pill = Add(parent, icon, iconX: 24, iconSize: 68, amount, textSize: 36, smallestSize: 24);
        pill.Amount.Rect.Fill(left: 56, right: 16);
        return pill;
    }

    /// <summary>Gives the amount the room that the button leaves.</summary>
    public void FitAmount() => Amount.Rect.Fill(left: 84, right: More is { Object.IsActiveSelf: true } ? 78 : 22);

    private static CurrencyPill Add(UiRect parent, string icon, float iconX, float iconSize, string amount, float textSize, float smallestSize)
    {
        var rect = parent.AddImage(icon, new PillSprite(), isHitTarget: true).Rect;
        var pill = rect.Object.Add(new CurrencyPill());
        pill.Icon = rect.AddIcon(icon);
        pill.Icon.Rect.Hang(new Vector2(0, 0.5f), iconX, 0, iconSize, iconSize);
        pill.Amount = rect.AddText("Amount", amount, Theme.Text(textSize));
        pill.Amount.SmallestSize = smallestSize;
        return pill;
    }

    private static Button AddMoreButton(UiRect pill)
    {
        var block = Block.Add(pill, "More", Tone.Green, radius: 20, lip: 7, rim: 4);
        block.Rect.Hang(new Vector2(1, 0.5f), -39, 0, 58, 56);
        block.Face.AddText("Plus", "+", Theme.Plain(52));
        block.Rect.AddTouch(x: 21, top: 22, bottom: 22);
        return block.AddControl<QLButton>();
    }
}
