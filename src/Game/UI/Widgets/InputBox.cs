using Engine.UI;

namespace Game.UI;

/// <summary>A white field to type into.</summary>
public static class InputBox
{
    public static TextField Add(UiRect parent, string name, string placeholder)
    {
        var box = parent.AddImage(name, new BoxSprite(Color.White, Color.FromHex("EEF4FF"), radius: 28, rim: 6), isHitTarget: true);
        var window = box.Rect.NewChild<RectMask>("Window").Rect.Fill(28, 0, 28, 0);
        var hint = AddLine(window, "Placeholder", placeholder);
        hint.Alpha = 0.5f;
        var content = AddLine(window, "Text", "");
        var caret = content.Rect.NewChild<Image>("Caret");
        (caret.Color, caret.IsHitTarget) = (Theme.RowText, false);
        caret.Rect.Hang(new Vector2(0, 0.5f), 0, 0, 4, 52);
        var field = box.Object.Add<TextField>();
        (field.Content, field.Caret, field.Placeholder) = (content, caret.Rect, hint.Object);
        return field;
    }

    private static Label AddLine(UiRect window, string name, string text)
    {
        var label = window.AddText(name, text, Theme.Row());
        label.Alignment = new Vector2(0, 0.5f);
        return label;
    }
}
