/*
 * Gives the collider root a local rotation that cancels the body's and puts a chosen world
 * rotation in its place. Capture has to come first, since it stores the root and the rest
 * rotations; without a root, Apply does nothing. Apply aims at the captured body rotation or, with
 * surface-aligned lean, at one that FollowGround builds from probed ground. The smoothed normal
 * and the last tilt carry over from call to call until ForgetGround drops them.
 */
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Keeps the gameplay colliders steady in the world while the body above them turns and leans. With surface-aligned lean
/// they follow steep ground, slowly and without its bumps.
/// </summary>
public sealed class ColliderTilt(WhirlixMotion motion, PhysicsWorld physics) : RunPart
{
    private Transform? root;
    private Quaternion rootRest = Quaternion.Identity;
    private Quaternion bodyRest = Quaternion.Identity;
    private Quaternion? tilt;
    private Vector3? normal;

    /// <summary>Takes the present pose of the colliders as the one to keep.</summary>
    public void Capture(Transform? colliders)
    {
        root = colliders;
        rootRest = colliders?.LocalRotation ?? Quaternion.Identity;
        bodyRest = motion.Rotation;
        Reset();
    }

    /// <summary>Feels for it afresh.</summary>
    public void ForgetGround() => (tilt, normal) = (null, null);

    public override void Reset()
    {
        ForgetGround();
        if (root is not null)
            root.LocalRotation = rootRest;
    }

    public void Apply(Vector3 travel, float delta)
    {
        if (root is null)
            return;

        var target = motion.Handling.UseSurfaceAlignedLean ? FollowGround(travel, delta) : bodyRest;
        // Under a parent that has the body's rotation, the inverse cancels it and leaves target
        // times rest: a body yawed by 90 degrees with an identity target turns the root by -90.
        root.LocalRotation = Quaternion.Normalize(Quaternion.Inverse(motion.Rotation) * target * rootRest);
    }

    private Quaternion FollowGround(Vector3 travel, float delta)
    {
        var handling = motion.Handling;
        // Has to run before the normal is read below, because after ForgetGround it is null until
        // this fills it.
        SmoothNormal(delta);
        var up = handling.GameplayColliderTiltMode == GameplayColliderTiltMode.Upright ? Vector3.UnitY : normal!.Value;
        var forward = handling.GameplayColliderFollowTravelYaw ? travel : Vector3.Transform(Vector3.UnitZ, bodyRest);
        var target = SurfaceNormals.LookOnPlane(forward, up);
        // The first call after ForgetGround takes the target at once. Later ones are limited by
        // the rate: 90 degrees per second over 0.02 s allows 1.8 degrees.
        tilt = tilt is { } last
            ? Rotations.RotateTowards(last, target, handling.GameplayColliderMaxTiltRateDegPerSec * delta)
            : target;
        return tilt.Value;
    }

    private void SmoothNormal(float delta)
    {
        var handling = motion.Handling;
        var target = Vector3.UnitY;
        // Without ground the normal eases back to vertical, at a rate of its own.
        var rate = handling.GameplayColliderAirborneUprightEaseRate;
        if (TryProbe(out var found))
        {
            target = SurfaceNormals.LimitSlope(found, handling.GameplayColliderMaxSurfaceSlopeDeg);
            target = SurfaceNormals.ApplyTiltDeadzone(target, handling.GameplayColliderTiltDeadzoneDeg);
            rate = handling.GameplayColliderGroundNormalSmoothRate;
        }

        normal = Smoothing.Turn(normal, target, rate, delta);
    }

    /// <summary>The plane through the ground at three points around the body; over an edge, the slope right below it.</summary>
    private bool TryProbe(out Vector3 found)
    {
        var radius = motion.Handling.GameplayColliderTiltProbeRadius;
        var hasCentre = Cast(Vector3.Zero, radius, out var centre);
        found = hasCentre ? centre.Normal : Vector3.UnitY;
        // Corners of an equilateral triangle: a radius of 1 puts them at (0, 1), (0.87, -0.5) and
        // (-0.87, -0.5) in x and z.
        var (side, back) = (radius * MathF.Sqrt(3) / 2, -radius / 2);
        // One missed corner leaves the result to the centre ray, while three hits suffice even if
        // the centre missed.
        if (!Cast(new Vector3(0, 0, radius), radius, out var first)
            || !Cast(new Vector3(side, 0, back), radius, out var second)
            || !Cast(new Vector3(-side, 0, back), radius, out var third))
            return hasCentre;

        found = SurfaceNormals.OfPlane(first.Position, second.Position, third.Position, found);
        return true;
    }

    private bool Cast(Vector3 offset, float radius, out RayHit hit)
    {
        var handling = motion.Handling;
        // Starting at least one radius up keeps the origin above ground that rises by up to 45
        // degrees towards a corner.
        var lift = MathF.Max(handling.GameplayColliderGroundProbeLift, radius);
        var reach = lift + MathF.Max(handling.GameplayColliderGroundProbeDistance, 0.05f);
        var origin = motion.Position + offset + (Vector3.UnitY * lift);
        return physics.RayCast(origin, -Vector3.UnitY, reach, out hit, handling.GameplayColliderTiltProbeLayers, ignored: motion.Body);
    }
}
