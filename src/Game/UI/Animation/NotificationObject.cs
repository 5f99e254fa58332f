using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>A badge that beats and wiggles after a moment, until somebody looks after what it tells.</summary>
public sealed class NotificationObject : UiComponent
{
    private const float Degrees = 5;

    private Tween? beat;
    private Tween? wiggle;

    /// <summary>For what stands on a mirrored part, and shall be read all the same.</summary>
    public bool IsMirrored { get; init; }

    private Vector3 OwnScale => new(IsMirrored ? -1 : 1, 1, 1);

    protected override void OnEnabled()
    {
        Transform.LocalScale = OwnScale;
        beat = Transform.ScaleTo(OwnScale * 1.1f, 0.5f).WithDelay(1.5f).Forever(LoopKind.BackAndForth).Unscaled();
        wiggle = World.Get<Tweens>().Sequence().Append(TurnTo(Degrees)).Append(TurnTo(-Degrees))
            .WithDelay(1.7f).Forever(LoopKind.BackAndForth).Unscaled().LinkedTo(Object);
    }

    protected override void OnDisabled()
    {
        beat?.Kill();
        wiggle?.Kill();
        (Transform.LocalScale, Transform.LocalRotation) = (OwnScale, Quaternion.Identity);
    }

    private Tween TurnTo(float degrees) => Transform.RotateLocalTo(Rotations.FromEuler(0, 0, degrees), 0.15f);
}
