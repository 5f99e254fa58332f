using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>The order of a physics step. What influences the motion has its line here and its rules in a class of its own.</summary>
public sealed partial class WhirlixController : IPhysicsStep, ILateUpdate, IContactListener
{
    /// <summary>What moves the whirlix in each step; null while nothing does.</summary>
    private Action<float>? move;

    private bool isBeingThrown;

    public void PhysicsStep()
    {
        if (move is null)
        {
            Stunt.TurnUpright(Clock.FixedDelta);
            LogStop();
            return;
        }

        motion.BeginStep();
        if (isBeingThrown && motion.SpeedKmh > 0)
        {
            isBeingThrown = false;
            Thrown?.Invoke(motion.SpeedKmh);
        }

        ground.Update(Clock.FixedDelta);
        Surface.Probe();
        move(Clock.FixedDelta);
        Surface.Update(Clock.FixedDelta);
        Terrain.Update(Clock.FixedDelta);
        Report(Clock.FixedDelta);
        if (!IsOnRail)
            landingSweep.Apply(Clock.FixedDelta);

        motion.EndStep();
        LogStop();
    }

    public void LateUpdate()
    {
        if (disassembly.IsBroken)
            return;

        visuals.Tick(GetPlanarSpeedKmh(), IsCoasting ? WhirlixPhase.Spinning : Phase, Handling, World.Clock.Delta, isUpright: IsOnRail);
        if (visuals.Parts is { } parts)
            Stunt.Show(parts, World.Clock.StepFraction);
    }

    public void ContactBegan(in Contact contact)
    {
        if (move is null)
            return;

        foreach (var part in runParts)
            part.ContactBegan(contact);

        if (IsSpinning && impacts.IsBreaking(contact) && Crash is { } crash)
            Disassemble(crash.Away, crash.Approach);
    }

    public void ContactStayed(in Contact contact)
    {
        if (move is null)
            return;

        foreach (var part in runParts)
            part.ContactStayed(contact);
    }

    private void Run(float delta)
    {
        if (IsOnRail || Rail.TryEnter())
        {
            Ride(delta);
            return;
        }

        Bumper.Apply();
        Ramps.Update();
        Skip.Update(delta);
        shaping.ClampBackwardVelocity(delta);
        TipOver(delta);
        Steer(delta);
        shaping.ClampBackwardVelocity(delta);
        shaping.ApplyDownhillAssist(IsOnGround);
        shaping.ApplySpeedCap(Boost.SpeedCapBonusKmh);
        heading.Apply(delta);
        colliderTilt.Apply(heading.Travel, delta);
        SwapLandingColliders(delta);
        shaping.ApplyCoastDrag(delta);
        Boost.CountDown(delta);
        Boost.Apply(delta);
        adherence.Update(delta);
        Flight.Update(delta, contacts.IsRecent);
        downforce.Apply();
        DoStunt(delta);
        EndWhenDone(delta);
    }

    /// <summary>After a win: it comes to rest before the result covers it.</summary>
    private void RollOut(float delta)
    {
        Run(delta);
        motion.PlanarVelocity *= 1 - Smoothing.Share(Handling.WonDragPerSecond, delta);
    }

    private void Ride(float delta)
    {
        Stunt.TurnUpright(delta);
        Skip.Wait(delta);
        Boost.CountDown(delta);
        if (Boost.IsBoostActive)
            Rail.Align();

        Boost.Apply(delta);
        adherence.Update(delta);
        Flight.Update(delta, isOnGround: true);
        Rail.Follow(delta, Boost.IsBoostActive);
        SwapLandingColliders(delta);
        if (!IsOnRail)
        {
            heading.Reset();
            slide.Reset();
        }

        EndWhenDone(delta);
    }

    private void TipOver(float delta)
    {
        if (tip.IsSettling && motion.SpeedKmh >= Handling.StopFailsafeSpeedKmh)
            StandUp();

        if (!tip.Update(delta))
            return;

        visuals.HoldTip();
        landingSwap.Reset();
        RefreshColliderStates();
    }

