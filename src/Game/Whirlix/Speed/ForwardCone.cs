namespace Kestrun.Whirlix;

/// <summary>
/// Keeps a run going down the course, which lies along +z. Travel back up it fades within a few steps, travel across it is
/// turned to the edge of a cone, and a whirlix that was launched uphill does not simply roll back down.
/// </summary>
public static class ForwardCone
{
    private const float CorrectionRate = 18;

    /// <summary>Descents at least this fast are meant.</summary>
    private const float DescentSpeedKmh = 15;

    /// <summary>The least share of the travel direction that points downhill for travel to count as a descent.</summary>
    private const float DescentAlignment = 0.124f;

    /// <summary>The same for the stick, which lets slower descents through.</summary>
    private const float SteerAlignment = 0.13f;

    public static bool IsDescending(Vector3 planarVelocity, Slope slope) =>
        Vector3.Dot(planarVelocity.NormalizedOrZero(), slope.Downhill) >= DescentAlignment;

    /// <param name="planar">The velocity along the ground.</param>
    /// <param name="launch">The direction in which the run began.</param>
    /// <param name="slope">Under the whirlix.</param>
    /// <param name="steer">What the player wants, if anything.</param>
    /// <param name="handling">The cone's shape.</param>
    /// <param name="delta">Seconds of this step.</param>
    public static Vector3 Clamp(
        Vector3 planar, Vector3 launch, Slope slope, SteerInput? steer, WhirlixHandlingSO handling, float delta)
    {
        var correction = Smoothing.Share(CorrectionRate, delta);
        if (planar.Z < 0)
            planar.Z *= 1 - correction;

        var halfAngle = 90 - Math.Clamp(handling.ForwardConeTrimDeg, 0, 90);
        if (halfAngle < 1e-4f)
            return new Vector3(0, 0, MathF.Max(planar.Z, 0));

        var angle = Vectors.SignedAngle(Vector3.UnitZ, planar, Vector3.UnitY);
        if (MathF.Abs(angle) > halfAngle + 0.01f)
        {
            var turn = Rotations.AngleAxis(MathF.CopySign(halfAngle, angle) - angle, Vector3.UnitY);
            planar = Vector3.Transform(planar, turn);
        }

        var rollback = correction * EdgeFactor(MathF.Abs(angle), halfAngle, handling.BackwardClampSoftZoneDeg);
        return IsRollingBack(planar, launch, slope, steer, handling)
            ? (planar - (slope.Downhill * (Vector3.Dot(planar, slope.Downhill) * rollback))).Planar()
            : planar;
    }

    /// <summary>0 well within the cone, 1 at its edge.</summary>
    private static float EdgeFactor(float angle, float halfAngle, float softZone)
    {
        softZone = Math.Clamp(softZone, 0, 45);
        if (softZone <= 1e-4f)
            return angle > halfAngle + 0.01f ? 1 : 0;

        var start = MathF.Max(halfAngle - softZone, 0);
        return Numbers.SmoothStep((angle - start) / (halfAngle - start));
    }

    private static bool IsRollingBack(
        Vector3 planar, Vector3 launch, Slope slope, SteerInput? steer, WhirlixHandlingSO handling) =>
        slope.IsAtLeast(handling.BackwardClampMinSlopeDeg)
        && Vector3.Dot(launch, slope.Downhill) < -0.05f
        && Vector3.Dot(planar, slope.Downhill) > 0
        && !IsMeant(planar, slope, steer);

    private static bool IsMeant(Vector3 planar, Slope slope, SteerInput? steer) =>
        IsDescending(planar, slope)
        && (Speed.ToKmh(planar.Length()) >= DescentSpeedKmh
            || (steer is { } input && Vector3.Dot(input.Direction, slope.Downhill) >= SteerAlignment));
}
