/*
 * Turns a stretch of the course into cells of grass tufts. Plant lays a grid of square cells over
 * the stretch, fills them in parallel and drops those without a tuft. PlantCell shifts each cell
 * sideways with the road line and spreads candidate places over it, and Add keeps those that stand
 * on grass away from the edge.
 */
using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.Grass;

/// <summary>Plants the meadows of a course: wherever its ground is grass, densely beside the road and thinner up the hills.</summary>
internal sealed class CourseGrass(CourseGround ground, CourseSurfaces surfaces, GroundPicture picture, Material material)
{
    public const float CellSize = 8;

    private const float Height = 0.42f;
    private const float HalfWidth = 112;
    private const float TuftsPerSquareMetre = 12;

    public GrassSystem Between((float FromZ, float ToZ) range) =>
        new(() => Plant(range.FromZ, range.ToZ), CellSize * CellSize, material);

    /// <summary>Works on any thread.</summary>
    private GrassCell[] Plant(float fromZ, float toZ)
    {
        var columns = (int)(2 * HalfWidth / CellSize);
        // Rounded up, so the last row may reach past toZ: a stretch of 20 gets 3 rows, which cover
        // 24.
        var rows = (int)MathF.Ceiling((toZ - fromZ) / CellSize);
        return
        [
            .. ParallelEnumerable.Range(0, rows * columns).AsOrdered()
                .Select(i => PlantCell(((i % columns) * CellSize) - HalfWidth, fromZ + ((i / columns) * CellSize)))
                .Where(static cell => cell.Count > 0),
        ];
    }

    private GrassCell PlantCell(float offset, float z)
    {
        var x = ground.Line.At(z).X + offset;
        // Seeded by the place, so within one process a cell gets the same tufts whichever thread
        // plants it.
        var random = new Random(HashCode.Combine((int)x, (int)z));
        // Measured from the middle of the cell, with the first 8 free. Offset 0 gives 0 and all
        // 768 candidates; offset -112 has its middle at -108, which gives 100 and 768 / 51, so 15.
        var aside = MathF.Max(0, MathF.Abs(offset + (CellSize / 2)) - CellSize);
        var count = (int)(TuftsPerSquareMetre * CellSize * CellSize / (1 + (aside * aside / 200)));
        var tufts = new List<GrassTuft>(count);
        var start = new Vector2(random.NextSingle(), random.NextSingle());
        for (var i = 0; i < count; i++)
        {
            // Steps by these two numbers never leave a large gap, wherever one stops.
            var place = start + (i * new Vector2(0.7548777f, 0.5698403f));
            // Keeps only the fractions, so each place stays inside its own cell.
            place -= new Vector2(MathF.Floor(place.X), MathF.Floor(place.Y));
            Add(tufts, x + (place.X * CellSize), z + (place.Y * CellSize), random);
        }

        return new GrassCell([.. tufts]);
    }

    private void Add(List<GrassTuft> tufts, float x, float z, Random random)
    {
        var fromEdge = ground.FromEdge(x, z);
        if (fromEdge < 0.55f || surfaces.WeightsAt(x, z).WeightOf(WhirlixSurfaceType.Grass) < 0.5f)
            return;

        var clumps = 0.62f + (0.55f * Noise.At(x / 0.9f, z / 0.9f, 11)) + (0.35f * Noise.At(x / 4.2f, z / 4.2f, 12));
        // Grows from little more than half its height at the edge to the whole at 1.3 from it.
        var height = Height * clumps * (0.55f + (0.45f * Numbers.SmoothStep(0.5f, 1.3f, fromEdge)));
        var place = new Vector3(x, ground.Height(x, z), z);
        tufts.Add(new GrassTuft(place, height, picture.ColorAt(x, z), ground.Normal(x, z), random.NextSingle() * MathF.Tau));
    }
}
