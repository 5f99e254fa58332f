using BrenvicV3;
using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>Tells what became of a report.</summary>
public sealed class BugReportNote : UiComponent
{
    private LocalizedLabel words = null!;
    private Label path = null!;

    public static BugReportNote Add(UiRect panel)
    {
        var rect = panel.NewChild("Note").Fill(60, 130, 60, 60);
        var words = rect.AddText("Words", "", Theme.Row(54));
        words.Wraps = true;
        words.Rect.At(0, 0, 780, 380);
        var path = rect.AddText("Path", "", Theme.Row(36));
        (path.Wraps, path.HasTags, path.Alignment) = (true, false, new Vector2(0.5f, 1));
        path.Rect.At(0, 400, 780, 400);
        return rect.Object.Add(new BugReportNote { words = words.Object.Add<LocalizedLabel>(), path = path });
    }

    public void Show(BugReportResult result)
    {
        words.Term = result.IsSent ? "BugReport/Sent" : result.File is null ? "BugReport/Lost" : "BugReport/Kept";
        path.Text = result.File ?? "";
        Object.IsActiveSelf = true;
    }
}
