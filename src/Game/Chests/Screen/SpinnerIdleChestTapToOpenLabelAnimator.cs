using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerChest.Idle;

/// <summary>Lets a label call for the player: it pops up, and then beats for as long as it shows.</summary>
public sealed class SpinnerIdleChestTapToOpenLabelAnimator : UiComponent
{
    /// <summary>By then the chest stands there.</summary>
    private const float DelaySeconds = 0.3f;

    private Tween? motion;

    protected override void OnEnabled()
    {
        Transform.LocalScale = Vector3.Zero;
        motion = Transform.Punch(1.18f, 0.25f, 0.2f).WithDelay(DelaySeconds).OnComplete(() => motion = Transform.Pulse(1.08f, 0.7f));
    }

    protected override void OnDisabled()
    {
        motion?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
