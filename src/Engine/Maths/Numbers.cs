namespace Engine;

public static class Numbers
{
    /// <summary>Equal but for rounding: the difference is below a millionth of the larger value.</summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    public static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>Stays between the ends; <see cref="float.Lerp"/> goes on beyond them.</summary>
    public static float Lerp(float from, float to, float fraction) => from + ((to - from) * Clamp01(fraction));

    /// <summary>Where a value lies between two ends, 0 to 1; 0 when the ends are equal.</summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Clamp01((value - from) / (to - from));

    /// <summary>The same for what only begins at a least value: a range that ends below its start is 0 throughout.</summary>
    public static float RisingShare(float from, float full, float value) => from < full ? InverseLerp(from, full, value) : 0;

    /// <summary>Brings a value from one range into another, where it stays. The first range runs upwards.</summary>
    public static T Remap<T>(T value, T inMin, T inMax, T outMin, T outMax) where T : IFloatingPoint<T>
    {
        if (value <= inMin)
            return outMin;

        return value >= inMax ? outMax : outMin + ((value - inMin) / (inMax - inMin) * (outMax - outMin));
    }

    /// <summary>From 0 to 1 with a soft start and end.</summary>
    public static float SmoothStep(float fraction)
    {
        fraction = Clamp01(fraction);
        return fraction * fraction * (3 - (2 * fraction));
    }

    /// <summary>0 up to one end, 1 from the other on, with a soft change between them.</summary>
    public static float SmoothStep(float from, float to, float value) => SmoothStep(InverseLerp(from, to, value));

    public static float MoveTowards(float value, float target, float step) =>
        MathF.Abs(target - value) <= step ? target : value + (MathF.Sign(target - value) * step);

    /// <summary>Wraps a value into 0 (included) to <paramref name="length"/> (excluded).</summary>
    public static float Repeat(float value, float length) => value - (MathF.Floor(value / length) * length);

    /// <summary>The shortest way from one angle to another, -180 to 180 degrees.</summary>
    public static float DeltaAngle(float from, float to) => WrapAngle180(Repeat(to - from, 360));

    /// <summary>Brings an angle that is less than a full turn beyond them back to -180 to 180 degrees.</summary>
    public static float WrapAngle180(float degrees) => degrees switch
    {
        > 180 => degrees - 360,
        < -180 => degrees + 360,
        _ => degrees,
    };
}
