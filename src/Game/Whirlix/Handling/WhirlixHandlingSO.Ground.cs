using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>The ground under a run: probes, slopes, downforce, the guards that keep it down, landing, and the stop.</summary>
public sealed partial record WhirlixHandlingSO
{
    // Where the ground is

    public float GroundNormalSmoothRate { get; init; } = 12;
    public float AirborneUprightEaseRate { get; init; } = 10;
    public float GroundProbeDistance { get; init; } = 1.5f;
    public float GroundProbeLift { get; init; } = 0.3f;

    /// <summary>Steeper normals are drawn back towards up.</summary>
    public float MaxSurfaceSlopeDeg { get; init; } = 60;

    // The gameplay colliders turn with the ground, not with the body

    public float GameplayColliderGroundNormalSmoothRate { get; init; } = 12;
    public float GameplayColliderAirborneUprightEaseRate { get; init; } = 12;
    public float GameplayColliderGroundProbeDistance { get; init; } = 4;
    public float GameplayColliderGroundProbeLift { get; init; } = 0.3f;
    public float GameplayColliderMaxSurfaceSlopeDeg { get; init; } = 60;
    public GameplayColliderTiltMode GameplayColliderTiltMode { get; init; } = GameplayColliderTiltMode.SurfaceStabilized;
    public bool GameplayColliderFollowTravelYaw { get; init; }

    /// <summary>Flatter ground leaves the colliders upright.</summary>
    public float GameplayColliderTiltDeadzoneDeg { get; init; } = 20;

    public float GameplayColliderMaxTiltRateDegPerSec { get; init; } = 60;
    public float GameplayColliderTiltProbeRadius { get; init; } = 0.35f;

    // The course runs along +z; the cone keeps a run going down it

    public bool EnableBackwardVelocityClamp { get; init; } = true;

    /// <summary>The cone's half angle is 90 degrees less this.</summary>
    public float ForwardConeTrimDeg { get; init; } = 5;

    public float BackwardClampMinSlopeDeg { get; init; } = 5;
    public float BackwardClampSoftZoneDeg { get; init; } = 12;
    public bool EnableSlopeDownhillAssist { get; init; } = true;
    public float MinSlopeDegForDownhillAssist { get; init; } = 3;
    public float DownhillAssistStrength { get; init; } = 0.85f;

    /// <summary>The part of the coast drag that a straight descent takes away.</summary>
    public float DescentCoastDragReduction { get; init; } = 0.75f;

    // Downforce, in multiples of gravity

    public bool EnableSpeedDownforce { get; init; } = true;
    public float AirExtraG { get; init; } = 1.22f;
    public float AirExtraRampInSeconds { get; init; } = 0.18f;
    public float StickLowSpeedKmh { get; init; } = 40;
    public float StickHighSpeedKmh { get; init; } = 140;
    public float StickHighSpeedG { get; init; } = 1.5f;

    /// <summary>From low to high speed. Without keys it grows with the square.</summary>
    public Curve StickSpeedCurve { get; init; } = new(new CurveKey(0, 0), new CurveKey(1, 1, 2, 2));

    /// <summary>Downforce also raises friction; uncorrected, it would brake the whirlix.</summary>
    public bool CompensateGroundFriction { get; init; } = true;

    /// <summary>Falling faster than this adds no extra air gravity.</summary>
    public float DownforceMaxFallSpeedMps { get; init; } = 18;

    // Guards against being thrown off the ground. "Separation" is speed away from it.

    public float GroundContactGraceSeconds { get; init; } = 0.06f;
    public bool EnableGroundHopGuard { get; init; } = true;
    public float GroundHopMaxSeparationMps { get; init; } = 0.6f;

    /// <summary>The travel over which the large-scale ground normal follows the contacts.</summary>
    public float GroundHopMacroNormalLengthMeters { get; init; } = 6;

    public float GroundHopGuardWindowSeconds { get; init; } = 0.12f;

    // The body in the simulation

    public float GameplayColliderContactOffset { get; init; } = 0.03f;
    public float SpinnerMaxDepenetrationVelocity { get; init; } = 4;
    public int SpinnerSolverVelocityIterations { get; init; } = 6;

    // Landing

    public bool EnableLandingArrivalSweep { get; init; } = true;
    public float LandingArrivalSkinMeters { get; init; } = 0.02f;
    public float LandingPopGuardSeconds { get; init; } = 0.15f;
    public float LandingPopMaxSeparationMps { get; init; } = 0.3f;
    public bool EnableLandingColliderSwap { get; init; } = true;
    public float MinAirborneSecondsBeforeLandingSwap { get; init; } = 0.08f;
    public float LandingColliderHoldSeconds { get; init; } = 0.2f;

    // Coming to rest

    public float StopSpeedKmh { get; init; } = 3;

    /// <summary>Slower than this the whirlix creeps. Before it was once this fast, neither creeping nor standing counts.</summary>
    public float StopBreakSpeedKmh { get; init; } = 6;

    public float StopHoldSeconds { get; init; } = 0.35f;

    /// <summary>How long a run may creep before it is braked; 0 lets it creep for ever.</summary>
    public float StopCreepHoldSeconds { get; init; } = 1;

    public bool EnableStopFailsafe { get; init; } = true;
    public float StopFailsafeSpeedKmh { get; init; } = 10;
    public float StopFailsafeHoldSeconds { get; init; } = 5;
    public float StopFailsafeDecelerationMps2 { get; init; } = 2;

    // Extra friction shortly before the end, so that a run does not peter out

    public bool EnableStoppedFriction { get; init; } = true;
    public float StoppedFrictionMaxSpeedKmh { get; init; } = 20;
    public float StoppedFrictionMinExtraDynamicFriction { get; init; } = 0.05f;
    public float StoppedFrictionMaxExtraDynamicFriction { get; init; } = 0.4f;

    /// <summary>The speed at which stopping becomes possible and above which descents help.</summary>
    public float CreepTopSpeedKmh => MathF.Max(StopSpeedKmh, StopBreakSpeedKmh);
}

public enum GameplayColliderTiltMode
{
    Upright = 0,
    SurfaceStabilized = 1,
}
