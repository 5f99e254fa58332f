using Engine.Graphics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;

namespace Game.Debug.Meadow;

/// <summary>Plants grass beside the road around one place, thinner and in broader tufts with distance.</summary>
internal sealed class MeadowGrass(CourseBuilder course, MeadowQuality quality)
{
    private const float PatchSize = 8;
    private const float Height = 0.42f;

    private readonly CourseGround ground = course.Ground;
    private readonly Random random = new(7);

    public void Plant(Transform root, Material material, float aroundZ)
    {
        Mesh[] blades = [.. Enumerable.Range(0, 3).Select(far =>
            GrassBlades.Make(8, Math.Max(quality.BladeSegments - far, 1), quality.TuftSpacing * (0.7f + (far * 0.4f))))];
        for (var ahead = -PatchSize; ahead < quality.GrassReach; ahead += PatchSize)
        {
            var half = MathF.Min(16 + ahead, 40);
            for (var x = -half; x < half; x += PatchSize)
            {
                var patch = new SceneObject("Grass", root).Add(new GrassPatch { Material = material });
                patch.Blades = blades[ahead < 8 ? 0 : ahead < 24 ? 1 : 2];
                patch.SetTufts(Tufts(ground.Line.At(aroundZ + ahead).X + x, aroundZ + ahead, quality.TuftSpacing * (1 + (MathF.Max(ahead, 0) * 0.03f))));
            }
        }
    }

    private GrassTuft[] Tufts(float fromX, float fromZ, float spacing)
    {
        var tufts = new List<GrassTuft>();
        for (var z = fromZ; z < fromZ + PatchSize; z += spacing)
        {
            for (var x = fromX; x < fromX + PatchSize; x += spacing)
                AddTuft(tufts, x + (random.NextSingle() * spacing), z + (random.NextSingle() * spacing));
        }

        return [.. tufts];
    }

    private void AddTuft(List<GrassTuft> tufts, float x, float z)
    {
        if (ground.FromEdge(x, z) < 0.6f || course.Surfaces.WeightsAt(x, z).WeightOf(WhirlixSurfaceType.Grass) < 0.5f)
            return;

        var height = Height * (0.7f + (0.6f * Noise.At(x / 0.9f, z / 0.9f, 11)));
        tufts.Add(new GrassTuft(new Vector3(x, ground.Height(x, z), z), height, course.Picture.ColorAt(x, z), ground.Normal(x, z)));
    }
}