    /// <summary>A whirlix that tips over, or is braked to its end, goes on after all: a boost or a steep descent has made it fast again.</summary>
    private void StandUp()
    {
        if (!IsSpinning)
            return;

        move = Run;
        stopDetector.Reset();
        hillside.Reset();
        tip.Reset();
        visuals.ReleaseTip();
        RefreshColliderStates();
    }

    private void Steer(float delta)
    {
        if (!IsSpinning || tip.IsSettling)
            return;

        var before = motion.Velocity;
        steering.Apply(heading.Travel, delta);
        slide.Apply(before, delta);
    }

    private void SwapLandingColliders(float delta)
    {
        if (!tip.IsSettling && colliders.HasLandingSet && landingSwap.Update(IsOnGround, delta, Handling))
            RefreshColliderStates();
    }

    private void DoStunt(float delta)
    {
        if (Stunt.Update(delta) && IsSpinning)
            Disassemble(motion.PlanarVelocity, motion.PlanarVelocity);
    }

    private void EndWhenDone(float delta)
    {
        if (!IsSpinning || TryWin())
            return;

        var decision = !IsOnRail && hillside.Update(delta)
            ? StopDecision.Brake
            : stopDetector.Update(motion.SpeedKmh, motion.PeakSpeedKmh, delta, Handling);
        if (decision == StopDecision.GoOn)
            return;

        if (GameLog.IsEnabled)
            GameLog.Info($"[StopDetect] {decision} at {DistanceSinceLaunch:F1} m, {stopDetector.Describe(Handling)}");

        if (decision == StopDecision.Stop)
            StopIfNotWon();
        else
            move = BrakeToRest;
    }

    private void BrakeToRest(float delta)
    {
        Stunt.TurnUpright(delta);
        var (planar, brake) = (motion.PlanarVelocity, Handling.StopFailsafeDecelerationMps2);
        // On a hillside it would otherwise gain more between two steps than the brake takes.
        var speed = MathF.Min(planar.Length(), motion.StepEndVelocity.Planar().Length()) - (brake * delta);
        if (speed <= Speed.ToMps(Handling.StopSpeedKmh) || brake <= 0)
        {
            StopIfNotWon();
            return;
        }

        if (IsOnRail)
            Rail.Follow(delta, isBoosted: false, brake);
        else
            motion.PlanarVelocity = Vector3.Normalize(planar) * speed;

        TryWin();
    }

    /// <summary>After a fail that lets the whirlix go on.</summary>
    private void Coast(float delta)
    {
        Stunt.TurnUpright(delta);
        if (coast.Update(delta))
        {
            EndCoast();
            return;
        }

        shaping.ApplyCoastDrag(delta);
        heading.Apply(delta);
        colliderTilt.Apply(heading.Travel, delta);
        adherence.Update(delta);
    }

    private void EndCoast()
    {
        coast.End();
        if (coast.Fail is { Disassembly: { } water, SurfaceHeight: { } surface })
        {
            Disassemble(LastRunResult.Current.EndDirection, motion.Velocity, water.ScatterSettings);
            disassembly.Sink(water, surface);
            return;
        }

        Rest();
        RefreshColliderStates();
    }

    private void LogStop()
    {
        if (!stopLog.IsOn || IsDisassembled)
            return;

        var isBraking = move == BrakeToRest;
        if (isBraking || !IsOnRail)
            stopLog.Write(Phase, isBraking);
    }

    private void Report(float delta)
    {
        if (Phase == WhirlixPhase.Stopped)
            return;

        Services.Progress?.Tick(this, delta);

        // A won whirlix rolls on; counting it further would overwrite the distance that was just recorded.
        if (!IsSpinning)
            return;

        Services.AirTime?.Step(this, delta);
        CountDistance();
    }

    private void CountDistance()
    {
        reach.Update();
        Services.Distance?.UpdateLive(this);
    }
}
