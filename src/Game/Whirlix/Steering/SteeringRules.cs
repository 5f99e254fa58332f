namespace Kestrun.Whirlix;

/// <summary>
/// Steering turns the planar velocity and never changes its length: a little in each step, towards a target that lies
/// no further from the travel direction than the stick allows, and less at speed.
/// </summary>
public static class SteeringRules
{
    /// <param name="velocity">Of the body; its vertical part stays.</param>
    /// <param name="travel">The unit travel direction.</param>
    /// <param name="input">What the player wants.</param>
    /// <param name="curvature">How readily the velocity follows.</param>
    /// <param name="handling">The limits.</param>
    /// <param name="delta">Seconds of this step.</param>
    public static Vector3 Steer(
        Vector3 velocity, Vector3 travel, SteerInput input, float curvature, WhirlixHandlingSO handling, float delta)
    {
        var planar = velocity.Planar();
        var speed = planar.Length();
        if (speed < handling.MinSteerSpeedMps)
            return velocity;

        var rate = handling.VelocityAlignRate * curvature * SpeedFactor(speed, handling);
        var heading = Vectors.Slerp(planar / speed, Target(travel, input, handling), Smoothing.Share(rate, delta));

        // On a slope the target points up or down; without its level part the turn would cost speed.
        return (heading.Planar().NormalizedOrZero() * speed) with { Y = velocity.Y };
    }

    public static Vector3 Target(Vector3 travel, SteerInput input, WhirlixHandlingSO handling)
    {
        var wanted = SteerInput.MirrorToFront(input.Direction, travel);
        if (handling.MaxSteerAngleDeg <= 0)
            return wanted;

        var limit = handling.MaxSteerAngleDeg * handling.SteerStickFraction(input.Strength);
        return Vectors.RotateTowards(travel, wanted, limit);
    }

    public static float SpeedFactor(float speedMps, WhirlixHandlingSO handling) => handling.ReduceSteerAtSpeed
        ? Numbers.Lerp(
            1, handling.MinSteerFractionAtHighSpeed, Numbers.SmoothStep(speedMps / MathF.Max(handling.SteerSpeedFalloffReferenceMps, 0.05f)))
        : 1;
}
