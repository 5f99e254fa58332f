/*
 * Builds one required input of the report form and checks that something is written in it. Add
 * lays out the name, the mark and the box, and hands box and mark to the component. IsFilled shows
 * the mark on an empty field; typing, clearing or disabling the entry hides it again.
 */
using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>A field that must be filled, with its name and a mark above it.</summary>
public sealed class BugReportEntry : UiComponent
{
    private static readonly Color MarkColor = Color.FromHex("E0242F");

    private Label mark = null!;

    public TextField Field { get; private set; } = null!;

    /// <summary>
    /// Trimmed, so a field that holds only spaces counts as empty in IsFilled, and the report goes
    /// out without blanks around it.
    /// </summary>
    public string Text => Field.Text.Trim();

    public static BugReportEntry Add(UiRect form, string term, float y, float height, bool hasManyLines = false)
    {
        var rect = form.NewChild(term).At(50, y, 800, height);
        var name = AddLine(rect, "Name", 0, Theme.Row(48));
        name.Says(term);
        var mark = AddLine(rect, "Mark", 1, Theme.Row(38) with { Color = MarkColor });
        mark.Says("BugReport/Missing");
        mark.Object.IsActiveSelf = false;
        var field = InputBox.Add(rect, "Field", "", hasManyLines);
        // The top 88 stay free for the name and the mark, so an entry 208 high leaves 120 for the
        // box.
        field.Rect.Fill(top: 88);
        return rect.Object.Add(new BugReportEntry { Field = field, mark = mark });
    }

    /// <summary>Marks an empty field until something is written.</summary>
    public bool IsFilled()
    {
        var isFilled = Text.Length > 0;
        mark.Object.IsActiveSelf = !isFilled;
        return isFilled;
    }

    public void Clear()
    {
        Field.Text = "";
        HideMark();
    }

    /// <summary>
    /// Field is there already, since the initializer in Add sets it before the component is added.
    /// </summary>
    protected override void OnCreated() => Field.Changed += _ => HideMark();

    protected override void OnDisabled() => HideMark();

    /// <param name="side">0 is left, 1 right.</param>
    private static Label AddLine(UiRect rect, string name, float side, TextStyle style)
    {
        var line = rect.AddText(name, "", style);
        (line.Alignment, line.SmallestSize) = (new Vector2(side, 0.5f), 24);
        // Side 0 spans 10 to 390 and side 1 spans 410 to 790, so the two lines never overlap
        // within the 800 of the entry.
        line.Rect.At(10 + (side * 400), 0, 380, 56);
        return line;
    }

    private void HideMark() => mark.Object.IsActiveSelf = false;
}
