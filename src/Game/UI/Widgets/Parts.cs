using Engine.Content;
using Engine.UI;
using QL.Sound;

namespace Game.UI;

/// <summary>The small things that widgets and screens consist of.</summary>
public static class Parts
{
    /// <summary>What one drags or switches.</summary>
    public static readonly BoxSprite Knob = new(Color.White, Color.FromHex("DCE6FA"), radius: 32, rim: 5);

    /// <summary>Of the icon on a locked button.</summary>
    public const float LockedAlpha = 140 / 255f;

    /// <summary>Shows how much there is of something.</summary>
    public static BoxSprite GoldenBar(float radius) => new(Color.FromHex("FFE45C"), Color.FromHex("FF9A0F"), radius);

    /// <summary>A text that no pointer meets. It fills its parent until it is placed.</summary>
    public static Label AddText(this UiRect parent, string name, string text, TextStyle style)
    {
        var label = parent.NewChild<Label>(name);
        (label.Text, label.Style, label.IsHitTarget) = (text, style, false);
        label.Rect.Fill();
        return label;
    }

    /// <summary>Lets a label show a term in the player's language.</summary>
    public static LocalizedLabel Says(this Label label, string term, bool isUpperCase = false) =>
        label.Object.Add(new LocalizedLabel { Term = term, IsUpperCase = isUpperCase });

    /// <summary>A picture from content/icons that no pointer meets.</summary>
    public static Image AddIcon(this UiRect parent, string icon, float shadow = 4, float edge = 0)
    {
        var image = parent.AddImage(icon, Picture(icon, shadow, edge));
        image.KeepsAspect = true;
        return image;
    }

    /// <summary>A lock over the middle of a button.</summary>
    /// <param name="size">The shorter side of the button.</param>
    public static Image AddLock(this UiRect face, float size)
    {
        var sign = face.AddIcon("lock");
        sign.Rect.Hang(new Vector2(0.5f), 0, 0, 0.58f * size, 0.58f * size);
        return sign;
    }

    public static Image AddImage(this UiRect parent, string name, Sprite sprite, bool isHitTarget = false)
    {
        var image = parent.NewChild<Image>(name);
        (image.Sprite, image.IsHitTarget) = (sprite, isHitTarget);
        return image;
    }

    public static PictureSprite Picture(string icon, float shadow = 4, float edge = 0)
    {
        var reach = edge + (shadow * 2.2f);
        return new PictureSprite(icon) { Shadow = shadow, Edge = edge, Overhang = new Padding(reach) };
    }

    /// <summary>Lets a control that is smaller than a finger be pressed beside it as well, so far to each side.</summary>
    public static void AddTouch(this UiRect control, float x, float top, float bottom)
    {
        var touch = control.NewChild<Image>("Touch");
        touch.Color = Color.Clear;
        touch.Rect.Fill(-x, -top, -x, -bottom);
        // Below other controls that lie on this one.
        touch.Transform.SiblingIndex = 0;
    }

    /// <summary>Makes a dark plate with a number a button. It can be pressed so far above, below and on either side as well.</summary>
    public static QLButton AddButton(this UiRect plate, float top, float bottom, float x = 0)
    {
        plate.AddTouch(x, top, bottom);
        return plate.Object.Add(new QLButton
        {
            Tints = plate.World.Settings<InterfaceMotionSettings>().Plates, Sound = SoundPresetId.Counter,
        });
    }

    /// <summary>A light panel for rows.</summary>
    public static Image AddPanel(this UiRect parent, string name) =>
        parent.AddImage(name, new PanelSprite(), isHitTarget: true);

    /// <summary>A red mark on the upper right corner: a number, or "!".</summary>
    public static Label AddBadge(this UiRect parent, string text, float size = 54)
    {
        var badge = parent.AddImage("Badge", new BadgeSprite());
        badge.Rect.Hang(Vector2.One, -8, -6, size, size);
        badge.Object.Add<NotificationObject>();
        return badge.Rect.AddText("Count", text, Theme.Plain(size * 0.63f));
    }
}
