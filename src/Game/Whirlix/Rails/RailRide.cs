using Engine.Content;
using Engine.Physics;
using Environment;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>
/// Carries the whirlix along a rail, from where it gets on until it falls off or the rail ends. Nothing of the world stops it
/// there. A run rides each rail once.
/// </summary>
public sealed class RailRide : RunPart
{
    private readonly WhirlixMotion motion;
    private readonly WhirlixSteering steering;
    private readonly WhirlixRamps ramps;
    private readonly ColliderRig colliders;
    private readonly PhysicsWorld physics;
    private readonly SplineHandlingSO handling;
    private readonly RailSearch search;
    private readonly RailLean lean;
    private readonly HashSet<SpinnerSplinePath> ridden = [];
    private SpinnerSplinePath? path;
    private float distance;
    private float speed;
    private int direction = 1;
    private float seconds;

    /// <summary>Still in the mouth, or on the ramp.</summary>
    private bool isLedIn;

    /// <summary>From the rail's line to the whirlix.</summary>
    private Vector3 offset;
    private Vector3 offsetSpeed;

    public RailRide(
        WhirlixMotion motion, SurfaceTracker surface, WhirlixSteering steering, WhirlixRamps ramps,
        RampFlight flight, ColliderRig colliders, GameWorld world)
    {
        (this.motion, this.steering, this.ramps, this.colliders) = (motion, steering, ramps, colliders);
        physics = world.Get<PhysicsWorld>();
        handling = world.Settings<SplineHandlingSO>();
        search = new RailSearch(motion, surface, flight, handling, world);
        lean = new RailLean(handling, world.NewRandom());
    }

    public event Action? RailEntered;

    /// <summary>The whirlix has come through the mouth of a rail or over its ramp. Who falls onto one further on never does.</summary>
    public event Action? Arrived;

    public bool IsOn => path is not null;

    /// <summary>How near the whirlix is to falling off, 0 to 1.</summary>
    public float Danger => IsOn ? lean.Danger : 0;

    private Vector3 Travel => path!.Spline.TangentAt(distance) * direction;

    /// <summary>Gets onto a rail if one is there.</summary>
    public bool TryEnter()
    {
        if (search.Find(ridden) is not var (found, at))
            return false;

        ridden.Add(found);
        (path, distance, seconds, isLedIn) = (found, at, 0, at < found.RailStart);
        speed = motion.PlanarVelocity.Length();
        direction = Vector3.Dot(motion.PlanarVelocity, found.Spline.TangentAt(at)) < 0 ? -1 : 1;
        // To fly there in one step it would need a speed that counts as the highest of the run.
        if (handling.SettleSeconds <= 0)
            (motion.Body.Position, motion.Velocity) = (found.Spline.PositionAt(at), Travel * speed);

        offset = motion.Position - found.Spline.PositionAt(at);
        offsetSpeed = motion.Velocity - (Travel * speed);
        lean.Reset();
        colliders.PassThrough(Layers.SolidMask);
        RailEntered?.Invoke();
        return true;
    }

    /// <summary>Leaves only the speed along the rail. What brings the whirlix onto its line is nothing that a boost may keep up.</summary>
    public void Align() => motion.Velocity = Travel * speed;

    /// <param name="delta">Seconds of the step.</param>
    /// <param name="isBoosted">A boost has changed the velocity.</param>
    /// <param name="brake">In m/s², for a run that is being ended; 0 to gain speed as rails let one do.</param>
    public void Follow(float delta, bool isBoosted, float brake = 0)
    {
        if (path is not { IsRunning: true })
        {
            Leave();
            return;
        }

        seconds += delta;
        if (isBoosted)
            speed = MathF.Max(speed, Vector3.Dot(motion.Velocity, Travel));

        var push = Push();
        lean.Update(Speed.ToKmh(speed), push, push * Bend() > 0, delta);
        if (lean.IsFalling)
        {
            FallOff();
            return;
        }

        if (brake > 0)
            speed = MathF.Max(speed - (brake * delta), 0);
        else
            Accelerate(delta);

        Advance(delta);
    }

    public override void Reset()
    {
        ridden.Clear();
        Leave();
    }

    /// <summary>A won whirlix rides on.</summary>
    public override void EndRun(WhirlixPhase end)
    {
        if (end == WhirlixPhase.Stopped)
            Leave();
    }

    private float Push()
    {
        if (seconds < handling.SecondsWithoutLean || steering.Input is not { } input)
            return 0;

        var ahead = Travel.Planar().NormalizedOrZero();
        var push = Vector3.Dot(input.Direction, new Vector3(ahead.Z, 0, -ahead.X)) * input.Strength;
        return MathF.CopySign(Numbers.InverseLerp(handling.LeanDeadzone, 1, MathF.Abs(push)), push);
    }

    /// <summary>To which side the rail has turned just now: positive to the right, 0 where it is straight.</summary>
    private float Bend()
    {
        var before = path!.Spline.TangentAt(distance - (direction * speed * handling.BendSeconds)) * direction;
        var turned = Vectors.SignedAngle(before.Planar(), Travel.Planar(), Vector3.UnitY);
        return MathF.Abs(turned) < handling.LeastBendDeg ? 0 : turned;
    }

    private void Advance(float delta)
    {
        var spline = path!.Spline;
        distance += speed * delta * direction;
        if (distance <= 0 || distance >= spline.Length)
        {
            motion.Velocity = Travel * speed;
            // Less was no push on the rail either.
            if (MathF.Abs(steering.Stick.X) > handling.LeanDeadzone)
                steering.IgnoreHeld(handling.SecondsWithoutSteering);

            Leave();
            return;
        }

        if (isLedIn && distance >= path.RailStart)
            Arrive(path.Ramp);

        // The simulation takes the whirlix there, so that it moves as smoothly as anywhere.
        offset = Smoothing.Damp(offset, Vector3.Zero, ref offsetSpeed, handling.SettleSeconds, delta);
        motion.Velocity = (spline.PositionAt(distance) + offset - motion.Position) / delta;
        motion.Body.Accelerate(-physics.Gravity);
        Turn(delta);
    }

    private void Accelerate(float delta)
    {
        speed += MathF.Max(Speed.ToMps(path!.AccelerationKmhPerSec ?? handling.FollowAccelerationKmhPerSec), 0) * delta;
        if (isLedIn && path.Ramp is not null)
            speed += Speed.ToMps(handling.RampEntrySpeedBoostKmh) * speed * delta / path.RailStart;

        if (handling.FollowMaxSpeedKmh > 0)
            speed = MathF.Min(speed, Speed.ToMps(handling.FollowMaxSpeedKmh));
    }

    private void Arrive(ISpeedRamp? ramp)
    {
        isLedIn = false;
        Arrived?.Invoke();
        if (ramp is not null)
            ramps.Leave(ramp);
    }

    private void Turn(float delta)
    {
        var up = Vector3.Transform(Vector3.UnitY, path!.Spline.RotationAt(distance));
        var target = Rotations.Look(Travel, up) * Rotations.AngleAxis(-lean.Degrees, Vector3.UnitZ);
        motion.Turn(Rotations.Slerp(motion.Rotation, target, Smoothing.Share(motion.Handling.OrientationBlendRate, delta)));
    }

    private void FallOff()
    {
        var aside = Rotations.AngleAxis(MathF.CopySign(handling.ExitPeelAngleDeg, lean.Degrees), Vector3.UnitY);
        motion.Velocity = Vector3.Transform(Travel, aside) * speed;
        Leave();
    }

    private void Leave()
    {
        path = null;
        colliders.PassThrough(0);
    }
}
