using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Moves a failed whirlix on after the end of its run: it coasts until it rests, and in water it sinks until it is deep enough
/// to break apart.
/// </summary>
public sealed class FailCoast(WhirlixMotion motion, PhysicsWorld physics) : RunPart
{
    private const float LeastWaitSeconds = 0.05f;

    private float waitSeconds;
    private float stopSeconds;

    public bool IsActive { get; private set; }

    /// <summary>The fail of this run, also when the coast is over. Null without one.</summary>
    public RunFail? Fail { get; private set; }

    public void Begin(RunFail fail) => (Fail, IsActive, waitSeconds, stopSeconds) = (fail, true, 0, 0);

    /// <summary>Brakes the whirlix, and tells whether its way ends here.</summary>
    public bool Update(float delta)
    {
        motion.PlanarVelocity *= MathF.Exp(-Fail!.CoastDragBonus * delta);
        Sink(delta);
        waitSeconds += delta;
        // Who sinks or falls straight down doesn't lie still.
        stopSeconds = motion.Velocity.Length() < Speed.ToMps(motion.Handling.StopSpeedKmh) ? stopSeconds + delta : 0;
        return stopSeconds >= motion.Handling.StopHoldSeconds
            || (Fail.Disassembly is { } water && (IsDeepEnough(water) || waitSeconds >= MathF.Max(water.MaxWaitSeconds, LeastWaitSeconds)));
    }

    public void End() => IsActive = false;

    public override void Reset() => (Fail, IsActive) = (null, false);

    private bool IsDeepEnough(WhirlixUnderwaterDisassemblySO water) =>
        motion.Position.Y <= Fail!.SurfaceHeight - MathF.Max(water.SubmergeDepthMeters, 0);

    private void Sink(float delta)
    {
        if (Fail is not { SurfaceHeight: { } surface, Disassembly: { SinkMps: > 0 } water } || motion.Position.Y >= surface)
            return;

        motion.Body.Accelerate(-physics.Gravity);
        var velocity = motion.Velocity;
        motion.Velocity = velocity with { Y = Numbers.Lerp(velocity.Y, -water.SinkMps, Smoothing.Share(water.PlungeRate, delta)) };
    }
}
