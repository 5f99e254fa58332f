using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>How a run comes to its end.</summary>
public sealed partial record WhirlixHandlingSO
{
    // Coming to rest

    [From(0)]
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

    // A whirlix that has lost its speed up a hillside rolls down again, hardly any farther than it was

    /// <summary>Ends a run where the whirlix turns back.</summary>
    public bool EnableHillsideStop { get; init; }

    public float HillsideStopMinSlopeDeg { get; init; } = 15;

    /// <summary>Steeper ones give a whirlix enough speed to go on with.</summary>
    public float HillsideStopMaxSlopeDeg { get; init; } = 35;

    /// <summary>The share of the way down that may lead along the course, 0 to 1. With more of it, it's a descent.</summary>
    public float HillsideStopMaxAlongCourse { get; init; } = 0.5f;

    // After the end

    /// <summary>How fast a whirlix that has stopped on a slope may roll on; 0 lets it roll freely.</summary>
    public float StoppedRollMps { get; init; }

    /// <summary>On flatter ground it topples undisturbed.</summary>
    public float StoppedRollMinSlopeDeg { get; init; } = 8;

    /// <summary>The share of its speed that a won whirlix loses at first, a second. It also ends a boost. With 0 both go on.</summary>
    [From(0)]
    public float WonDragPerSecond { get; init; }

    // Extra friction shortly before the end, so that a run does not peter out

    public bool EnableStoppedFriction { get; init; } = true;
    public float StoppedFrictionMaxSpeedKmh { get; init; } = 20;

    [From(0)]
    public float StoppedFrictionMinExtraDynamicFriction { get; init; } = 0.05f;

    [From(0)]
    public float StoppedFrictionMaxExtraDynamicFriction { get; init; } = 0.4f;

    /// <summary>The speed at which stopping becomes possible and above which descents help.</summary>
    public float CreepTopSpeedKmh => MathF.Max(StopSpeedKmh, StopBreakSpeedKmh);
}
