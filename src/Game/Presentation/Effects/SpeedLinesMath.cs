/*
 * Turns two successive velocities into one strength from 0 to 1, keeping no state of its own.
 * Speed and push are rated separately against the settings and the larger one wins, so a hard
 * shove shows even at low speed and the two never add up.
 */
namespace Kestrun.Whirlix.Fx;

/// <summary>How strongly speed is felt: by itself, and by every push that adds to it.</summary>
public static class SpeedLinesMath
{
    /// <summary>0 to 1.</summary>
    /// <param name="before">The velocity a physics step earlier.</param>
    public static float Intensity(SpeedLinesSettings settings, Vector3 velocity, Vector3 before, bool isAirborne) =>
        MathF.Max(OfSpeed(settings, Speed.ToKmh(velocity.Planar().Length())), OfPush(settings, velocity, before, isAirborne));

    private static float OfSpeed(SpeedLinesSettings settings, float speedKmh)
    {
        // Keeps the range at least 0.01 km/h wide, so equal or swapped bounds can't make it empty
        // or reversed.
        var full = MathF.Max(settings.MaxDisplaySpeedKmh, settings.MinSpeedKmh + 0.01f);
        return Ease(Numbers.InverseLerp(settings.MinSpeedKmh, full, speedKmh), settings.EaseSpeedCurve);
    }

    private static float OfPush(SpeedLinesSettings settings, Vector3 velocity, Vector3 before, bool isAirborne)
    {
        var acceleration = (velocity - before) / Clock.FixedDelta;
        // Measured along the present heading, so braking comes out negative and Share turns it
        // into 0.
        var forward = Vector3.Dot(acceleration, velocity.Planar().NormalizedOrZero());
        var surge = (velocity.Planar().Length() - before.Planar().Length()) / Clock.FixedDelta;
        var push = MathF.Max(Share(forward, settings.MaxForwardAccelMps2), Share(surge, settings.MaxSpeedSurgeMps2));
        if (isAirborne)
        {
            push = MathF.Max(push, Share(acceleration.Y, settings.MaxVerticalAccelMps2));
            push = MathF.Max(push, Share(velocity.Y, settings.MaxUpwardVelocityMps) * settings.AirborneVelocityWeight);
        }

        return Ease(push, settings.EaseAccelCurve);
    }

    /// <summary>
    /// A limit of 0 or less switches that kind of push off instead of dividing by it.
    /// </summary>
    private static float Share(float value, float full) => full > 0 ? Numbers.Clamp01(value / full) : 0;

    /// <summary>
    /// A quarter sine wave lifts the middle and keeps both ends: 0.5 becomes about 0.71.
    /// </summary>
    private static float Ease(float value, bool isEased) => isEased ? MathF.Sin(value * MathF.PI / 2) : value;
}
