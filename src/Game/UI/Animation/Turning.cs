using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Turns an element again and again, for what takes as long as it takes.</summary>
public sealed class Turning : UiComponent
{
    private const float Seconds = 1.1f;

    private Tween? turn;

    protected override void OnEnabled() => turn = World.Get<Tweens>()
        .Value(0, -360, Seconds, degrees => Transform.LocalRotation = Rotations.FromEuler(0, 0, degrees))
        .WithEase(Ease.Linear).Forever().Unscaled().LinkedTo(Object);

    protected override void OnDisabled() => turn?.Kill();
}
