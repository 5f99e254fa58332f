using Engine.Content;
using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets an element grow and shrink for as long as it shows.</summary>
public sealed class ScaleAnimation : UiComponent
{
    private Tween? beat;

    /// <summary>Null for that of all.</summary>
    public float? Max { get; init; }

    /// <inheritdoc cref="Max"/>
    public float? Seconds { get; init; }

    public Ease Ease { get; init; } = Ease.InOutSine;

    protected override void OnEnabled()
    {
        var motion = World.Settings<InterfaceMotionSettings>().Beats;
        beat = Transform.Pulse(Max ?? motion.Max, Seconds ?? motion.Time, Ease);
    }

    protected override void OnDisabled()
    {
        beat?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
