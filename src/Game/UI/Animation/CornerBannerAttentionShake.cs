using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Swings an element a few times, again and again, so that the player notices it.</summary>
public sealed class CornerBannerAttentionShake : UiComponent
{
    private Sequence? shaking;

    protected override void OnEnabled()
    {
        var motion = World.Settings<InterfaceMotionSettings>().Banners;
        shaking = Transform.Swing(motion.SwingAngle, motion.SwingCount, motion.StepDuration).AppendPause(motion.PauseBetweenBursts).Forever();
    }

    protected override void OnDisabled()
    {
        shaking?.Kill();
        Transform.LocalRotation = Quaternion.Identity;
    }
}
