using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Makes ramps worth their detour. A whirlix that rides up one keeps its way and its speed and gets some on top, for most ramps once a
/// run, until it flies off the lip. The walls only turn it aside.
/// </summary>
public sealed class WhirlixRamps(WhirlixMotion motion, GroundContacts contacts, SpeedShaping shaping, RampFlight flight) : RunPart
{
    private const int StepsToTakeOff = 3;

    /// <summary>Flatter ones only carry.</summary>
    private const float LeastJumpDegrees = 8;

    /// <summary>Of the steepest part of any ramp's surface, towards the ramp's own up.</summary>
    private const float SteepestUp = 0.85f;

    /// <summary>The share of the speed that leads up the ramp, for a ride.</summary>
    private const float LeastAhead = 0.5f;

    /// <summary>The share that may lead across it.</summary>
    private const float Askew = 0.3f;

    /// <summary>With a smaller share of the speed that it should have, the whirlix is held up by something.</summary>
    private const float StuckShare = 0.1f;

    /// <summary>Shorter breaks are hops within a ride.</summary>
    private const int StepsToNextRide = 25;

    private const int Never = 1_000_000;

    private readonly HashSet<ISpeedRamp> boosted = [];
    private readonly HashSet<ISpeedRamp> jumped = [];
    private ISpeedRamp? ramp;
    private Vector3 up = Vector3.UnitY;
    private float heldSpeed;

    /// <summary>For the ramp that was touched last, which then is ground like any other.</summary>
    private bool isTooSlow;
    private long touchedStep = -Never;
    private long leftStep = -Never;

    /// <summary>Whether the whirlix is on a ramp, which then decides how fast it is.</summary>
    public bool IsHolding => ramp is not null;

    /// <summary>How much wider the run is seen right after a ramp; null at other times.</summary>
    public ViewKick? ViewKick => motion.Handling.RampFovKickHoldSeconds > 0
        && (motion.Step - leftStep) * Clock.FixedDelta <= motion.Handling.RampFovKickHoldSeconds
        ? new(motion.Handling.RampFovKickBonusDegrees, motion.Handling.RampFovKickBlendInSeconds, motion.Handling.RampFovKickBlendOutSeconds)
        : null;

    public void Update()
    {
        // What a ramp throws up flies until it touches other ground.
        motion.IsThrown |= (contacts.WasRamp && !isTooSlow) || IsHolding;
        motion.IsLed = IsHolding;
        if (!IsHolding)
            return;

        if (motion.Velocity.Length() < heldSpeed * StuckShare)
        {
            ramp = null;
            return;
        }

        var stepsAgo = motion.Step - touchedStep;
        if (stepsAgo <= 1)
            motion.Velocity = motion.StepEndVelocity.ProjectOnPlane(up).NormalizedOrZero() * heldSpeed;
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
        GameEvents.RampJumped.Raise();
    }

    public override void ContactBegan(in Contact contact) => Touch(contact);

    public override void ContactStayed(in Contact contact) => Touch(contact);

    public override void Reset()
    {
        ramp = null;
        isTooSlow = false;
        touchedStep = leftStep = -Never;
        boosted.Clear();
        jumped.Clear();
    }

    private void Touch(in Contact contact)
    {
        if (contact.Points.IsEmpty || contact.Other.Object.Get<ISpeedRamp>() is not { } touched)
            return;

        isTooSlow = ramp != touched && motion.StepEndVelocity.Planar().Length() < Speed.ToMps(touched.MinPlanarSpeedKmh);
        var way = contact.Other.Transform;
        Vector3? surface = null;
        Vector3? foot = null;
        Vector3? wall = null;
        foreach (var point in contact.Points)
        {
            if (IsRampSurfaceNormal(point.Normal, way))
                surface ??= point.Normal;
            else if (IsFoot(point.Normal, way))
                foot = way.Up;
            else
                wall ??= WallNormal(point.Normal, way);
        }

        surface ??= foot;
        // A whirlix that rides up a ramp, or flies off its lip, may brush its edges; one that just gets onto it may also come a little askew.
        if (ramp != touched && wall is { } outwards && IsHeadingInto(outwards, surface is null ? 0 : Askew))
            TurnAside(outwards, way);
        else if (surface is { } normal && !isTooSlow)
            Ride(touched, way, Vector3.Dot(normal, way.Up) < SteepestUp ? way.Up : normal);
    }

    /// <summary>Its edges and walls also face to a side or along its way.</summary>
    private static bool IsRampSurfaceNormal(Vector3 normal, Transform ramp) =>
        normal.Y > 0.5f && MathF.Abs(Vector3.Dot(normal, ramp.Right)) < 0.05f && Vector3.Dot(normal, ramp.Forward) < 0.05f;

    /// <summary>The corner at its foot is no wall. Nor is it a slope: that would throw a whirlix straight up.</summary>
    private static bool IsFoot(Vector3 normal, Transform ramp) =>
        Vector3.Dot(normal, ramp.Forward) < -MathF.Abs(Vector3.Dot(normal, ramp.Right));

    /// <summary>Of the side or the back, level.</summary>
    private static Vector3 WallNormal(Vector3 normal, Transform ramp)
    {
        var side = Vector3.Dot(normal, ramp.Right);
        var wall = MathF.Abs(side) > Vector3.Dot(normal, ramp.Forward) ? ramp.Right * MathF.Sign(side) : ramp.Forward;
        return wall.Planar().NormalizedOrZero();
    }

    private bool IsHeadingInto(Vector3 wall, float share) => Vector3.Dot(motion.StepEndVelocity.Planar().NormalizedOrZero(), wall) < -share;

    private void Ride(ISpeedRamp touched, Transform way, Vector3 normal)
    {
        if (Vector3.Dot(motion.StepEndVelocity.Planar().NormalizedOrZero(), way.Forward) < LeastAhead)
        {
            // A whirlix that crosses it is not thrown, and one that was thrown back by something may roll down.
            ramp = null;
            return;
        }

        if (!touched.IsOneShotPerRun && motion.Step - touchedStep > StepsToNextRide)
        {
            boosted.Remove(touched);
            jumped.Remove(touched);
        }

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

        if (touched.AllowsExceedingMaxSpeedCap)
            shaping.Allow(Speed.ToKmh(heldSpeed));
    }

    /// <summary>A whirlix that hits a wall of a ramp goes on along it, and neither stops nor climbs it.</summary>
    private void TurnAside(Vector3 outwards, Transform way)
    {
        var before = motion.StepEndVelocity.Planar();
        var along = before.ProjectOnPlane(outwards);
        var direction = (along + (way.Forward.Planar() * 1e-3f)).ProjectOnPlane(outwards).NormalizedOrZero();
        var speed = MathF.Min(before.Length(), along.Length() + (before.Length() / 2));
        var rise = MathF.Min(motion.Velocity.Y, MathF.Max(motion.StepEndVelocity.Y, motion.Handling.GroundHopMaxSeparationMps));
        motion.Velocity = (direction * speed) with { Y = rise };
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
