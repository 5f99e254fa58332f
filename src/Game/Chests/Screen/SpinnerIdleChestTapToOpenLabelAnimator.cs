using Engine.Motion;
using Engine.UI;
using Game.UI;

namespace SpinnerChest.Idle;

/// <summary>Lets a label call for the player: it pops once, and then beats for as long as it shows.</summary>
public sealed class SpinnerIdleChestTapToOpenLabelAnimator : UiComponent
{
    private Tween? motion;

    protected override void OnEnabled() =>
        motion = Transform.Punch(1.18f, 0.25f, 0.2f).OnComplete(() => motion = Transform.Pulse(1.08f, 0.7f));

    protected override void OnDisabled()
    {
        motion?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
