using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace QuestSystem;

/// <summary>A panel that is as high as what it shows, and at most as high as it was made.</summary>
/// <param name="panel">Hangs from its pivot at the top, so that its head stays where it is.</param>
/// <param name="frame">Above and below what it shows.</param>
public sealed class FittingPanel(UiRect panel, float frame)
{
    private readonly float highest = panel.Size.Y;

    /// <summary>Looks like the panel did, and lies below all that stands on it.</summary>
    private readonly Image before = AddBefore(panel);

    /// <summary>What it no longer needs fades. If it grew or shrank smoothly, it would have to be painted anew in each frame.</summary>
    public void Fit(float height, float seconds)
    {
        before.Rect.Size = panel.Size;
        panel.Size = panel.Size with { Y = MathF.Min(frame + height, highest) };
        before.World.Get<Tweens>().Kill(before);
        before.Alpha = before.Rect.Size.Y > panel.Size.Y ? 1 : 0;
        before.FadeTo(0, seconds).Unscaled();
    }

    private static Image AddBefore(UiRect panel)
    {
        var before = panel.AddImage("Before", new PanelSprite());
        before.Rect.Pivot = panel.Pivot;
        before.Rect.Hang(panel.Pivot, 0, 0, panel.Size.X, panel.Size.Y);
        before.Transform.SiblingIndex = 0;
        return before;
    }
}
