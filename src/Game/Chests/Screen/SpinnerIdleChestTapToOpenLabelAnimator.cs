using Engine.Content;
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

    private ChestScreenSettings Settings => field ??= World.Settings<ChestScreenSettings>();

    protected override void OnEnabled()
    {
        Transform.LocalScale = Vector3.Zero;
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object).WithDelay(DelaySeconds)
            .Append(Transform.ScaleTo(Settings.PopScale, Settings.PopDuration).WithEase(Settings.PopEase))
            .Append(Transform.ScaleTo(1, Settings.SettleDuration).WithEase(Settings.SettleEase))
            .OnComplete(() => motion = Transform.Pulse(Settings.BeatScale, Settings.BeatDuration, Settings.BeatEase));
    }

    protected override void OnDisabled()
    {
        motion?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
