using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Makes ramps worth their detour. Who rides up one keeps the speed that he came with and gets some on top, once a run for
/// each ramp, until he flies off its lip. Its walls only turn a whirlix aside.
/// </summary>
public sealed class WhirlixRamps(WhirlixMotion motion, GroundContacts contacts, SpeedShaping shaping, RampFlight flight) : RunPart
{
    private const int StepsToTakeOff = 3;

    /// <summary>Flatter ones only carry.</summary>
    private const float LeastJumpDegrees = 8;

    /// <summary>Of the steepest part of any ramp's surface, towards the ramp's own up.</summary>
    private const float SteepestUp = 0.85f;

    private const int Never = 1_000_000;

    private readonly HashSet<ISpeedRamp> boosted = [];
    private readonly HashSet<ISpeedRamp> jumped = [];
    private ISpeedRamp? ramp;
    private Vector3 up = Vector3.UnitY;
    private float heldSpeed;
    private long touchedStep = -Never;
    private long leftStep = -Never;

    /// <summary>Whether the whirlix is on a ramp, which then decides how fast it is.</summary>
    public bool IsHolding => ramp is not null;

    /// <summary>How much wider the run is seen right after a ramp; null at other times.</summary>
    public ViewKick? ViewKick => (motion.Step - leftStep) * Clock.FixedDelta <= motion.Handling.RampFovKickHoldSeconds
        ? new(motion.Handling.RampFovKickBonusDegrees, motion.Handling.RampFovKickBlendInSeconds, motion.Handling.RampFovKickBlendOutSeconds)
        : null;

    public void Update()
    {
        // What a ramp throws up flies until it touches other ground.
        motion.IsThrown |= contacts.WasRamp || IsHolding;
        if (!IsHolding)
            return;

        var stepsAgo = motion.Step - touchedStep;
        if (stepsAgo <= 1)
            motion.Velocity = motion.Velocity.ProjectOnPlane(up).NormalizedOrZero() * heldSpeed;
        else if (stepsAgo > StepsToTakeOff || contacts is { IsTouching: true, WasRamp: false })
            ramp = null;
        else if (stepsAgo == StepsToTakeOff)
            Jump();
    }

    /// <summary>Ends the ride up a ramp, with all that players see and hear of it. A rail that begins at its lip calls this.</summary>
    public void Leave(ISpeedRamp left)
    {
        ramp = null;
        leftStep = motion.Step;
        if (!jumped.Add(left))
            return;

        left.TakeOff(motion.Position, motion.Velocity);
        GameEvents.RampJumped?.Invoke();
    }

    public override void ContactBegan(in Contact contact) => Touch(contact);

    public override void ContactStayed(in Contact contact) => Touch(contact);

    public override void Reset()
    {
        ramp = null;
        touchedStep = leftStep = -Never;
        boosted.Clear();
        jumped.Clear();
    }

    private void Touch(in Contact contact)
    {
        if (contact.Points.IsEmpty || contact.Other.Object.Get<ISpeedRamp>() is not { } touched)
            return;

        var way = contact.Other.Transform;
        if (Vector3.Dot(motion.Velocity, way.Forward) < 0)
        {
            // Thrown back by something, it may roll down.
            ramp = null;
            return;
        }

        foreach (var point in contact.Points)
        {
            if (IsRampSurfaceNormal(point.Normal, way))
            {
                // The corner at its foot is no slope: it would throw a whirlix straight up.
                Ride(touched, Vector3.Dot(point.Normal, way.Up) < SteepestUp ? way.Up : point.Normal);
                return;
            }
        }

        if (ramp != touched)
            TurnAside(contact.Points[0].Normal, way);
    }

    /// <summary>Its edges and walls also face to a side or along its way.</summary>
    private static bool IsRampSurfaceNormal(Vector3 normal, Transform ramp) =>
        normal.Y > 0.5f && MathF.Abs(Vector3.Dot(normal, ramp.Right)) < 0.05f && Vector3.Dot(normal, ramp.Forward) < 0.05f;

    private void Ride(ISpeedRamp touched, Vector3 normal)
    {
        touchedStep = motion.Step;
        if (ramp == touched)
        {
            // Ramps only get steeper. The edge of the lip is upright, and would press the jump flat.
            up = normal.Y < up.Y ? normal : up;
            return;
        }

        up = normal;
        // Its foot has just taken some of the speed; the motion still knows what it was.
        ramp = touched;
        heldSpeed = MathF.Max(motion.StepEndVelocity.Planar().Length(), motion.Velocity.ProjectOnPlane(normal).Length());
        if (boosted.Add(touched))
            heldSpeed += Speed.ToMps(motion.Handling.RampPlanarSpeedBoostKmh);

        shaping.Allow(Speed.ToKmh(heldSpeed));
    }

    /// <summary>Who hits a side goes on along it, as fast as before. Only a hit nearly square to it brakes.</summary>
    private void TurnAside(Vector3 normal, Transform way)
    {
        var side = Vector3.Dot(normal, way.Right);
        var outwards = way.Right.Planar() * MathF.Sign(side);
        var before = motion.StepEndVelocity.Planar();
        var along = before.ProjectOnPlane(outwards);
        // One that stands still has no way to go on.
        if (MathF.Abs(side) < 0.17f || along.LengthSquared() <= before.LengthSquared() / 4)
            return;

        var rise = MathF.Min(motion.Velocity.Y, MathF.Max(motion.StepEndVelocity.Y, motion.Handling.GroundHopMaxSeparationMps));
        motion.Velocity = (Vector3.Normalize(along) * before.Length()) with { Y = rise };
    }

    private void Jump()
    {
        if (Vectors.AngleBetween(up, Vector3.UnitY) < LeastJumpDegrees)
        {
            ramp = null;
            return;
        }

        flight.Begin(up, ramp!.AllowsFlip);
        Leave(ramp);
    }
}
