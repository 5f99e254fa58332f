using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets an element grow and shrink for as long as it shows.</summary>
public sealed class ScaleAnimation : UiComponent
{
    private Tween? beat;

    public float Max { get; init; } = 1.1f;

    /// <summary>Each way.</summary>
    public float Seconds { get; init; } = 1;

    public Ease Ease { get; init; } = Ease.InOutSine;

    protected override void OnEnabled() => beat = Transform.Pulse(Max, Seconds, Ease);

    protected override void OnDisabled()
    {
        beat?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
