using BrenvicV3;
using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>Tells what became of a report.</summary>
public sealed class BugReportNote : UiComponent
{
    private Image icon = null!;
    private LocalizedLabel words = null!;
    private Label path = null!;

    public static BugReportNote Add(UiRect panel)
    {
        var rect = panel.NewChild("Note").Fill();
        var icon = rect.AddIcon("done", shadow: 0);
        icon.Rect.Around(450, 400, 260, 260);
        var words = rect.AddText("Words", "", Theme.Row(54));
        words.Wraps = true;
        words.Rect.Around(450, 680, 780, 240);
        var path = rect.AddText("Path", "", Theme.Row(40));
        (path.HasTags, path.Wraps, path.BreaksWords, path.Alignment, path.SmallestSize) = (false, true, true, new Vector2(0.5f, 1), 24);
        path.Rect.At(60, 830, 780, 400);
        return rect.Object.Add(new BugReportNote { icon = icon, words = words.Object.Add<LocalizedLabel>(), path = path });
    }

    public void Show(BugReportResult result)
    {
        icon.Sprite = Parts.Picture(result.IsSent ? "done" : "no-signal", shadow: 0);
        icon.Color = result.IsSent ? Color.White : Theme.RowText;
        words.Term = result.IsSent ? "BugReport/Sent" : result.File is null ? "BugReport/Lost" : "BugReport/Kept";
        // Lines may end behind each folder.
        path.Text = result.File?.Replace(Path.DirectorySeparatorChar.ToString(), $"{Path.DirectorySeparatorChar}\u200B", StringComparison.Ordinal) ?? "";
        Object.IsActiveSelf = true;
    }
}
