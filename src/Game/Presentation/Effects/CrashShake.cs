namespace Kestrun.Whirlix.Fx;

/// <summary>Shakes the camera of a run for a moment when the whirlix breaks apart. The camera itself takes no notice.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class CrashShake : Component, ILateUpdate
{
    private const float Seconds = 0.45f;
    private const float Degrees = 1.6f;

    private WhirlixController whirlix = null!;
    private float left;

    /// <summary>By real time: it isn't slowed down with the pieces.</summary>
    public void LateUpdate()
    {
        if (left <= 0)
            return;

        left -= World.Clock.UnscaledDelta;
        var strength = Numbers.Clamp01(left / Seconds);
        var (across, up) = (MathF.Sin(left * 71), MathF.Sin((left * 93) + 1));
        Transform.Rotation *= Rotations.FromEuler(Degrees * strength * strength * up, Degrees * strength * strength * across, 0);
    }

    protected override void OnCreated() => whirlix = Object.RequireInParents<WhirlixController>();

    protected override void OnEnabled() => whirlix.RunEnded += Begin;

    protected override void OnDisabled() => whirlix.RunEnded -= Begin;

    private void Begin(RunResult run) => left = whirlix.IsDisassembled ? Seconds : 0;
}
