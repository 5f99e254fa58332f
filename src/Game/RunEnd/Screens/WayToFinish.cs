using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace UI.Screens.Rewards;

/// <summary>How near a run came to the finish: the whirlix moves up a bar to where it has ended.</summary>
public sealed class WayToFinish : UiComponent
{
    public const float Width = 400;

    private const float Height = 60;
    private const float Seconds = 0.8f;

    private ProgressBar bar = null!;
    private UiRect marker = null!;
    private Tween? motion;

    public static WayToFinish Add(UiRect parent)
    {
        var bar = ProgressBar.Add(parent, "Way", Height);
        bar.Rect.Size = new Vector2(Width, Height);
        bar.Rect.AddIcon("finish").Rect.Hang(new Vector2(1, 0.5f), 10, 14, 92, 92);
        var marker = bar.Rect.AddIcon("spinner", shadow: 3, edge: 5).Rect;
        return bar.Object.Add(new WayToFinish { bar = bar, marker = marker });
    }

    /// <param name="part">Of the way, 0 to 1.</param>
    public void Show(float part)
    {
        motion?.Kill();
        Move(0);
        motion = World.Get<Tweens>().Value(0, Numbers.Clamp01(part), Seconds, Move).WithEase(Ease.OutCubic).Unscaled().LinkedTo(Object);
    }

    private void Move(float part)
    {
        bar.Value = part;
        marker.Hang(new Vector2(0, 0.5f), (Height / 2) + (part * (Width - Height)), 0, 84, 84);
    }
}
