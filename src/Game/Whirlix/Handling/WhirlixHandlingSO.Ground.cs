using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>The ground under a run: probes, slopes, downforce, the guards that keep it down, and landing.</summary>
public sealed partial record WhirlixHandlingSO
{
    // Where the ground is

    /// <summary>A mask of the layers that are ground. What stands on it, as ramps do, neither leans the whirlix nor counts as a slope.</summary>
    public int GroundProbeLayers { get; init; } = LayerMask.Of(Layers.Default, Layers.Walkable, Layers.Environment);

    public float GroundNormalSmoothRate { get; init; } = 12;
    public float AirborneUprightEaseRate { get; init; } = 10;
    public float GroundProbeDistance { get; init; } = 1.5f;
    public float GroundProbeLift { get; init; } = 0.3f;

    /// <summary>Steeper normals are drawn back towards up.</summary>
    public float MaxSurfaceSlopeDeg { get; init; } = 60;

    // What it is made of

    /// <summary>A mask of all layers that can carry the whirlix.</summary>
    public int SurfaceGroundMask { get; init; } = LayerMask.All;

    /// <summary>Above the pin, where the search for a surface begins. Below the pin it goes on for <see cref="SurfaceProbeDistance"/>.</summary>
    public float SurfaceProbeHeight { get; init; } = 2;

    public float SurfaceProbeDistance { get; init; } = 250;

    /// <summary>Ground closer than this below the pin carries the whirlix.</summary>
    public float GroundedCheckDistance { get; init; } = 1.25f;

    /// <summary>Seconds from one look at the surface to the next; 0 looks in each physics step.</summary>
    public float SurfaceQueryInterval { get; init; }

    /// <summary>So long another surface must be seen on end before it counts.</summary>
    public float SurfaceChangeHoldSeconds { get; init; }

    /// <summary>Logs each change, and where no ground is found.</summary>
    public bool LogSurfaceQueryDiagnostics { get; init; }

    // The gameplay colliders turn with the ground, not with the body

    /// <summary>A mask of the layers whose slope they take.</summary>
    public int GameplayColliderTiltProbeLayers { get; init; } = LayerMask.Of(Layers.Walkable, Layers.Environment, Layers.Ramp);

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

    /// <summary>Otherwise nothing is too thin for the whirlix, however fast it is.</summary>
    public bool OverrideSpinnerCollisionDetection { get; init; }

    public CollisionDetectionMode SpinnerCollisionDetectionMode { get; init; } = CollisionDetectionMode.ContinuousDynamic;

    // Landing

    public bool EnableLandingArrivalSweep { get; init; } = true;
    public float LandingArrivalSkinMeters { get; init; } = 0.02f;
    public float LandingPopGuardSeconds { get; init; } = 0.15f;
    public float LandingPopMaxSeparationMps { get; init; } = 0.3f;
    public bool EnableLandingColliderSwap { get; init; } = true;
    public float MinAirborneSecondsBeforeLandingSwap { get; init; } = 0.08f;
    public float LandingColliderHoldSeconds { get; init; } = 0.2f;
}

public enum GameplayColliderTiltMode
{
    Upright = 0,
    SurfaceStabilized = 1,
}

public enum CollisionDetectionMode
{
    /// <summary>Things are met only where a physics step ends, so a fast body passes through thin ones.</summary>
    Discrete = 0,

    /// <summary>They are met all the way.</summary>
    ContinuousDynamic = 2,
}
