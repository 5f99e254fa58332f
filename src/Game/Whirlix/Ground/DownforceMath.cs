using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>The extra weight of a fast top, in multiples of gravity, and what it does to friction.</summary>
public static class DownforceMath
{
    /// <summary>0 to 1 between two speeds, shaped by the curve or, without one, by the square.</summary>
    public static float StickFraction(float speedKmh, float lowKmh, float highKmh, Curve? curve)
    {
        var t = highKmh <= lowKmh + 1e-4f
            ? (speedKmh >= highKmh ? 1 : 0)
            : Numbers.Clamp01((speedKmh - lowKmh) / (highKmh - lowKmh));
        return curve is { Keys.Count: > 0 } ? Numbers.Clamp01(curve.At(t)) : t * t;
    }

    public static float StickAcceleration(float fraction, float highSpeedG) =>
        MathF.Max(highSpeedG, 0) * Numbers.Clamp01(fraction);

    /// <summary>
    /// Ramps in with the time in the air and is never weaker than the downforce on the ground; nothing once the fall
    /// is as fast as it may get.
    /// </summary>
    public static float AirExtraG(
        float airborneSeconds, float rampInSeconds, float airExtraG, float stickG, float verticalSpeed, float maxFallSpeed)
    {
        if (maxFallSpeed > 0 && verticalSpeed <= -maxFallSpeed)
            return 0;

        var ramp = airborneSeconds <= 0 ? 0
            : rampInSeconds <= 1e-5f ? 1
            : Numbers.Clamp01(airborneSeconds / rampInSeconds);
        return MathF.Max(MathF.Max(airExtraG, 0) * ramp, MathF.Max(stickG, 0));
    }

    /// <summary>The factor that undoes what an extra acceleration into the ground adds to friction.</summary>
    public static float FrictionCompensation(float gravity, float extraAcceleration) =>
        gravity <= 1e-5f || extraAcceleration <= 0 ? 1 : gravity / (gravity + extraAcceleration);
}
