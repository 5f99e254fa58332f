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
    Snow,
    Ice,
    Rail,
    Air,
}

/// <summary>Chooses the ground for all that sounds and vibrates with it. A short hop or a short stop doesn't interrupt it.</summary>
public sealed class RunGroundSelector(WhirlixController whirlix, float minSpeedKmh)
{
    private const double HoldSeconds = 0.2;

    private readonly GrassCuttingGate mowing = new(whirlix, minSpeedKmh);
    private RunGround held;
    private double heldUntil;

    /// <summary>For the present frame.</summary>
    public RunGround Choose()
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
            (held, heldUntil) = (mowing.Evaluate() ? RunGround.Mowing : GroundOf(whirlix.CurrentSurfaceType), clock.Time + HoldSeconds);
        else if (clock.Time > heldUntil)
            held = whirlix.IsAirborne ? RunGround.Air : RunGround.None;

        return held;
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
