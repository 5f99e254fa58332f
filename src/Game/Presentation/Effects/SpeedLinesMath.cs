namespace Kestrun.Whirlix.Fx;

/// <summary>How strongly speed is felt: by itself, and by every push that adds to it.</summary>
public static class SpeedLinesMath
{
    /// <summary>Nothing is felt below this.</summary>
    public const float MinSpeedKmh = 75;

    private const float FullSpeedKmh = 200;

    // Between these a launch is felt ever more.
    private const float FeebleLaunchKmh = 50;
    private const float FullLaunchKmh = 160;

    // Metres a second squared, and a second, at which a push is felt in full.
    private const float FullSpeedGain = 8;
    private const float FullRise = 20;
    private const float FullUpwardSpeed = 8;

    /// <summary>A whirlix on its way up feels light, not fast.</summary>
    private const float UpwardSpeedWeight = 0.5f;

    /// <summary>0 to 1.</summary>
    public static float Intensity(Vector3 velocity, Vector3 acceleration, bool isAirborne) =>
        MathF.Max(OfSpeed(Speed.ToKmh(velocity.Planar().Length())), OfPush(velocity, acceleration, isAirborne));

    public static float OfSpeed(float speedKmh) => Ease(Numbers.InverseLerp(MinSpeedKmh, FullSpeedKmh, speedKmh));

    /// <summary>0 to 1 for the throw of the launcher.</summary>
    public static float OfLaunch(float speedKmh) => Numbers.InverseLerp(FeebleLaunchKmh, FullLaunchKmh, speedKmh);

    private static float OfPush(Vector3 velocity, Vector3 acceleration, bool isAirborne)
    {
        var push = Vector3.Dot(acceleration, velocity.Planar().NormalizedOrZero()) / FullSpeedGain;
        if (isAirborne)
            push = MathF.Max(push, MathF.Max(acceleration.Y / FullRise, velocity.Y / FullUpwardSpeed * UpwardSpeedWeight));

        return Ease(Numbers.Clamp01(push));
    }

    private static float Ease(float value) => MathF.Sin(value * MathF.PI / 2);
}
