using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;

namespace Game.World.Grass;

/// <summary>Plants the meadows of a course: wherever its ground is grass, densely beside the road and thinner up the hills.</summary>
internal sealed class CourseGrass(CourseGround ground, CourseSurfaces surfaces, GroundPicture picture)
{
    private const float CellSize = 8;
    private const float TuftsPerSquareMetre = 12;
    private const float Height = 0.42f;

    /// <summary>To both sides of the road, in metres.</summary>
    private const float Width = 112;

    public GrassCell[] Plant(float fromZ, float toZ)
    {
        var cells = new List<GrassCell>();
        for (var z = fromZ; z < toZ; z += CellSize)
        {
            for (var u = -Width; u < Width; u += CellSize)
            {
                if (PlantCell(ground.Line.At(z).X + u, z, MathF.Abs(u + (CellSize / 2))) is { Count: > 0 } cell)
                    cells.Add(cell);
            }
        }

        return [.. cells];
    }

    private GrassCell PlantCell(float x, float z, float aside)
    {
        var random = new Random(((int)x * 7919) + (int)z);
        var count = (int)(TuftsPerSquareMetre * CellSize * CellSize / (1 + (aside * aside / 250)));
        var tufts = new List<GrassTuft>(count);
        var first = new Vector2(random.NextSingle(), random.NextSingle());
        for (var i = 0; i < count; i++)
        {
            // Steps by these two numbers never leave a large gap, wherever one stops.
            var place = first + (i * new Vector2(0.7548777f, 0.5698403f));
            Add(tufts, x + (Numbers.Repeat(place.X, 1) * CellSize), z + (Numbers.Repeat(place.Y, 1) * CellSize), random);
        }

        return new GrassCell([.. tufts], CellSize * CellSize * tufts.Count / count);
    }

    private void Add(List<GrassTuft> tufts, float x, float z, Random random)
    {
        var fromEdge = ground.FromEdge(x, z);
        if (fromEdge < 0.6f || surfaces.WeightsAt(x, z).WeightOf(WhirlixSurfaceType.Grass) < 0.5f)
            return;

        var clumps = 0.62f + (0.55f * Noise.At(x / 0.9f, z / 0.9f, 11)) + (0.35f * Noise.At(x / 4.2f, z / 4.2f, 12));
        var height = Height * clumps * (0.4f + (0.6f * Numbers.SmoothStep(0.5f, 1.4f, fromEdge)));
        var place = new Vector3(x, ground.Height(x, z), z);
        tufts.Add(new GrassTuft(place, height, picture.ColorAt(x, z), ground.Normal(x, z), random.NextSingle() * MathF.Tau));
    }
}
