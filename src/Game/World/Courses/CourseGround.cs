namespace Game.World.Courses;

/// <summary>
/// The land of a course: heights on rows across the road that lie dense beside it and wide far away. What is drawn, what the
/// physics feels and where things stand all come from these same heights.
/// </summary>
public sealed class CourseGround
{
    /// <summary>Land in front of the launcher's back and beyond the road's end, so that the horizon is never empty.</summary>
    public const float Before = 48;
    public const float Beyond = 272;
    public const float RowSpacing = 1;

    private readonly CourseData data;
    private readonly float[] heights;
    private readonly float startZ;
    private readonly int rows;

    public CourseGround(CourseData data)
    {
        this.data = data;
        Line = new CourseLine(data.Road);
        Offsets = MakeOffsets();
        startZ = -Before;
        rows = (int)((Before + data.Length + Beyond) / RowSpacing) + 1;
        heights = new float[rows * Offsets.Length * 2];
        Parallel.For(0, rows, FillRow);
    }

    public CourseLine Line { get; }

    /// <summary>Distances from the road's edge at which there are heights, on both sides.</summary>
    public float[] Offsets { get; }

    public float StartZ => startZ;

    public float EndZ => startZ + ((rows - 1) * RowSpacing);

    /// <summary>Distance from the road's edge; negative on the road.</summary>
    public float FromEdge(float x, float z)
    {
        var road = Line.At(z);
        return MathF.Abs(x - road.X) - road.HalfWidth;
    }

    /// <summary>The height that everything stands and rolls on, road included.</summary>
    public float Height(float x, float z)
    {
        var place = Math.Clamp((z - startZ) / RowSpacing, 0, rows - 1.001f);
        var row = (int)place;
        var road = Line.At(z);
        var offset = MathF.Abs(x - road.X) - road.HalfWidth;
        if (offset <= Offsets[1])
            return road.Y;

        var side = x < road.X ? 0 : 1;
        var column = ColumnOf(offset, out var fraction);
        var near = float.Lerp(HeightAt(row, side, column), HeightAt(row, side, column + 1), fraction);
        var far = float.Lerp(HeightAt(row + 1, side, column), HeightAt(row + 1, side, column + 1), fraction);
        return float.Lerp(near, far, place - row);
    }

    public Vector3 Normal(float x, float z)
    {
        const float reach = 0.6f;
        return Vector3.Normalize(new Vector3(
            Height(x - reach, z) - Height(x + reach, z),
            2 * reach,
            Height(x, z - reach) - Height(x, z + reach)));
    }

    /// <summary>A place on the course: metres along the road and right of its centre line, facing along it.</summary>
    public (Vector3 Position, Quaternion Rotation) PoseAt(float z, float u)
    {
        var x = Line.At(z).X + u;
        var forward = Line.DirectionAt(z);
        var isOnRoad = FromEdge(x, z) < 0;
        return (new Vector3(x, Height(x, z), z), Rotations.Look(isOnRoad ? forward : forward.Planar()));
    }

    /// <summary>How much of another ground covers this place, 0 to 1. The last patch wins where they meet.</summary>
    public (GroundKind Kind, float Weight) PatchAt(float x, float z)
    {
        var u = x - Line.At(z).X;
        var ragged = (ValueNoise.At(x / 2.6f, z / 2.6f, data.Seed + 40) - 0.5f) * 3.2f;
        var best = (Kind: GroundKind.Land, Weight: 0f);
        foreach (var patch in data.Patches)
        {
            var inside = MathF.Min(MathF.Min(z - patch.FromZ, patch.ToZ - z), MathF.Min(u - patch.FromU, patch.ToU - u));
            var weight = ValueNoise.Step(inside + ragged, -0.5f, 0.7f);
            if (weight > 0 && weight >= best.Weight)
                best = (patch.Kind, weight);
        }

        return best;
    }

    internal float HeightAt(int row, int side, int column) => heights[(((row * 2) + side) * Offsets.Length) + column];

    private static float[] MakeOffsets()
    {
        // The first lies below the road's edge, so that no gap shows between road and land.
        var offsets = new List<float> { -0.4f, 0.05f };
        while (offsets[^1] < 260)
            offsets.Add(offsets[^1] + Math.Clamp(offsets[^1] * 0.13f, 0.65f, 24));

        return [.. offsets];
    }

    private int ColumnOf(float offset, out float fraction)
    {
        var found = Array.BinarySearch(Offsets, offset);
        var column = Math.Clamp(found < 0 ? ~found - 1 : found, 0, Offsets.Length - 2);
        fraction = Numbers.Clamp01((offset - Offsets[column]) / (Offsets[column + 1] - Offsets[column]));
        return column;
    }

    private void FillRow(int row)
    {
        var z = startZ + (row * RowSpacing);
        var road = Line.At(z);
        for (var side = 0; side < 2; side++)
        {
            for (var column = 0; column < Offsets.Length; column++)
            {
                var x = road.X + ((side == 0 ? -1 : 1) * (road.HalfWidth + Offsets[column]));
                heights[(((row * 2) + side) * Offsets.Length) + column] = road.Y + Land(x, z, Offsets[column]);
            }
        }
    }

    /// <summary>Level beside the road, then knolls, then hills, then the rise towards the horizon.</summary>
    private float Land(float x, float z, float offset)
    {
        var seed = data.Seed;
        var knolls = ValueNoise.Step(offset, 1.5f, 9) * (ValueNoise.At(x / 7, z / 7, seed) - 0.35f) * 1.3f;
        var hills = ValueNoise.Step(offset, 5, 45) * (ValueNoise.At(x / 26, z / 26, seed + 1) - 0.25f) * 9;
        var rise = ValueNoise.Step(offset, 20, 160) * ValueNoise.At(x / 90, z / 90, seed + 2) * 34;
        return ((knolls + hills) * data.Hills) + (rise * data.Valley);
    }
}
