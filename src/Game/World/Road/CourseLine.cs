using System.Runtime.CompilerServices;
using Game.World.Courses;
using Game.World.LandShape;

namespace Game.World.Road;

/// <summary>Where the road's centre runs. Beyond its ends it goes straight on.</summary>
public sealed class CourseLine
{
    private const float Spacing = 1;

    private readonly float start;
    private readonly (float Start, float End) land;
    private readonly RoadPoint[] points;

    /// <summary>One that no land ends.</summary>
    public CourseLine(IReadOnlyList<RoadPoint> road) : this(road, float.NegativeInfinity, float.PositiveInfinity)
    {
    }

    /// <param name="road">The points that it passes.</param>
    /// <param name="landStart">Where the land begins, with a bank that the road comes down.</param>
    /// <param name="landEnd">Where it ends in another one.</param>
    public CourseLine(IReadOnlyList<RoadPoint> road, float landStart, float landEnd)
    {
        if (road.Count < 2 || road.Zip(road.Skip(1)).Any(pair => pair.First.Z >= pair.Second.Z))
            throw new ArgumentException("A road needs two points or more, in order of Z.", nameof(road));

        (start, land) = (road[0].Z, (landStart, landEnd));
        points = new RoadPoint[(int)MathF.Ceiling((road[^1].Z - start) / Spacing) + 1];
        for (var i = 0; i < points.Length; i++)
            points[i] = Bend(road, MathF.Min(start + (i * Spacing), road[^1].Z));
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public RoadPoint At(float z)
    {
        var place = (z - start) / Spacing;
        var index = Math.Clamp((int)MathF.Floor(place), 0, points.Length - 2);
        var (from, to) = (points[index], points[index + 1]);
        var fraction = place - index;
        return new RoadPoint(
            z,
            float.Lerp(from.X, to.X, fraction),
            float.Lerp(from.Y, to.Y, fraction) + Bluffs.At(z, land.Start, land.End),
            float.Lerp(from.HalfWidth, to.HalfWidth, Numbers.Clamp01(fraction)));
    }

    /// <summary>Along the road, with length 1.</summary>
    public Vector3 DirectionAt(float z)
    {
        var (behind, ahead) = (At(z - 0.5f), At(z + 0.5f));
        return Vector3.Normalize(new Vector3(ahead.X - behind.X, ahead.Y - behind.Y, 1));
    }

    /// <summary>
    /// A place above the road. Its distance from the centre line is measured square to the road, not to the course's axis;
    /// else bends would pinch what is laid on it.
    /// </summary>
    public Vector3 Place(float z, float u, float lift)
    {
        var (road, direction) = (At(z), DirectionAt(z));
        var right = Vector3.Normalize(new Vector3(direction.Z, 0, -direction.X));
        return new Vector3(road.X, road.Y + lift, z) + (right * u);
    }

    /// <summary>A smooth curve through the points: each is passed in the direction from its last to its next neighbour.</summary>
    private static RoadPoint Bend(IReadOnlyList<RoadPoint> road, float z)
    {
        var i = 0;
        while (i < road.Count - 2 && road[i + 1].Z <= z)
            i++;

        var (from, to) = (road[i], road[i + 1]);
        var length = to.Z - from.Z;
        var t = (z - from.Z) / length;
        var (leave, arrive) = (Slope(road, i), Slope(road, i + 1));
        return new RoadPoint(
            z,
            Hermite(from.X, to.X, leave.X * length, arrive.X * length, t),
            Hermite(from.Y, to.Y, leave.Y * length, arrive.Y * length, t),
            float.Lerp(from.HalfWidth, to.HalfWidth, Numbers.SmoothStep(t)));
    }

    private static Vector2 Slope(IReadOnlyList<RoadPoint> road, int index)
    {
        // The road starts and ends straight ahead: the launcher stands at one end, the finish at the other.
        if (index == 0 || index == road.Count - 1)
            return Vector2.Zero;

        var (last, next) = (road[index - 1], road[index + 1]);
        return new Vector2(next.X - last.X, next.Y - last.Y) / (next.Z - last.Z);
    }

    /// <summary>A smooth way from one value to another.</summary>
    /// <param name="leave">How fast it changes at the start, for the whole way.</param>
    /// <param name="arrive">The same at the end.</param>
    /// <param name="t">0 to 1.</param>
    internal static float Hermite(float from, float to, float leave, float arrive, float t)
    {
        var (t2, t3) = (t * t, t * t * t);
        return (((2 * t3) - (3 * t2) + 1) * from) + ((t3 - (2 * t2) + t) * leave)
            + (((-2 * t3) + (3 * t2)) * to) + ((t3 - t2) * arrive);
    }
}
