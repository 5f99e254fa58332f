using Engine.Motion;
using Engine.UI;

namespace QuestSystem;

/// <summary>A panel that is as high as what it shows.</summary>
/// <param name="before">Looks like the panel and lies below all that stands on it.</param>
/// <param name="frame">Above and below what it shows.</param>
public sealed class FittingPanel(UiRect panel, Image before, float frame, float highest)
{
    /// <summary>What it no longer needs fades. If it grew or shrank smoothly, it would have to be painted anew in each frame.</summary>
    public void Fit(float height, float seconds)
    {
        before.Rect.Size = panel.Size;
        panel.Size = panel.Size with { Y = MathF.Min(frame + height, highest) };
        before.World.Get<Tweens>().Kill(before);
        before.Alpha = before.Rect.Size.Y > panel.Size.Y ? 1 : 0;
        before.FadeTo(0, seconds).Unscaled();
    }
}
