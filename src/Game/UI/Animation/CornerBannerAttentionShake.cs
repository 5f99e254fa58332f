using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Swings an element a few times, again and again, so that the player notices it.</summary>
public sealed class CornerBannerAttentionShake : UiComponent
{
    private const float Degrees = 6;
    private const float SwingSeconds = 0.09f;
    private const int Swings = 5;
    private const float PauseSeconds = 1.4f;

    private Sequence? shaking;

    protected override void OnEnabled()
    {
        shaking = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).Forever();
        for (var i = 0; i < Swings; i++)
        {
            // Each swing is smaller than the last, and to the other side.
            var size = 1 - Numbers.SmoothStep((float)i / Swings);
            shaking.Append(TurnTo(Degrees * size * (i % 2 == 0 ? 1 : -1)));
        }

        shaking.Append(TurnTo(0)).AppendPause(PauseSeconds);
    }

    protected override void OnDisabled()
    {
        shaking?.Kill();
        Transform.LocalRotation = Quaternion.Identity;
    }

    private Tween TurnTo(float degrees) =>
        Transform.RotateLocalTo(Rotations.FromEuler(0, 0, degrees), SwingSeconds).WithEase(Ease.InOutSine);
}
