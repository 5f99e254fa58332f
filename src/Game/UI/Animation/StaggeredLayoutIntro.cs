using Engine.Content;
using Engine.UI;

namespace Game.UI;

/// <summary>
/// Lets the rows of a list come in one after the other. A screen keeps one, plays it when it opens and stops it when it closes.
/// </summary>
public sealed class StaggeredLayoutIntro
{
    private readonly MovingParts rows = new();

    /// <summary>Null for that of all lists.</summary>
    public RowMotion? Motion { get; init; }

    /// <summary>All that shows directly below a list, but for what ignores its layout.</summary>
    public void PlayChildren(UiRect content) => PlayRows(content, [.. content.Transform.Children
        .Where(static child => child.Object.Get<LayoutElement>() is not { Enabled: true, IgnoresLayout: true })
        .Select(static child => child.Object.Get<UiRect>())
        .OfType<UiRect>()]);

    public void PlayRows(UiRect content, IReadOnlyList<UiRect> chosen)
    {
        Stop();
        var motion = Motion ?? content.World.Settings<InterfaceMotionSettings>().Rows;
        content.RebuildLayoutNow();
        var delay = 0f;
        foreach (var row in chosen)
        {
            if (!row.Exists() || !row.Object.IsActive)
                continue;

            rows.Add(new IntroEntry(row) { Delay = delay }, motion.RowIntroFromOffset);
            delay += motion.RowIntroStagger;
        }

        rows.Play(content.Object, motion.RowIntroDuration, motion.RowIntroEase);
    }

    /// <summary>Puts every row in its place at once.</summary>
    public void Stop() => rows.Stop();
}
