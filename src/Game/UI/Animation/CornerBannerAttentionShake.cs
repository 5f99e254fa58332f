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

    protected override void OnEnabled() => shaking = Transform.Swing(Degrees, Swings, SwingSeconds).AppendPause(PauseSeconds).Forever();

    protected override void OnDisabled()
    {
        shaking?.Kill();
        Transform.LocalRotation = Quaternion.Identity;
    }
}
