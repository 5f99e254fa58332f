namespace Kestrun.Whirlix;

/// <summary>Ramps, the bounces after a launch, and the boost.</summary>
public sealed partial record WhirlixHandlingSO
{
    // Ramps

    public float RampPlanarSpeedBoostKmh { get; init; } = 5;
    public float RampFovKickBonusDegrees { get; init; } = 8;

    /// <summary>0 for no kick.</summary>
    public float RampFovKickHoldSeconds { get; init; } = 0.25f;
    public float RampFovKickBlendInSeconds { get; init; } = 0.08f;
    public float RampFovKickBlendOutSeconds { get; init; } = 0.25f;

    // Launcher skip: bounces over the ground like a flat stone. The "ratio" is the speed between the minimum and the reference.

    public bool EnableLauncherSkip { get; init; } = true;
    public int LauncherSkipUnlockLevel { get; init; } = 5;

    /// <summary>Upward speed of the first bounce at the ratio 0.</summary>
    public float FirstSkipUpwardMpsMin { get; init; }

    /// <summary>Upward speed of the first bounce at the ratio 1.</summary>
    public float FirstSkipUpwardMpsMax { get; init; } = 3;

    public float SkipUpwardMpsDecayPercentPerBounce { get; init; } = 25;
    public int SkipCount { get; init; } = 2;
    public float MinPlanarSpeedKmhForSkip { get; init; } = 22;
    public float ReferencePlanarSpeedKmhForSkip { get; init; } = 60;
    public float SkipSequenceMaxDurationSeconds { get; init; } = 2.5f;
    public float LauncherSkipExtraAirborneDownforceMps2Min { get; init; }
    public float LauncherSkipExtraAirborneDownforceMps2Max { get; init; } = 18;

    // Player boost

    public bool PlayerBoostAllowExceedMaxSpeedCap { get; init; } = true;

    /// <summary>The ground takes no more speed than this away while a boost lasts.</summary>
    public float PlayerBoostMaxDecelerationMps2 { get; init; } = 4;

    /// <summary>
    /// Steeper ground allows no boost: the least upward part of its normal, 0 to 1. 0.8 is 37 degrees, and 0 allows it everywhere.
    /// </summary>
    public float PlayerBoostMinGroundNormalDot { get; init; }

    /// <summary>Whoever runs into a cliff faster than this gets no more help against its friction; 0 helps everybody.</summary>
    public float PlayerBoostMaxCliffImpactMps { get; init; }

    public float PlayerBoostFovBonusDegrees { get; init; } = 10;
    public float PlayerBoostFovBlendInSeconds { get; init; } = 0.15f;
    public float PlayerBoostFovBlendOutSeconds { get; init; } = 0.4f;

    /// <summary>Where there is the debug console, key B starts a boost.</summary>
    public bool EnableDevPlayerBoostKey { get; init; } = true;

    /// <summary>There, key X breaks the whirlix apart.</summary>
    public bool EnableDevDisassemblyKey { get; init; }

    public bool EnableDevDoublePlayerBoost { get; init; }

    /// <summary>0 at the least speed that bounces, 1 at the reference. A reference that isn't above that lets every bounce be a full one.</summary>
    public float SkipRatio(float speedKmh) => ReferencePlanarSpeedKmhForSkip <= MinPlanarSpeedKmhForSkip + 0.01f
        ? (speedKmh >= MinPlanarSpeedKmhForSkip ? 1 : 0)
        : Numbers.InverseLerp(MinPlanarSpeedKmhForSkip, ReferencePlanarSpeedKmhForSkip, speedKmh);

    public float SkipUpwardMps(int bounce, float ratio) => DecayForBounce(
        bounce, Numbers.Lerp(FirstSkipUpwardMpsMin, FirstSkipUpwardMpsMax, ratio));

    public float DecayForBounce(int bounce, float value) =>
        value * MathF.Pow(1 - (SkipUpwardMpsDecayPercentPerBounce / 100), Math.Max(bounce, 0));

    public float LauncherSkipExtraAirborneDownforce(float ratio) => Numbers.Lerp(
        LauncherSkipExtraAirborneDownforceMps2Min, LauncherSkipExtraAirborneDownforceMps2Max, ratio);
}
