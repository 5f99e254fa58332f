using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>How a whirlix gets onto a rail, rides it and falls off.</summary>
[SettingsFile("WhirlixSettings/SplineHandling")]
[UnusedFields("rampEntryAllowExceedMaxSpeedCap")]
public sealed record SplineHandlingSO
{
    // Lean

    /// <summary>Degrees a second with the stick fully to a side, and back upright without it.</summary>
    [From(0)]
    public float LeanSensitivityDeg { get; init; } = 90;

    /// <summary>A whirlix that leans this far falls off; 0 lets none fall.</summary>
    public float LeanFallAngleDeg { get; init; } = 45;

    /// <summary>From here on sparks and a screech tell that it is about to fall.</summary>
    public float LeanWarnAngleDeg { get; init; } = 15;

    /// <summary>Whoever pushes into the bend of a rail leans so far and holds on. 0 counts each push alike.</summary>
    public float BendLeanDeg { get; init; }

    /// <summary>For so long a bend goes on to count behind it. Players see it late, and still push when it is over.</summary>
    public float BendSeconds { get; init; } = 0.4f;

    /// <summary>A rail that has turned less in that time is straight.</summary>
    public float LeastBendDeg { get; init; } = 2;

    /// <summary>After getting on, the stick leans nobody for so long, as a player who has steered into the mouth still pushes it.</summary>
    public float SecondsWithoutLean { get; init; }

    /// <summary>A smaller push to a side, 0 to 1, leans nobody either. The view turns later than the rail, so ahead is never quite ahead.</summary>
    [From(0, to: 1)]
    public float LeanDeadzone { get; init; }

    /// <summary>By how much the way of a fall turns away from the rail.</summary>
    [From(0)]
    public float ExitPeelAngleDeg { get; init; } = 20;

    /// <summary>
    /// Behind the end of a rail, a stick that is still pushed to the same side, by more than <see cref="LeanDeadzone"/>, steers nobody for so long.
    /// Whoever lets go and pushes anew steers at once.
    /// </summary>
    [From(0)]
    public float SecondsWithoutSteering { get; init; }

    /// <summary>Who runs into a rail's side or a post is turned aside. Otherwise they are only seen.</summary>
    public bool TurnsOthersAside { get; init; }

    // Getting on. Distances are from the nearest point of the rail, rising and falling are relative to its slope.

    /// <summary>Seconds from one search for a rail to the next; 0 searches in each physics step.</summary>
    [From(0)]
    public float SearchInterval { get; init; } = 0.05f;

    /// <summary>In about this time what comes from aside or from above is on the rail's line; 0 puts it there at once.</summary>
    [From(0)]
    public float SettleSeconds { get; init; }

    public float MinSnapSpeedKmh { get; init; } = 5;
    public float SnapMaxAscendMps { get; init; } = 0.15f;
    public float SnapPlanarRadius { get; init; } = 0.85f;
    public float SnapMaxCaptureHeight { get; init; } = 4;
    public float SnapMinHeightAbove { get; init; } = 0.25f;
    public float SnapMinDescendMps { get; init; } = 1;

    /// <summary>Whoever comes from a ramp can land on a rail, too.</summary>
    public bool SnapFromFlights { get; init; }

    // The same for a whirlix that comes along the ground.

    /// <summary>0 for the one above.</summary>
    public float SnapGroundPlanarRadius { get; init; }

    public float SnapGroundMaxHeightAbove { get; init; } = 1;
    public float SnapGroundApproachAngleDeg { get; init; } = 40;

    // Speed

    /// <summary>Gained on the way up a ramp that leads onto a rail.</summary>
    [From(0)]
    public float RampEntrySpeedBoostKmh { get; init; } = 5;

    /// <summary>What a whirlix gains in each second on a rail.</summary>
    public float FollowAccelerationKmhPerSec { get; init; } = 20;

    /// <summary>A faster whirlix is slowed down to this, boosted or not; 0 for no limit.</summary>
    public float FollowMaxSpeedKmh { get; init; }

    // A whirlix that is too slow tips over.

    public bool EnableLowSpeedAutoTip { get; init; } = true;
    public float LowSpeedAutoTipThresholdKmh { get; init; } = 15;
    public float LowSpeedAutoTipDurationSec { get; init; } = 1.2f;

    /// <summary>Without keys it tips evenly.</summary>
    public Curve LowSpeedAutoTipEase { get; init; } = Curve.EaseInOut(0, 0, 1, 1);

    public float GroundRadius => SnapGroundPlanarRadius > 0 ? SnapGroundPlanarRadius : SnapPlanarRadius;
}
