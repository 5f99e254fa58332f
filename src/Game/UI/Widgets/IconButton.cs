using Engine.UI;

namespace Game.UI;

/// <summary>A square block with an icon, for the sides of a screen; below it a word, on its corner a badge.</summary>
public sealed class IconButton : UiComponent
{
    private Label? badge;
    private Label? time;

    public Block Block { get; private set; } = null!;

    public QLButton Button { get; private set; } = null!;

    public Image Icon { get; private set; } = null!;

    public Label? Caption { get; private set; }

    /// <summary>Empty hides the badge.</summary>
    public string Badge
    {
        get => badge?.Text ?? "";
        set
        {
            badge ??= Rect.AddBadge(value);
            badge.Text = value;
            badge.Transform.Parent!.Object.IsActiveSelf = value.Length > 0;
        }
    }

    /// <summary>Until there is something behind the button, it is grey and shows this time in place of its caption. Empty ends that.</summary>
    public string TimeToWait
    {
        get => time?.Text ?? "";
        set
        {
            time ??= AddTime(Block.Rect);
            Button.Obstacle = time.Rect.ParentRect;
            time.Text = value;
            var isWaiting = value.Length > 0;
            time.Transform.Parent!.Object.IsActiveSelf = isWaiting;
            Caption?.Object.IsActiveSelf = !isWaiting;
            Button.Interactable = !isWaiting;
            Icon.Alpha = isWaiting ? 0.8f : 1;
        }
    }

    public static IconButton Add(UiRect parent, string name, Tone tone, string icon, float size = 136, bool hasCaption = false)
    {
        var block = Block.Add(parent, name, tone, radius: size * 0.32f, lip: 10, rim: 5);
        var button = block.Object.Add(new IconButton { Block = block, Button = block.AddControl<QLButton>() });
        button.Icon = block.Face.AddIcon(icon);
        button.Icon.Rect.Hang(new Vector2(0.5f), 0, 1, size * 0.92f, size * 0.92f);
        if (hasCaption)
        {
            button.Caption = AddCaption(block.Rect);
            block.WidenFocus(button.Button, below: 26);
        }

        return button;
    }

    /// <summary>A dark plate on the lower edge of a button, on which a time can be read before any background.</summary>
    /// <param name="y">Of its middle, above that edge.</param>
    public static Label AddTime(UiRect block, float y = 5)
    {
        var pill = block.AddImage("Time", new BoxSprite(Theme.Navy, radius: 25));
        pill.Rect.Hang(new Vector2(0.5f, 0), 0, y, 156, 50);
        var label = pill.Rect.AddText("Text", "", Theme.Plain(34));
        label.SmallestSize = 24;
        label.Rect.Fill(left: 4, right: 4);
        return label;
    }

    private static Label AddCaption(UiRect block)
    {
        var label = block.AddText("Caption", "", Theme.Text(32));
        label.Rect.Hang(new Vector2(0.5f, 0), 0, -10, 220, 40);
        return label;
    }
}
