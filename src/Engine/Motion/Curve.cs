namespace Engine.Motion;

/// <summary>A point of a <see cref="Curve"/>. Tangents are slopes: value per unit of time.</summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A value over time, cubic between its keys and held before the first and after the last.</summary>
public sealed class Curve
{
    private readonly CurveKey[] keys;

    public Curve(params IReadOnlyList<CurveKey> keys) => this.keys = [.. keys.OrderBy(key => key.Time)];

    /// <summary>In order of time.</summary>
    public IReadOnlyList<CurveKey> Keys => keys;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float fromTime, float fromValue, float toTime, float toValue)
    {
        var slope = (toValue - fromValue) / (toTime - fromTime);
        return new Curve(new CurveKey(fromTime, fromValue, slope, slope), new CurveKey(toTime, toValue, slope, slope));
    }

    /// <summary>Level at both ends.</summary>
    public static Curve EaseInOut(float fromTime, float fromValue, float toTime, float toValue) =>
        new(new CurveKey(fromTime, fromValue), new CurveKey(toTime, toValue));

    /// <summary>1 at first, then softly down to 0 at time 1.</summary>
    public static Curve FadeOut(float fullUntil = 0.75f) => new(new CurveKey(fullUntil, 1), new CurveKey(1, 0));

    /// <summary>0 for a curve without keys.</summary>
    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;

        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;

        if (next == 0)
            return keys[0].Value;

        return next == keys.Length ? keys[^1].Value : Between(keys[next - 1], keys[next], time);
    }

    /// <summary>Takes the curve as a speed from time 0 to 1: the share of the whole way that is done by a time.</summary>
    public float WayAt(float time)
    {
        const int samples = 32;
        var (done, all) = (0f, 0f);
        for (var i = 0; i < samples; i++)
        {
            var speed = MathF.Max(At((i + 0.5f) / samples), 0);
            all += speed;
            done += speed * Numbers.Clamp01((time * samples) - i);
        }

        return all > 0 ? done / all : time;
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        return (((2 * t3) - (3 * t2) + 1) * from.Value)
            + ((t3 - (2 * t2) + t) * span * from.OutTangent)
            + (((3 * t2) - (2 * t3)) * to.Value)
            + ((t3 - t2) * span * to.InTangent);
    }
}
