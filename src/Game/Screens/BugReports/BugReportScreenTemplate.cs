/*
 * Lays out the popup in which players write a report. The form, the waiting ring and the note
 * share one panel, and BugReportScreen, added to the root, switches between them. Cancel also
 * closes the popup, while Send leaves it open for the answer.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

[UIAsset("UIAssets-UI-Assets", "BugReportScreen")]
public sealed class BugReportScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.BugReport;

    protected override string Title => "BugReport/Title";

    /// <summary>As high as the settings, which would otherwise show behind it.</summary>
    protected override float Height => 1300;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        // A group of its own, so that the screen can dim and lock the entries and buttons together
        // without touching the ring, which lies beside it on the panel.
        var form = frame.Panel.NewChild<CanvasGroup>("Form");
        form.Rect.Fill();
        root.Add(new BugReportScreen
        {
            Form = form,
            Subject = BugReportEntry.Add(form.Rect, "BugReport/Subject", 120, 208),
            Comment = BugReportEntry.Add(form.Rect, "BugReport/Comment", 362, 668, hasManyLines: true),
            Cancel = AddButton(form.Rect, "BugReport/Cancel", Tone.Blue, 50).Closes(Type),
            Send = AddButton(form.Rect, "BugReport/Send", Tone.Green, 465),
            Waiting = AddRing(frame.Panel),
            Note = BugReportNote.Add(frame.Panel),
        });
    }

    private static QLButton AddButton(UiRect form, string term, Tone tone, float x)
    {
        var block = Block.Add(form, term, tone);
        // With x at 50 and 465, the buttons leave 30 between them and end at 850, flush with the
        // entries above.
        block.Rect.At(x, 1082, 385, 146);
        block.AddWord(term, size: 64, smallestSize: 30);
        return block.AddControl<QLButton>();
    }

    private static SceneObject AddRing(UiRect panel)
    {
        var ring = panel.AddImage("Waiting", new RingSprite(Theme.RowText, Width: 26));
        ring.Rect.Around(450, 650, 200, 200);
        ring.Fill = FillKind.Radial;
        ring.Object.Add(new LoadingAnimation { RunsEmpty = true });
        // The object is handed out, not the image, because the screen reads its active state to
        // know whether a report is under way.
        return ring.Object;
    }
}
