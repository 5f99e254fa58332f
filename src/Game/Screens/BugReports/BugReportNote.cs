/*
 * Tells one of three outcomes: the report was sent, was kept in a file, or was lost. Add builds
 * icon, words and path once; Show fills them anew for each result and only then makes the note
 * visible. Hiding it is left to the screen, which does so when the form returns.
 */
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
        path.Rect.At(60, 830, 780, 330);
        return rect.Object.Add(new BugReportNote { icon = icon, words = words.Object.Add<LocalizedLabel>(), path = path });
    }

    public void Show(BugReportResult result)
    {
        icon.Sprite = Parts.Picture(result.IsSent ? "done" : "no-signal", shadow: 0);
        // Being sent comes first: the file decides between kept and lost only when sending failed.
        words.Term = result.IsSent ? "BugReport/Sent" : result.File is null ? "BugReport/Lost" : "BugReport/Kept";
        path.Text = result.File is { } file ? InLines(file) : "";
        // In the middle of the panel, with whatever there is to tell.
        Rect.Fill(top: result.File is null ? 200 : 90);
        Object.IsActiveSelf = true;
    }

    /// <summary>The name has a line to itself. Those above it may end behind each folder.</summary>
    private static string InLines(string file)
    {
        // A zero-width space behind each separator allows a line break there. So /a/b/c.txt may
        // break after the first two slashes, and c.txt always starts a new line. The result is for
        // reading only, as it holds these invisible characters.
        var separator = Path.DirectorySeparatorChar.ToString();
        return $"{Path.GetDirectoryName(file)?.Replace(separator, $"{separator}\u200B", StringComparison.Ordinal)}"
            + $"{separator}\n{Path.GetFileName(file)}";
    }
}
