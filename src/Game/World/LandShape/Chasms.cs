using Game.World.Road;

namespace Game.World.LandShape;

/// <summary>Where the road has broken off: chasms that cross it, and end far out among the hills.</summary>
internal sealed class Chasms(IReadOnlyList<RoadGap> gaps, CourseLine road, int seed)
{
    /// <summary>Beside a rim, with room for a flag.</summary>
    public const float Shoulder = 1;

    /// <summary>How far its rims wander, beside the road.</summary>
    private const float Wandering = 3.5f;

    /// <summary>Over which it gets dark.</summary>
    private const float Dusk = 7;

    /// <summary>Rims lie on the ground's rows, so that the road ends where its ground does.</summary>
    private readonly (float From, float To, float Depth, float Reach)[] chasms =
        [.. gaps.Select(static gap => (MathF.Round(gap.Z), MathF.Round(gap.ToZ), gap.Depth, gap.Reach))];

    public IEnumerable<(float From, float To)> Rims => chasms.Select(static chasm => (chasm.From, chasm.To));

    public bool AreNear(float fromZ, float toZ)
    {
        // Asked in every step of a run: a lambda would be garbage.
        foreach (var (from, to, _, _) in chasms)
        {
            if (to + Wandering > fromZ && from - Wandering < toZ)
                return true;
        }

        return false;
    }

    /// <summary>The rims on both sides of a place on the road; null where the road is whole.</summary>
    public (float From, float To)? At(float z)
    {
        foreach (var (from, to, _, _) in chasms)
        {
            if (z > from && z < to)
                return (from, to);
        }

        return null;
    }

    /// <summary>The place itself, or the last one before the chasm that is there.</summary>
    public float Before(float z) => At(z) is var (from, _) ? from - Shoulder : z;

    /// <summary>The same, behind the chasm.</summary>
    public float Behind(float z) => At(z) is var (_, to) ? to + Shoulder : z;

    /// <summary>How far the ground lies below the road, on the road itself.</summary>
    public float DepthOnRoadAt(float z)
    {
        var deepest = 0f;
        foreach (var (from, to, depth, _) in chasms)
            deepest = MathF.Max(deepest, depth * Numbers.Clamp01(MathF.Min(z - from, to - z) / CourseLand.RowSpacing));

        return deepest;
    }

    /// <summary>The land's height with the chasms in it, on one of its rows.</summary>
    public float Dig(float height, float x, float z, float fromEdge)
    {
        foreach (var chasm in chasms)
        {
            // The wall is as wide as a row, and lies within the rim.
            if (Inside(chasm, x, z, fromEdge) < CourseLand.RowSpacing)
                continue;

            var rubble = Numbers.SmoothStep(0.5f, 4, fromEdge) * Noise.At(x / 3, z / 3, seed) * 0.2f * chasm.Depth;
            var bottom = road.At(z).Y - chasm.Depth + rubble;
            height = MathF.Min(height, float.Lerp(bottom, height, Narrowness(chasm.Reach, fromEdge)));
        }

        return height;
    }

    /// <summary>Whether there is a chasm below a place.</summary>
    public bool Contains(float x, float z) => FromRim(x, z) < 0;

    /// <summary>How far a place lies from the nearest chasm; negative in one, and infinite where none is near.</summary>
    public float FromRim(float x, float z)
    {
        var nearest = float.PositiveInfinity;
        foreach (var chasm in chasms)
        {
            if (z > chasm.From - Wandering && z < chasm.To + Wandering && road.At(z) is var middle)
                nearest = MathF.Min(nearest, -Inside(chasm, x, z, MathF.Abs(x - middle.X) - middle.HalfWidth));
        }

        return nearest;
    }

    /// <summary>Metres along the course from the nearer wall of the chasm around a place: negative before the far one.</summary>
    public float FromWall(float x, float z) => At(z) is var (from, to) && z > (from + to) / 2 ? FromRim(x, z) : -FromRim(x, z);

    /// <summary>How much of the daylight comes down to a place.</summary>
    public float LightAt(float x, float z) => chasms.Length == 0 ? 1 : 1 - (0.62f * Numbers.SmoothStep(0, Dusk, -FromRim(x, z) * 4));

    private float Inside((float From, float To, float Depth, float Reach) chasm, float x, float z, float fromEdge)
    {
        var wander = Wandering * Numbers.SmoothStep(1, 9, fromEdge);
        var narrow = (chasm.To - chasm.From) * 0.5f * Narrowness(chasm.Reach, fromEdge);
        var from = chasm.From + narrow + (wander * ((2 * Noise.At(x / 5, 0, seed + 1)) - 1));
        var to = chasm.To - narrow + (wander * ((2 * Noise.At(x / 5, 0, seed + 2)) - 1));
        return MathF.Min(z - from, to - z);
    }

    /// <summary>0 where a chasm is as on the road, 1 where it has come to its end.</summary>
    private static float Narrowness(float reach, float fromEdge) => Numbers.SmoothStep(reach * RoadGap.WidePart, reach, fromEdge);
}
