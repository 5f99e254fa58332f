using System.Runtime.CompilerServices;
using Engine.Content;
using Game.World.Courses;
using Game.World.Road;
using Game.World.Things;

namespace Game.World.LandShape;

/// <summary>
/// The shape of a course's land: heights on rows across the road that lie dense beside it and wide far away. What is drawn,
/// what the physics feels and where things stand all come from these same heights.
/// </summary>
public sealed class CourseLand
{
    /// <summary>Land behind the launcher and beyond the road's end, so that the horizon is never empty.</summary>
    public const float Before = 48;
    public const float Beyond = 272;
    public const float RowSpacing = 1;

    /// <summary>
    /// The rows that count: beside the road each one, further away some, and the land is straight between them. So it takes few
    /// triangles to draw it just as it is driven on.
    /// </summary>
    internal static readonly RowSteps Rows = new(1, 4, 16);

    /// <summary>On each side of the road.</summary>
    public const float LandWidth = 260;

    /// <summary>That a road over a lake lies at least.</summary>
    private const float AboveWater = 0.5f;

    /// <summary>How far the foot of the cliffs wanders, how wide their faces are, and how far behind the first a second one stands.</summary>
    private const float CliffWandering = 9;
    private const float CliffFace = 3;
    private const float UpperCliff = 9;

    private readonly CourseData data;
    private readonly float[] heights;
    private readonly int rows;

    /// <summary>The column in which each metre from the road's edge begins.</summary>
    private readonly int[] columnsByMetre;

    public CourseLand(CourseData data)
    {
        this.data = data;
        Offsets = MakeOffsets();
        columnsByMetre = [.. Enumerable.Range(0, (int)LandWidth + 1).Select(metre => Array.FindLastIndex(Offsets, offset => offset <= metre))];
        (MiddleColumn, FarColumn) = ((int)ColumnOf(10), (int)ColumnOf(60));
        // The bank at the end is what remains after the last full step.
        var steps = (int)MathF.Ceiling((Before + data.Length + Beyond) / RowSpacing / Rows.Far);
        rows = (steps * Rows.Far) + (int)(Bluffs.BeyondEnd / RowSpacing) + 1;
        Line = new CourseLine(data.Road, StartZ, EndZ);
        Clearings = [.. data.Entries().SelectMany(line => line.Entry.Clearings(Line))];
        Ridges = new Ridges(data.Ridges, data.Seed + 90);
        Basins = new Basins(data.Lakes, Line, data.Seed + 70);
        Chasms = new Chasms(data.Gaps, Line, data.Seed + 80);
        Bridges = new Bridges([.. data.Bridges], Line, Chasms);
        Roads = new TerrainRoads(data.Roads, Line, (x, z) => MathF.Max(Natural(x, z, FromEdge(x, z)), Basins.WaterAt(x, z) + AboveWater));
        heights = new float[rows * Offsets.Length * 2];
        Parallel.For(0, rows, FillRow);
        Parallel.For(MiddleColumn, Offsets.Length, Straighten);
    }

    public CourseLine Line { get; }

    /// <summary>Of the road that is played, from z = 0 on.</summary>
    public float Length => data.Length;

    internal Basins Basins { get; }

    internal Bridges Bridges { get; }

    internal TerrainRoads Roads { get; }

    internal Chasms Chasms { get; }

    internal Ridges Ridges { get; }

    internal Clearing[] Clearings { get; }

    /// <summary>Where their faces stand, from the road's edge; null without any.</summary>
    internal FloatRange? CliffFaces => data.Land.CliffHeight > 0
        ? new(data.Land.CliffDistance - (CliffWandering / 2), data.Land.CliffDistance + (CliffWandering / 2) + UpperCliff + CliffFace)
        : null;

    /// <summary>Distances from the road's edge at which there are heights, on both sides.</summary>
    public float[] Offsets { get; }

    /// <summary>From here on, and from the far column on, only some rows count.</summary>
    internal int MiddleColumn { get; }

    internal int FarColumn { get; }

