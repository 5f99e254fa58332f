using Engine.UI;

namespace Game.UI;

/// <summary>
/// An icon and a number beside it, together in the middle of their place. A number that is too long gets smaller. When the icon is
/// switched off, the number stands alone.
/// </summary>
public sealed class IconNumber : UiComponent
{
    private float gap;
    private float shadow;

    public Image Icon { get; private set; } = null!;

    public Label Number { get; private set; } = null!;

    /// <param name="iconSize">The icon may be higher than the place.</param>
    public static IconNumber Add(UiRect parent, string icon, float iconSize, TextStyle style, float gap = 14, float shadow = 4)
    {
        var rect = parent.NewChild("Icon and number").Fill();
        var picture = rect.AddIcon(icon, shadow);
        picture.Rect.Size = new Vector2(iconSize);
        var number = rect.AddText("Number", "", style);
        (number.Alignment, number.SmallestSize) = (new Vector2(0, 0.5f), style.Size * 0.4f);
        return rect.Object.Add(new IconNumber { Icon = picture, Number = number, gap = gap, shadow = shadow });
    }

    /// <summary>It takes its place with the next number.</summary>
    public void ShowIcon(string icon, float size)
    {
        Icon.Sprite = Parts.Picture(icon, shadow);
        Icon.Rect.Size = new Vector2(size);
    }

    public void Show(string text)
    {
        Number.Text = text;
        Place(Number.Measure(Axis.Horizontal).Preferred);
    }

    /// <summary>Places both for a text that is still to come, so that nothing moves while a number counts up to it.</summary>
    public void MakeRoomFor(ReadOnlySpan<char> text) => Place(Number.WidthOf(text));

    private void Place(float width)
    {
        var iconSize = Icon.Rect.Size.X;
        var iconRoom = Icon.Object.IsActiveSelf ? iconSize + gap : 0;
        var left = MathF.Max(0, (Rect.Size.X - iconRoom - width) / 2);
        Icon.Rect.Hang(new Vector2(0, 0.5f), left + (iconSize / 2), 0, iconSize, iconSize);
        Number.Rect.Fill(left: left + iconRoom, right: left);
    }
}
