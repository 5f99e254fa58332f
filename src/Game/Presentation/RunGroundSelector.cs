using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Presentation;

/// <summary>What the whirlix runs over, as one hears and feels it.</summary>
public enum RunGround
{
    /// <summary>It stands, creeps or has no run.</summary>
    None,
    Grass,

    /// <summary>Grass that it cuts.</summary>
    Mowing,
    Sand,
    Stones,
    Asphalt,
    Wood,

    /// <summary>Asphalt or wood that only begins below the whirlix. What was heard and felt of softer ground ends at once.</summary>
    RoadEdge,
    Snow,
    Ice,
    Rail,
    Air,
}

/// <summary>Chooses the ground for all that sounds and vibrates with it. A short hop or a short stop doesn't interrupt it.</summary>
public sealed class RunGroundSelector(WhirlixController whirlix)
{
    private const double HoldSeconds = 0.2;

    private readonly GrassCuttingGate mowing = new(whirlix);
    private RunGround held;
    private double heldUntil;

    /// <summary>For the present frame.</summary>
    /// <param name="minSpeedKmh">Slower, the whirlix only creeps.</param>
    public RunGround Choose(float minSpeedKmh)
    {
        var clock = whirlix.World.Clock;
        if (!whirlix.IsSpinning || clock.TimeScale == 0)
        {
            mowing.Reset();
            return held = RunGround.None;
        }

        if (whirlix.IsOnRail)
            (held, heldUntil) = (RunGround.Rail, clock.Time);
        else if (whirlix.IsOnGround && whirlix.GetPlanarSpeedKmh() >= minSpeedKmh)
            (held, heldUntil) = (mowing.Evaluate(minSpeedKmh) ? RunGround.Mowing : GroundBelow(), clock.Time + HoldSeconds);
        else if (clock.Time > heldUntil)
            held = whirlix.IsAirborne ? RunGround.Air : RunGround.None;

        return held;
    }

    /// <summary>For the log: why nothing of the ground is heard or felt.</summary>
    public string DescribeBlockReason(float minSpeedKmh)
    {
        var (phase, speed) = (whirlix.Phase, whirlix.GetPlanarSpeedKmh());
        var (committed, live) = (whirlix.CurrentSurfaceType, whirlix.CurrentSurfaceSample.Type);
        return !whirlix.IsSpinning ? $"phase={phase}"
            : held == RunGround.RoadEdge ? $"asphaltInterrupt committed={committed} liveSample={live}"
            : !whirlix.IsOnGround ? $"groundedForSurface=false committed={committed}"
            : speed < minSpeedKmh ? $"speed={speed:0.#}<{minSpeedKmh} phase={phase} committed={committed} liveSample={live}"
            : $"surface={committed} liveSample={live} phase={phase} speed={speed:0.#}";
    }

    private RunGround GroundBelow()
    {
        var (committed, live) = (whirlix.CurrentSurfaceType, whirlix.CurrentSurfaceSample.Type);
        return live.IsAsphaltFamily() && !committed.IsAsphaltFamily() ? RunGround.RoadEdge : GroundOf(committed);
    }

    private static RunGround GroundOf(WhirlixSurfaceType surface) => surface switch
    {
        WhirlixSurfaceType.Grass => RunGround.Grass,
        WhirlixSurfaceType.Sand or WhirlixSurfaceType.Sand_Hard => RunGround.Sand,
        WhirlixSurfaceType.Dirt or WhirlixSurfaceType.Rock or WhirlixSurfaceType.Mud => RunGround.Stones,
        WhirlixSurfaceType.Asphalt => RunGround.Asphalt,
        WhirlixSurfaceType.Asphalt_2 => RunGround.Wood,
        WhirlixSurfaceType.Snow => RunGround.Snow,
        WhirlixSurfaceType.Ice => RunGround.Ice,
        _ => RunGround.None,
    };
}