    public static float StartZ => -Before;

    public float EndZ => StartZ + ((rows - 1) * RowSpacing);

    /// <summary>Distance from the road's edge; negative on the road.</summary>
    public float FromEdge(float x, float z)
    {
        var road = Line.At(z);
        return MathF.Abs(x - road.X) - road.HalfWidth;
    }

    /// <summary>The height that everything stands and rolls on, road included. The land goes on level beyond its borders.</summary>
    public float Height(float x, float z) => Height(x, Line.At(z));

    /// <summary>The same for callers that ask for many places across the road.</summary>
    /// <param name="road">Where it runs at their z.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Height(float x, in RoadPoint road)
    {
        var offset = MathF.Abs(x - road.X) - road.HalfWidth;
        if (offset <= Offsets[1])
            return road.Y - Chasms.DepthOnRoadAt(road.Z);

        var place = Math.Clamp((road.Z - StartZ) / RowSpacing, 0, rows - 1.001f);
        var row = (int)place;
        var column = ColumnOf(offset);
        var (inner, fraction) = ((int)column, column - (int)column);
        var at = Index(row, x < road.X ? 0 : 1, inner);
        var next = at + (2 * Offsets.Length);
        var near = float.Lerp(heights[at], heights[at + 1], fraction);
        var far = float.Lerp(heights[next], heights[next + 1], fraction);
        return Roads.Lay(float.Lerp(near, far, place - row), x, road);
    }

    /// <summary>The height of the ground, or of the water or the bridge above it.</summary>
    public float Surface(float x, float z) => MathF.Max(Height(x, z), MathF.Max(Basins.WaterAt(x, z), Bridges.DeckAt(x, z)));

    /// <summary>How far a place lies from the nearest bridge or second road; negative on one, and infinite where there is none.</summary>
    internal float FromSideRoad(float x, float z) => MathF.Min(Bridges.FromDeck(x, z), Roads.FromEdge(x, z));

    public Vector3 Normal(float x, float z)
    {
        const float reach = 0.6f;
        var road = Line.At(z);
        return Vector3.Normalize(new Vector3(
            Height(x - reach, road) - Height(x + reach, road),
            2 * reach,
            Height(x, z - reach) - Height(x, z + reach)));
    }

    /// <summary>Where things have their place. Above a chasm that is as high as the road was.</summary>
    public float Level(float x, float z) => Chasms.Contains(x, z) ? MathF.Max(Height(x, z), Line.At(z).Y) : Height(x, z);

    /// <summary>A place on the course: metres along the road and right of its centre line, facing along it.</summary>
    public (Vector3 Position, Quaternion Rotation) PoseAt(float z, float u)
    {
        var x = Line.At(z).X + u;
        var forward = Line.DirectionAt(z);
        var isOnRoad = FromEdge(x, z) < 0;
        return (new Vector3(x, Level(x, z), z), Rotations.Look(isOnRoad ? forward : forward.Planar()));
    }

    internal float HeightAt(int row, int side, int column) => heights[Index(row, side, column)];

    /// <summary>Where a distance from the road's edge lies among the <see cref="Offsets"/>; always before the last.</summary>
    internal float ColumnOf(float offset)
    {
        var column = offset <= 0 ? 0 : columnsByMetre[(int)MathF.Min(offset, LandWidth)];
        while (column < Offsets.Length - 2 && Offsets[column + 1] <= offset)
            column++;

        column = Math.Min(column, Offsets.Length - 2);
        var fraction = (offset - Offsets[column]) / (Offsets[column + 1] - Offsets[column]);
        return column + Math.Clamp(fraction, 0, 0.9999f);
    }

    private int Index(int row, int side, int column) => (((row * 2) + side) * Offsets.Length) + column;

    private static float[] MakeOffsets()
    {
        // The first lies below the road's edge, so that no gap shows between road and land.
        var offsets = new List<float> { -0.45f, 0.05f };
        while (offsets[^1] * 1.15f < Bluffs.Offsets[0])
            offsets.Add(offsets[^1] + MathF.Max(offsets[^1] * 0.15f, 0.7f));

        return [.. offsets, .. Bluffs.Offsets, 190, LandWidth];
    }

