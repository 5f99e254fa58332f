using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>How a whirlix gets onto a rail, rides it and falls off.</summary>
[SettingsFile("WhirlixSettings/SplineHandling")]
public sealed record SplineHandlingSO
{
    // Lean

    /// <summary>Degrees a second with the stick fully to a side, and back upright without it.</summary>
    public float LeanSensitivityDeg { get; init; } = 90;

    /// <summary>A whirlix that leans this far falls off; 0 lets none fall.</summary>
    public float LeanFallAngleDeg { get; init; } = 45;

    /// <summary>Whoever pushes into the bend of a rail leans so far and holds on. 0 counts each push alike.</summary>
    public float BendLeanDeg { get; init; }

    /// <summary>By how much the way of a fall turns away from the rail.</summary>
    public float ExitPeelAngleDeg { get; init; } = 20;

    // Getting on. Distances are from the nearest point of the rail, rising and falling are relative to its slope.

    public float MinSnapSpeedKmh { get; init; } = 5;
    public float SnapMaxAscendMps { get; init; } = 0.15f;
    public float SnapPlanarRadius { get; init; } = 0.85f;
    public float SnapMaxCaptureHeight { get; init; } = 4;
    public float SnapMinHeightAbove { get; init; } = 0.25f;
    public float SnapMinDescendMps { get; init; } = 1;

    // The same for a whirlix that comes along the ground.

    /// <summary>0 for the one above.</summary>
    public float SnapGroundPlanarRadius { get; init; }

    public float SnapGroundMaxHeightAbove { get; init; } = 1;
    public float SnapGroundApproachAngleDeg { get; init; } = 40;

    // Speed

    /// <summary>Gained on the way up a ramp that leads onto a rail.</summary>
    public float RampEntrySpeedBoostKmh { get; init; } = 5;

    public float FollowAccelerationKmhPerSec { get; init; } = 20;

    /// <summary>The rail makes no whirlix faster than this, and one that comes faster keeps its speed. 0 for no limit.</summary>
    public float FollowMaxSpeedKmh { get; init; }

    // A whirlix that is too slow tips over.

    public bool EnableLowSpeedAutoTip { get; init; } = true;
    public float LowSpeedAutoTipThresholdKmh { get; init; } = 15;
    public float LowSpeedAutoTipDurationSec { get; init; } = 1.2f;
    public Curve LowSpeedAutoTipEase { get; init; } = Curve.EaseInOut(0, 0, 1, 1);

    public float GroundRadius => SnapGroundPlanarRadius > 0 ? SnapGroundPlanarRadius : SnapPlanarRadius;
}
