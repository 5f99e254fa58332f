/*
 * Builds a text field from a white box, a masked window inside it, and two labels of the same
 * style for the placeholder and the typed text. The caret hangs on the typed text. Add hands all
 * of these to a TextField on the box, which is the object that takes the pointer.
 */
using Engine.UI;

namespace Game.UI;

/// <summary>A white field to type into.</summary>
public static class InputBox
{
    private const int MostLettersInLines = 2000;

    /// <param name="hasManyLines">For sentences; make it high enough.</param>
    public static TextField Add(UiRect parent, string name, string placeholder, bool hasManyLines = false)
    {
        var box = parent.AddImage(name, new BoxSprite(Color.White, Color.FromHex("EEF4FF"), radius: 28, rim: 6), isHitTarget: true);
        // The mask cuts off text that is longer than the box, inside its rim.
        var window = box.Rect.NewChild<RectMask>("Window").Rect.Fill(28, 18, 28, 18);
        var hint = AddText(window, "Placeholder", placeholder, hasManyLines);
        hint.Alpha = 0.5f;
        var content = AddText(window, "Text", "", hasManyLines);
        // As a child of the text, it moves along when the text is shifted.
        var caret = content.Rect.NewChild<Image>("Caret");
        (caret.Color, caret.IsHitTarget) = (Theme.RowText, false);
        caret.Rect.Hang(new Vector2(0, 0.5f), 0, 0, 4, 52);
        var field = box.Object.Add<TextField>();
        (field.Content, field.Caret, field.Placeholder, field.HasManyLines) = (content, caret.Rect, hint.Object, hasManyLines);
        // A field of one line keeps the limit that TextField itself has.
        if (hasManyLines)
            field.LongestText = MostLettersInLines;

        return field;
    }

    private static Label AddText(UiRect window, string name, string text, bool hasManyLines)
    {
        var label = window.AddText(name, text, Theme.Row());
        (label.Wraps, label.BreaksWords) = (hasManyLines, hasManyLines);
        // Many lines start at the top, a single one stands in the middle of the height.
        label.Alignment = new Vector2(0, hasManyLines ? 1 : 0.5f);
        return label;
    }
}