    private void FillRow(int row)
    {
        var z = StartZ + (row * RowSpacing);
        var road = Line.At(z);
        for (var side = 0; side < 2; side++)
        {
            for (var column = 0; column < Offsets.Length; column++)
            {
                var x = road.X + ((side == 0 ? -1 : 1) * (road.HalfWidth + Offsets[column]));
                var height = Roads.Level(Natural(x, z, Offsets[column]), x, z, Offsets[column]);
                height = Bridges.Dig(height, x, z, Offsets[column]);
                heights[Index(row, side, column)] = Chasms.Dig(height, x, z, Offsets[column]);
            }
        }
    }

    private void Straighten(int column)
    {
        var step = column < FarColumn ? Rows.Middle : Rows.Far;
        for (var row = 0; row < rows; row++)
        {
            var from = row - (row % step);
            var to = Math.Min(from + step, rows - 1);
            for (var side = 0; side < 2 && row > from && row < to; side++)
            {
                heights[Index(row, side, column)] =
                    float.Lerp(HeightAt(from, side, column), HeightAt(to, side, column), (row - from) / (float)(to - from));
            }
        }
    }

    /// <summary>With its lakes, but before anybody has built there.</summary>
    private float Natural(float x, float z, float offset) => Basins.Dig(Line.At(z).Y + Land(x, z, offset), x, z, offset);

    /// <summary>Level beside the road, then knolls, then hills, then the rise towards the horizon.</summary>
    private float Land(float x, float z, float offset)
    {
        var (seed, shape) = (data.Seed, data.Land);
        var knolls = Numbers.SmoothStep(1.5f, 9, offset) * (Noise.At(x / 8, z / 8, seed) - 0.35f) * 1.4f;
        var hills = Numbers.SmoothStep(5, 45, offset) * (Noise.At(x / 26, z / 26, seed + 1) - 0.25f) * 9;
        var rise = Numbers.SmoothStep(20, 160, offset) * Noise.At(x / 90, z / 90, seed + 2) * 34;
        var height = ((knolls + hills) * shape.Hills) + (rise * shape.Valley);
        if (shape.Dunes > 0)
            height += shape.Dunes * Dunes(x, z, offset);

        if (shape.CliffHeight > 0)
            height += shape.CliffHeight * Cliffs(x, z, offset);

        return height + Bluffs.At(x, z, offset, seed + 7) - Ridges.LoweringAt(x, z, offset);
    }

    private float Dunes(float x, float z, float offset)
    {
        var along = (z / 17) + (x / 31) + (Noise.At(x / 40, z / 40, data.Seed + 3) * 2.5f);
        var wave = Numbers.Repeat(along, 1);
        // A long way up against the wind, a short one down behind the crest.
        var crest = wave < 0.72f ? Numbers.SmoothStep(wave / 0.72f) : Numbers.SmoothStep((1 - wave) / 0.28f);
        return Numbers.SmoothStep(2, 12, offset) * crest * 1.7f * Noise.At(x / 22, z / 22, data.Seed + 4);
    }

    private float Cliffs(float x, float z, float offset)
    {
        var foot = data.Land.CliffDistance + ((Noise.At(x / 14, z / 14, data.Seed + 5) - 0.5f) * CliffWandering);
        var terrace = Numbers.SmoothStep(foot, foot + 2.5f, offset)
            + (0.8f * Numbers.SmoothStep(foot + UpperCliff, foot + (UpperCliff + CliffFace), offset));
        return terrace * (0.6f + (0.5f * Noise.At(x / 35, z / 35, data.Seed + 6)));
    }
}

/// <summary>For numbers that say how far beside the road something is: there has to be land.</summary>
internal sealed class OnLandAttribute() : FromAttribute(-CourseLand.LandWidth, to: CourseLand.LandWidth);
