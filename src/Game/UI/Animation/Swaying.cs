/*
 * Derives height and tilt from one phase, a quarter turn apart: at 0 the element is in its place
 * and tilted by 5 degrees, a quarter later it is level and 26 higher.
 */
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Rocks an element gently, in real time, so that a waiting screen looks alive.</summary>
public sealed class Swaying : UiComponent
{
    private const float Degrees = 5;
    private const float Rise = 26;

    private Sequence? motion;

    protected override void OnEnabled()
    {
        // Read anew at each switching on, as the middle of the sway.
        var (place, tweens) = (Rect.AnchoredPosition, World.Get<Tweens>());
        motion = tweens.Sequence().Unscaled().LinkedTo(Object).Forever();
        motion.Append(tweens.Value(0, MathF.Tau, 2.4f, phase =>
        {
            Rect.AnchoredPosition = place with { Y = place.Y + (Rise * MathF.Sin(phase)) };
            Transform.LocalRotation = Rotations.FromEuler(0, 0, Degrees * MathF.Cos(phase));
        }).WithEase(Ease.Linear).OnEnd(() => Rect.AnchoredPosition = place));
    }

    protected override void OnDisabled() => motion?.Kill();
}
