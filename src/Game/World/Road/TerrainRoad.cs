using Game.World.Courses;
using Game.World.Road;

namespace Kestrun.LevelDesign;

/// <summary>Where a <see cref="TerrainRoadPath"/> runs, and how high it lies everywhere.</summary>
internal sealed class TerrainRoad
{
    /// <summary>Over so many metres at least it evens out what the land does, or it would throw whoever is fast.</summary>
    private const float ShortestPart = 12;
    private const int SamplesInPart = 4;

    private readonly CourseLine middle;

    /// <summary>From its start to each metre of z.</summary>
    private readonly float[] lengths;

    /// <summary>Its heights along lines from its left edge to its right one.</summary>
    private readonly CourseLine[] heights;

    /// <param name="road">That of the course.</param>
    /// <param name="land">Its height by x and z.</param>
    public TerrainRoad(TerrainRoadPath path, CourseLine road, Func<float, float, float> land)
    {
        Path = path;
        middle = path.Line(road);
        LeavesCourse = MathF.Abs(path.U) < road.At(path.Z).HalfWidth;
        lengths = new float[(int)MathF.Ceiling(path.ToZ - path.Z) + 1];
        for (var i = 1; i < lengths.Length; i++)
            lengths[i] = lengths[i - 1] + (1 / DirectionAt(path.Z + i - 0.5f).Z);

        heights = [.. Enumerable.Range(0, path.WidthSubdivisions + 1).Select(column =>
        {
            var across = float.Lerp(-HalfWidth, HalfWidth, column / (float)path.WidthSubdivisions);
            // With one part more at each end, from where it already has its slope.
            return new CourseLine([.. Enumerable.Range(-1, path.PathSubdivisions + 3).Select(part => Node(part, across))]);
        })];

        RoadPoint Node(int part, float across)
        {
            var t = part / (float)path.PathSubdivisions;
            var z = float.Lerp(path.Z, path.ToZ, t);
            var height = LandAround(land, z, path.AlignToTerrainNormal ? across : 0) + path.HeightOffsetAt(t);
            return new RoadPoint(z, Y: height - (across * middle.At(z).Y));
        }
    }

    public TerrainRoadPath Path { get; }

    /// <summary>It begins on the course's road, which parts there.</summary>
    public bool LeavesCourse { get; }

    public float HalfWidth => Path.RoadWidthMeters / 2;

    /// <summary>A place on it or beside it.</summary>
    /// <param name="across">From its middle, positive to the right.</param>
    public Vector3 At(float z, float across)
    {
        var (direction, x) = (DirectionAt(z), middle.At(z).X);
        return new Vector3(x + (across * direction.Z), HeightAt(z, across), z - (across * direction.X));
    }

    /// <summary>The way along it, as seen from above.</summary>
    public Vector3 DirectionAt(float z) => Vector3.Normalize(middle.DirectionAt(z).Planar());

    /// <summary>Metres of road from its start to a place.</summary>
    public float LengthTo(float z)
    {
        var metres = Math.Clamp(z - Path.Z, 0, lengths.Length - 1.001f);
        return float.Lerp(lengths[(int)metres], lengths[(int)metres + 1], metres - (int)metres);
    }

    /// <param name="z">Of its middle beside the place.</param>
    public float HeightAt(float z, float across)
    {
        var column = (across + HalfWidth) / Path.RoadWidthMeters * (heights.Length - 1);
        var left = Math.Clamp((int)column, 0, heights.Length - 2);
        return float.Lerp(heights[left].At(z).Y, heights[left + 1].At(z).Y, column - left);
    }

    /// <summary>Whether a place may lie within so many metres of it; asked for all places of the land.</summary>
    public bool IsNear(float x, float z, float reach) =>
        z > Path.Z - reach && z < Path.ToZ + reach && MathF.Abs(x - middle.At(z).X) < (HalfWidth + reach) * 1.5f;

    /// <returns>Where on the road's middle a place belongs, how far right of that it lies, and how far from the edge: negative on the road.</returns>
    public (float Z, float Across, float FromEdge) Find(float x, float z)
    {
        var (aside, towards) = (x - middle.At(z).X, DirectionAt(z));
        var nearest = z + (aside * towards.X * towards.Z);
        var direction = DirectionAt(nearest);
        var across = ((x - middle.At(nearest).X) * direction.Z) - ((z - nearest) * direction.X);
        return (nearest, across, MathF.Max(MathF.Abs(across) - HalfWidth, MathF.Max(Path.Z - nearest, nearest - Path.ToZ)));
    }

    /// <summary>The mean of the land along a part of the road before and behind a place, which counts most.</summary>
    private float LandAround(Func<float, float, float> land, float z, float across)
    {
        var reach = MathF.Max((Path.ToZ - Path.Z) / Path.PathSubdivisions, ShortestPart);
        var (sum, weights) = (0f, 0f);
        for (var i = 1 - SamplesInPart; i < SamplesInPart; i++)
        {
            var (at, weight) = (z + (reach * i / SamplesInPart), SamplesInPart - MathF.Abs(i));
            var direction = DirectionAt(at);
            sum += weight * land(middle.At(at).X + (across * direction.Z), at - (across * direction.X));
            weights += weight;
        }

        return sum / weights;
    }
}
