/*
 * Moves an unbroken whirlix through one fixed step and passes physics contacts to the parts that
 * use them. PhysicsStep first probes the ground, then either runs the full chain of influences or,
 * once isBraking is set, only slows the body. Surface, friction, reports and the landing sweep
 * follow from the result. Either branch can end the run in mid-step, so Report checks the phase
 * again.
 */
using Engine.Physics;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>The order of a physics step. What influences the motion has its line here and its rules in a class of its own.</summary>
public sealed partial class WhirlixController : IPhysicsStep, ILateUpdate, IContactListener
{
    private readonly StopDetector stopDetector = new();
    private readonly LandingColliderSwap landingSwap = new();
    /// <summary>
    /// Set when the stop detector asks for a brake; following steps then skip Run, so the detector,
    /// steering and boost stand still until rest, a win or a reset clears it.
    /// </summary>
    private bool isBraking;

    public void PhysicsStep()
    {
        if (!Phase.IsMoving() || disassembly.IsBroken)
            return;

        motion.BeginStep();
        ground.Update(Clock.FixedDelta);
        surface.Probe();
        if (isBraking)
            BrakeToRest(Clock.FixedDelta);
        else
            Run(Clock.FixedDelta);

        surface.Update(IsOnGround);
        terrain.Update(Clock.FixedDelta);
        Report(Clock.FixedDelta);
        landingSweep.Apply(Clock.FixedDelta);
        motion.EndStep();
    }

    public void LateUpdate()
    {
        if (!disassembly.IsBroken)
            visuals.Tick(GetPlanarSpeedKmh(), Phase, Handling, World.Clock.Delta);
    }

    public void ContactBegan(in Contact contact)
    {
        contacts.Record(contact, motion.Step, Handling);
        RampEntry.KeepSpeed(contact, motion);
        if (boost.IsActive && !ImpactJudge.IsGroundLike(contact, Handling))
            boost.Interrupt();

        // Only a spinning whirlix breaks on impact, so one that has already won keeps rolling
        // whole.
        if (IsSpinning && impacts.IsBreaking(contact, out var approach))
            Disassemble(approach, approach);
    }

    public void ContactStayed(in Contact contact) => contacts.Record(contact, motion.Step, Handling);

    private void Run(float delta)
    {
        shaping.ClampBackwardVelocity(delta);
        TipOver(delta);
        Steer(delta);
        // Clamped again because tipping and steering may have changed the velocity since the first
        // call. The cap comes after the downhill assist, so it covers that gain too, while speed
        // from the boost below meets the cap only in the next step.
        shaping.ClampBackwardVelocity(delta);
        shaping.ApplyDownhillAssist(IsOnGround);
        shaping.ApplySpeedCap(boost.SpeedCapBonusKmh);
        heading.Apply(delta);
        colliderTilt.Apply(heading.Travel, delta);
        SwapLandingColliders(delta);
        shaping.ApplyCoastDrag(delta);
        boost.CountDown(delta);
        boost.Apply(delta);
        adherence.Update(delta);
        downforce.Apply();
        EndWhenDone(delta);
    }

    private void TipOver(float delta)
    {
        if (!tip.Update(delta))
            return;

        visuals.HoldTip();
        landingSwap.Reset();
        RefreshColliderStates();
    }

    private void Steer(float delta)
    {
        if (IsSpinning && !tip.IsSettling)
            steering.Apply(heading.Travel, delta);
    }

    private void SwapLandingColliders(float delta)
    {
        // The swap's own update runs only if both earlier conditions hold, and colliders are
        // chosen anew only when it returns true.
        if (!tip.IsSettling && colliders.HasLandingSet && landingSwap.Update(IsOnGround, delta, Handling))
            RefreshColliderStates();
    }

    private void EndWhenDone(float delta)
    {
        // Winning is tried first, so a whirlix that reaches the win distance as it comes to rest
        // has won.
        if (!IsSpinning || TryWin())
            return;

        var decision = stopDetector.Update(motion.SpeedKmh, motion.PeakSpeedKmh, delta, Handling);
        if (decision == StopDecision.GoOn)
            return;

        if (GameLog.IsEnabled)
            GameLog.Info($"[StopDetect] {decision} at {DistanceSinceLaunch:F1} m, {stopDetector.Describe(Handling)}");

        if (decision == StopDecision.Stop)
            StopIfNotWon();
        else
            isBraking = true;
    }

    private void BrakeToRest(float delta)
    {
        var planar = motion.PlanarVelocity;
        // With a deceleration of 5 and a delta of 0.02, 2 m/s becomes 1.9. A deceleration of zero
        // or less goes straight to the stop below.
        var speed = planar.Length() - (Handling.StopFailsafeDecelerationMps2 * delta);
        if (speed > Speed.ToMps(Handling.StopSpeedKmh) && Handling.StopFailsafeDecelerationMps2 > 0)
        {
            motion.PlanarVelocity = Vector3.Normalize(planar) * speed;
            // A win ends braking, and the next step goes through Run again.
            isBraking = !TryWin();
            return;
        }

        isBraking = false;
        StopIfNotWon();
    }

    private void Report(float delta)
    {
        Services.Progress?.Tick(this, delta);

        // A won whirlix rolls on; counting it further would overwrite the distance that was just recorded.
        if (!IsSpinning)
            return;

        Services.AirTime?.Step(this, delta);
        Services.Distance?.UpdateLive(this);
    }
}
