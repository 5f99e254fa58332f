using Engine.Motion;
using Environment;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix;

/// <summary>Finds the rail that a whirlix gets onto: from above, or along the ground into its mouth.</summary>
internal sealed class RailSearch(WhirlixMotion motion, SurfaceTracker surface, RampFlight flight, SplineHandlingSO handling, GameWorld world)
{
    /// <summary>The ground is not quite as even as a rail.</summary>
    private const float MaxSunk = 0.05f;

    private readonly IReadOnlyList<SpinnerSplinePath> paths = SpinnerSplinePath.AllIn(world);
    private long lastStep;

    /// <param name="used">Are not looked at.</param>
    /// <returns>The nearest, and how far along it; null when there is none.</returns>
    public (SpinnerSplinePath Path, float Distance)? Find(HashSet<SpinnerSplinePath> used)
    {
        if ((motion.Step - lastStep) * Clock.FixedDelta < handling.SearchInterval)
            return null;

        lastStep = motion.Step;
        (SpinnerSplinePath, float)? found = null;
        var nearest = float.PositiveInfinity;
        var position = motion.Position;
        for (var i = 0; i < paths.Count; i++)
        {
            var path = paths[i];
            if (!path.Surroundings.Contains(position) || used.Contains(path) || motion.SpeedKmh < (path.MinSpeedKmh ?? handling.MinSnapSpeedKmh))
                continue;

            var distance = path.Spline.NearestDistance(position);
            var away = position - path.Spline.PositionAt(distance);
            if (away.LengthSquared() < nearest && GetsOnto(path.Spline, distance, away))
                (found, nearest) = ((path, distance), away.LengthSquared());
        }

        return found;
    }

    private bool GetsOnto(Spline rail, float distance, Vector3 away)
    {
        // A whirlix that has not yet reached its start is taken there in a moment, and one past its end never.
        if (distance <= 0 || distance >= rail.Length || away.Y < -MaxSunk)
            return false;

        var tangent = rail.TangentAt(distance);
        var along = Vector3.Dot(motion.PlanarVelocity, tangent.Planar()) / MathF.Max(tangent.Planar().LengthSquared(), 1e-8f);
        var rising = motion.Velocity.Y - (along * tangent.Y);
        return rising <= handling.SnapMaxAscendMps && (FallsOnto(away, rising) || DrivesInto(away, tangent));
    }

    private bool FallsOnto(Vector3 away, float rising) =>
        !surface.IsOnGround && (!flight.IsOn || (handling.SnapFromFlights && flight.IsReal))
        && away.Planar().Length() <= handling.SnapPlanarRadius
        && away.Y >= handling.SnapMinHeightAbove && away.Y <= handling.SnapMaxCaptureHeight
        && rising <= -handling.SnapMinDescendMps;

    private bool DrivesInto(Vector3 away, Vector3 tangent)
    {
        var angle = Vectors.AngleBetween(motion.PlanarVelocity, tangent.Planar());
        return away.Planar().Length() <= handling.GroundRadius && away.Y <= handling.SnapGroundMaxHeightAbove
            && MathF.Min(angle, 180 - angle) <= handling.SnapGroundApproachAngleDeg;
    }
}
