using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>
/// How the whirlix moves. One file serves all whirlixes; a run reads it in every step and never writes it.
/// Rates are per second.
/// </summary>
[SettingsFile(DefaultResourcesPath)]
[UnusedFields(
    "steerAfterVisualLeanMinDot", "enableTerrainSeamGhostFilter", "terrainSeamEdgeBandMeters", "terrainSeamGhostAngleDeg",
    "terrainSeamNormalSnapAngleDeg", "terrainSeamMaxSeparationMps", "terrainSeamHopGuardSeconds")]
public sealed partial record WhirlixHandlingSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/WhirlixHandling";

    // Steering

    /// <summary>A stick that is pushed less, 0 to 1, counts as let go.</summary>
    [From(0, to: 1)]
    public float JoystickDeadzone { get; init; } = 0.12f;

    /// <summary>How sharply the whirlix steers up to <see cref="PathTurnCurvatureBlendStartSpeedKmh"/>. More steers more sharply.</summary>
    public float PathTurnCurvature { get; init; } = 0.4f;

    /// <summary>The same from <see cref="PathTurnCurvatureBlendEndSpeedKmh"/> on.</summary>
    public float PathTurnCurvatureHighSpeed { get; init; } = 0.4f;

    public float PathTurnCurvatureBlendStartSpeedKmh { get; init; } = 60;
    public float PathTurnCurvatureBlendEndSpeedKmh { get; init; } = 150;

    /// <summary>Between travel and target at full stick; 0 lifts the limit.</summary>
    public float MaxSteerAngleDeg { get; init; } = 45;

    /// <summary>The part of the steer angle that half a stick gives. Below 0.5 the stick is finer near its centre.</summary>
    public float SteerAngleMidStickFraction { get; init; } = 0.3f;

    public float VelocityAlignRate { get; init; } = 6;

    /// <summary>Slower than this nothing steers, and the travel direction is where the whirlix faces.</summary>
    public float MinSteerSpeedMps { get; init; } = 0.5f;

    /// <summary>On top of all this the whirlix steers less the faster it is.</summary>
    public bool ReduceSteerAtSpeed { get; init; } = true;

    /// <summary>The lower it is, the sooner.</summary>
    public float SteerSpeedFalloffReferenceMps { get; init; } = 12;

    /// <summary>So much of the steering is left at any speed, 0 to 1.</summary>
    public float MinSteerFractionAtHighSpeed { get; init; } = 0.4f;
    public bool UseCameraRelativeJoystick { get; init; } = true;

    // Whoever has lost the road and doesn't steer turns back to it

    /// <summary>As if the stick were pushed so far, 0 to 1. 0 leads nobody back.</summary>
    public float WayBackStick { get; init; }

    /// <summary>From the road's edge to where the way back begins.</summary>
    public float WayBackFromMeters { get; init; } = 5;

    /// <summary>From the road's edge to where it leads back with all of <see cref="WayBackStick"/>.</summary>
    public float WayBackFullMeters { get; init; } = 15;

    /// <summary>It leads to where the road is after so long. More brings whoever comes back to it later.</summary>
    public float WayBackSeconds { get; init; } = 1.5f;

    /// <summary>But at least so far ahead.</summary>
    public float WayBackMinMeters { get; init; } = 20;

    /// <summary>The same as <see cref="WayBackStick"/> in the flight after a ramp, also above the road, so that it ends there.</summary>
    public float FlightBackStick { get; init; }

    // Heading and lean of the body

    /// <summary>Forward, with speed. How the drawn whirlix leans in curves is up to SpinnerSurfaceMotionProfile.</summary>
    public float MaxLeanAngleDeg { get; init; } = 14;
    public float LeanReferenceSpeedKmh { get; init; } = 60;
    public float MinSpeedKmhForLean { get; init; } = 5;

    /// <summary>How fast the body turns to its heading, on rails too.</summary>
    public float OrientationBlendRate { get; init; } = 10;

    /// <summary>How far the heading bends from the travel direction to the stick.</summary>
    public float SteerLeanWeight { get; init; } = 0.72f;

    public float SteerLeanEaseRate { get; init; } = 3.5f;

    /// <summary>Keeps the body upright on the smoothed ground normal in the air too, where world up rules otherwise.</summary>
    public bool UseSurfaceAlignedLean { get; init; }

    // What is drawn

    public float VisualSpinMinSpeedKmh { get; init; } = 10;
    public float VisualSpinMaxSpeedKmh { get; init; } = 150;
    public float VisualSpinMinRpm { get; init; } = 20;
    public float VisualSpinMaxRpm { get; init; } = 300;

    /// <summary>The drawn top begins to tip below this speed.</summary>
    public float TipStartSpeedKmh { get; init; } = 5;

    public float MaxTipAngleDeg { get; init; } = 75;
    public float StoppedTipRampRate { get; init; } = 8;

    /// <summary>Below this speed physics takes over the tipping; 0 never hands it over.</summary>
    public float TipPhysicsSettleSpeedKmh { get; init; } = 4;

    /// <summary>Before that nothing tips, since a launch begins slowly too.</summary>
    public float TipPhysicsSettleMinSecondsAfterLaunch { get; init; } = 0.6f;

    public float BlendPathTurnCurvature(float speedKmh, float low, float high)
    {
        var start = PathTurnCurvatureBlendStartSpeedKmh;
        var end = MathF.Max(PathTurnCurvatureBlendEndSpeedKmh, start + 0.01f);
        return Numbers.Lerp(low, high, (speedKmh - start) / (end - start));
    }

    /// <summary>The part of the largest steer angle for a stick from 0 to 1: a power curve through the middle fraction.</summary>
    public float SteerStickFraction(float stick)
    {
        stick = Numbers.Clamp01(stick);
        var middle = Math.Clamp(SteerAngleMidStickFraction, 0.05f, 0.5f);
        return Numbers.Approximately(middle, 0.5f) ? stick : MathF.Pow(stick, MathF.Log(middle) / MathF.Log(0.5f));
    }

    public float VisualSpinRpm(float speedKmh) =>
        Numbers.Remap(speedKmh, VisualSpinMinSpeedKmh, VisualSpinMaxSpeedKmh, VisualSpinMinRpm, VisualSpinMaxRpm);

    public float VisualSpinDegreesPerSecond(float speedKmh) =>
        WhirlixVisualSpinRate.DegreesPerSecondFromRpm(VisualSpinRpm(speedKmh));
}
