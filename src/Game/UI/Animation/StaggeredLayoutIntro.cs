using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>
/// Lets the rows of a list come in one after the other. A screen keeps one, plays it when it opens and stops it when it closes.
/// </summary>
public sealed class StaggeredLayoutIntro
{
    private readonly MovingParts rows = new();

    /// <summary>How far above its place a row starts; below 0 it rises.</summary>
    public float FromAbove { get; init; } = 50;

    /// <summary>Of one row.</summary>
    public float Duration { get; init; } = 0.35f;

    /// <summary>From the start of one row to that of the next.</summary>
    public float Stagger { get; init; } = 0.06f;

    public Ease Ease { get; init; } = Ease.OutCubic;

    /// <summary>All that shows directly below a list, but for what ignores its layout.</summary>
    public void PlayChildren(UiRect content) => PlayRows(content, [.. content.Transform.Children
        .Where(static child => child.Object.Get<LayoutElement>() is not { Enabled: true, IgnoresLayout: true })
        .Select(static child => child.Object.Get<UiRect>())
        .OfType<UiRect>()]);

    public void PlayRows(UiRect content, IReadOnlyList<UiRect> chosen)
    {
        Stop();
        content.World.Get<UserInterface>().RebuildLayouts();
        var delay = 0f;
        foreach (var row in chosen)
        {
            if (!row.Exists() || !row.Object.IsActive)
                continue;

            rows.Add(new IntroEntry(row) { Delay = delay }, new Vector2(0, FromAbove));
            delay += MathF.Max(Stagger, 0);
        }

        rows.Play(content.Object, Duration, Ease);
    }

    /// <summary>Puts every row in its place at once.</summary>
    public void Stop() => rows.Stop();
}
