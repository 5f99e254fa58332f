namespace Engine.Motion;

/// <content>Curves that two points in between pull to their side, as tools for animation and web pages describe eases.</content>
public static partial class Easing
{
    /// <summary>Runs from <paramref name="p0"/> to <paramref name="p3"/> while <paramref name="t"/> runs from 0 to 1.</summary>
    public static float CubicBezier(float t, float p0, float p1, float p2, float p3)
    {
        var left = 1 - t;
        return (left * left * left * p0) + (3 * left * left * t * p1) + (3 * left * t * t * p2) + (t * t * t * p3);
    }

    /// <summary>From 0 to 1.</summary>
    public static float BezierUnit(float t, float p1, float p2) => CubicBezier(t, 0, p1, p2, 1);

    /// <summary>Where <see cref="BezierUnit"/> is at <paramref name="x"/>.</summary>
    /// <param name="iterations">More come closer to it; 8 are enough for the eye.</param>
    public static float SolveBezierT(float x, float x1, float x2, int iterations = 8) => Numbers.Clamp01(FindBezierT(x, x1, x2, iterations));

    /// <summary>The height at <paramref name="x"/> of the curve from (0, 0) to (1, 1) that the points 1 and 2 pull at.</summary>
    /// <inheritdoc cref="SolveBezierT"/>
    public static float CubicBezierEase(float x, float x1, float y1, float x2, float y2, int iterations = 8) =>
        BezierUnit(FindBezierT(x, x1, x2, iterations), y1, y2);

    private static float FindBezierT(float x, float x1, float x2, int iterations)
    {
        var t = x;
        for (var i = 0; i < iterations; i++)
        {
            var left = 1 - t;
            var slope = (3 * left * left * x1) + (6 * left * t * (x2 - x1)) + (3 * t * t * (1 - x2));
            if (MathF.Abs(slope) < 1e-6f)
                break;

            t -= (BezierUnit(t, x1, x2) - x) / slope;
        }

        return t;
    }
}
