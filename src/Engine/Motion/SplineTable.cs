namespace Engine.Motion;

/// <summary>One place on a spline, in its own space.</summary>
public readonly record struct SplineSample(float Distance, Vector3 Position, Vector3 Tangent, Vector3 Up);

/// <summary>
/// A spline cut into short pieces of known length, because its formula knows nothing of distances. It needs no object, so other
/// threads can shape things along it.
/// </summary>
public sealed class SplineTable
{
    private const int PiecesPerSegment = 16;

    private SplineSample[] samples = [];

    public float Length => samples[^1].Distance;

    public void Build(ReadOnlySpan<SplinePoint> points)
    {
        var ups = SpreadUps(points);
        samples = new SplineSample[((points.Length - 1) * PiecesPerSegment) + 1];
        var distance = 0f;
        var last = points[0].Position;
        for (var i = 0; i < samples.Length; i++)
        {
            var segment = Math.Min(i / PiecesPerSegment, points.Length - 2);
            var t = (i / (float)PiecesPerSegment) - segment;
            var (position, tangent) = Evaluate(points, segment, t);
            distance += Vector3.Distance(last, position);
            last = position;
            samples[i] = new SplineSample(distance, position, tangent, Vector3.Lerp(ups[segment], ups[segment + 1], t).NormalizedOrZero());
        }
    }

    /// <summary>The place so far along it, or the nearest end.</summary>
    public SplineSample At(float distance)
    {
        distance = Math.Clamp(distance, 0, Length);
        var (low, high) = (0, samples.Length - 1);
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (samples[middle].Distance <= distance)
                low = middle;
            else
                high = middle;
        }

        return Between(samples[low], samples[high], distance);
    }

    /// <summary>The distance at which the line comes nearest to a point.</summary>
    public float Nearest(Vector3 point)
    {
        var (best, nearest) = (0f, float.PositiveInfinity);
        for (var i = 1; i < samples.Length; i++)
        {
            var (from, to) = (samples[i - 1], samples[i]);
            var way = to.Position - from.Position;
            var share = Numbers.Clamp01(Vector3.Dot(point - from.Position, way) / MathF.Max(way.LengthSquared(), 1e-12f));
            var squared = Vector3.DistanceSquared(point, from.Position + (way * share));
            if (squared < nearest)
                (best, nearest) = (Numbers.Lerp(from.Distance, to.Distance, share), squared);
        }

        return best;
    }

    private static SplineSample Between(SplineSample from, SplineSample to, float distance)
    {
        var length = to.Distance - from.Distance;
        if (length <= 0)
            return from;

        var t = (distance - from.Distance) / length;
        var position = Hermite(from.Position, from.Tangent * length, to.Position, to.Tangent * length, t);
        var tangent = Vector3.Lerp(from.Tangent, to.Tangent, t).NormalizedOrZero();
        return new SplineSample(distance, position, tangent, Vector3.Lerp(from.Up, to.Up, t).NormalizedOrZero());
    }

    private static (Vector3 Position, Vector3 Tangent) Evaluate(ReadOnlySpan<SplinePoint> points, int segment, float t)
    {
        var (from, to) = (points[segment].Position, points[segment + 1].Position);
        var (leaving, arriving) = (Slope(points, segment, segment), Slope(points, segment + 1, segment));
        var position = Hermite(from, leaving, to, arriving, t);
        var (t2, straight) = (t * t, to - from);
        var tangent = (((3 * t2) - (4 * t) + 1) * leaving) + (6 * (t - t2) * straight) + (((3 * t2) - (2 * t)) * arriving);
        return (position, tangent == Vector3.Zero ? straight.NormalizedOrZero() : tangent.NormalizedOrZero());
    }

    /// <summary>
    /// The way through a point, measured in time of one of its segments. Weighted by the lengths of both neighbours, so
    /// that points of uneven distance make no loops.
    /// </summary>
    private static Vector3 Slope(ReadOnlySpan<SplinePoint> points, int at, int segment)
    {
        var length = Vector3.Distance(points[segment].Position, points[segment + 1].Position);
        var before = at > 0 ? points[at].Position - points[at - 1].Position : points[1].Position - points[0].Position;
        var after = at < points.Length - 1 ? points[at + 1].Position - points[at].Position : before;
        var (lengthBefore, lengthAfter) = (before.Length(), after.Length());
        if (lengthBefore < 1e-5f || lengthAfter < 1e-5f)
            return Vector3.Zero;

        var direction = ((before / lengthBefore * lengthAfter) + (after / lengthAfter * lengthBefore)) / (lengthBefore + lengthAfter);
        return direction * length;
    }

    private static Vector3 Hermite(Vector3 from, Vector3 leaving, Vector3 to, Vector3 arriving, float t)
    {
        var (t2, t3) = (t * t, t * t * t);
        return (((2 * t3) - (3 * t2) + 1) * from)
            + ((t3 - (2 * t2) + t) * leaving)
            + (((3 * t2) - (2 * t3)) * to)
            + ((t3 - t2) * arriving);
    }

    /// <summary>The top at every point: that of anchors, even turns between them, and straight up without any.</summary>
    private static Vector3[] SpreadUps(ReadOnlySpan<SplinePoint> points)
    {
        var ups = new Vector3[points.Length];
        var last = -1;
        for (var i = 0; i < points.Length; i++)
        {
            if (!points[i].IsAnchor)
                continue;

            for (var between = last + 1; between <= i; between++)
            {
                var from = last < 0 ? points[i].Up : points[last].Up;
                ups[between] = Vector3.Lerp(from, points[i].Up, (between - last) / (float)(i - last));
            }

            last = i;
        }

        for (var i = last + 1; i < points.Length; i++)
            ups[i] = last < 0 ? Vector3.UnitY : points[last].Up;

        return ups;
    }
}
