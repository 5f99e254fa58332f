using Engine.Content;

namespace Kestrun.Whirlix.Fx;

/// <summary>Shakes the camera of a run when the whirlix breaks apart, and briefly when a boost kicks in. The camera itself takes no notice.</summary>
[ExecutionOrder(LateOrder.FollowsCamera)]
public sealed class ViewShake : Component, ILateUpdate
{
    private WhirlixController whirlix = null!;
    private ViewShakeSettings settings = null!;
    private (float Seconds, float Degrees) shake;
    private float left;

    /// <summary>By real time: it isn't slowed down with the pieces.</summary>
    public void LateUpdate()
    {
        if (left <= 0)
            return;

        left -= World.Clock.UnscaledDelta;
        var strength = Numbers.Clamp01(left / shake.Seconds);
        var (across, up) = (MathF.Sin(left * 71), MathF.Sin((left * 93) + 1));
        var degrees = shake.Degrees * strength * strength;
        Transform.Rotation *= Rotations.FromEuler(degrees * up, degrees * across, 0);
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        settings = World.Settings<WhirlixEffectsSettings>().ViewShake;
    }

    protected override void OnEnabled()
    {
        whirlix.RunEnded += OnRunEnded;
        whirlix.Boost.BoostActivated += OnBoost;
    }

    protected override void OnDisabled()
    {
        whirlix.RunEnded -= OnRunEnded;
        whirlix.Boost.BoostActivated -= OnBoost;
    }

    private void OnRunEnded(RunResult run)
    {
        left = 0;
        if (whirlix.IsDisassembled)
            Begin(settings.CrashSeconds, settings.CrashDegrees);
    }

    private void OnBoost() => Begin(settings.BoostSeconds, settings.BoostDegrees);

    private void Begin(float seconds, float degrees) => (shake, left) = ((seconds, degrees), seconds);
}
