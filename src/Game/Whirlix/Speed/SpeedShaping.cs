using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Keeps a run going down the course, at the speed that the level and its upgrades allow.</summary>
public sealed class SpeedShaping(WhirlixMotion motion, GroundProbe ground, WhirlixSteering steering, PhysicsWorld physics) : RunPart
{
    private Vector3 launchDirection = Vector3.UnitZ;
    private float maxSpeedKmh;
    private float capDeceleration;
    private float coastDragRate;
    private float allowanceKmh;

    public override void BeginRun(in RunStart run)
    {
        launchDirection = run.Direction;
        maxSpeedKmh = run.Stats?.GetMaxSpeedKmh(run.SpinnerLevel) ?? 0;
        capDeceleration = run.Stats?.GetMaxSpeedCapDecelerationMps2(run.SpinnerLevel) ?? 0;
        coastDragRate = run.Stats?.GetLinearDampingBonus(run.SpinnerLevel) ?? 0;
        allowanceKmh = 0;
    }

    /// <summary>Lets the rest of the run be this fast, although the level's top speed is lower. Ramps may do that.</summary>
    public void Allow(float speedKmh) => allowanceKmh = MathF.Max(allowanceKmh, speedKmh - maxSpeedKmh);

    public void ClampBackwardVelocity(float delta)
    {
        if (motion.Handling.EnableBackwardVelocityClamp)
        {
            motion.PlanarVelocity = ForwardCone.Clamp(
                motion.PlanarVelocity, launchDirection, ground.Slope, steering.Input, motion.Handling, delta);
        }
    }

    public void ApplyDownhillAssist(bool isOnGround)
    {
        if (isOnGround && motion.SpeedKmh > motion.Handling.CreepTopSpeedKmh)
            motion.Body.Accelerate(SpeedRules.DownhillAssist(
                motion.PlanarVelocity, ground.Slope, physics.Gravity.Length(), motion.Handling));
    }

    /// <param name="bonusKmh">By how much a boost lifts the top speed. Without a top speed there is no cap.</param>
    public void ApplySpeedCap(float bonusKmh)
    {
        if (maxSpeedKmh > 0)
            motion.Body.Accelerate(SpeedRules.CapBrake(motion.PlanarVelocity, maxSpeedKmh + allowanceKmh + bonusKmh, capDeceleration));
    }

    public void ApplyCoastDrag(float delta) => motion.PlanarVelocity *=
        SpeedRules.CoastDrag(motion.PlanarVelocity, ground.Slope, coastDragRate, motion.Handling, delta);
}
