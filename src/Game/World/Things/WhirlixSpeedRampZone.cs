using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>Makes the ramp on whose object it stands throw whirlixes.</summary>
public sealed class WhirlixSpeedRampZone(RampJumpEffects effects) : Component, ISpeedRamp
{
    public bool AllowsFlip { get; init; }

    public float MinPlanarSpeedKmh { get; init; }

    public bool IsOneShotPerRun { get; init; } = true;

    public bool AllowsExceedingMaxSpeedCap { get; init; } = true;

    public void TakeOff(Vector3 position, Vector3 velocity) => effects.Play(position, velocity);
}
