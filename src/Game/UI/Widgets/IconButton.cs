using Engine.UI;

namespace Game.UI;

/// <summary>A square block with an icon, for the sides of a screen; below it a word, on its corner a badge.</summary>
public sealed class IconButton : UiComponent
{
    private Label? badge;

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

    public static IconButton Add(UiRect parent, string name, Tone tone, string icon, float size = 136, bool hasCaption = false)
    {
        var block = Block.Add(parent, name, tone, radius: size * 0.32f, lip: 10, rim: 5);
        var button = block.Object.Add(new IconButton { Block = block, Button = block.AddControl<QLButton>() });
        button.Icon = block.Face.AddIcon(icon);
        button.Icon.Rect.Hang(new Vector2(0.5f), 0, 1, size * 0.92f, size * 0.92f);
        if (hasCaption)
            button.Caption = AddCaption(block.Rect);

        return button;
    }

    private static Label AddCaption(UiRect block)
    {
        var label = block.AddText("Caption", "", Theme.Text(32));
        label.Rect.Hang(new Vector2(0.5f, 0), 0, -10, 220, 40);
        return label;
    }
}
