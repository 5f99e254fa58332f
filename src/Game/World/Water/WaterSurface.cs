using Engine.Graphics;
using Game.World.Courses;
using Game.World.LandShape;

namespace Environment.Props;

/// <summary>
/// The level surface of a lake in three levels of detail. Its vertices know how deep the water is below them, from which the
/// shader makes colour, shore and foam, and where in the lake they are, for what the water mirrors.
/// </summary>
internal sealed class WaterSurface
{
    /// <summary>Depth that counts as the deepest, in metres; the shader knows it too.</summary>
    private const float Deepest = 2.5f;

    /// <summary>
    /// Shallows that one can drive through are shown at least as deep as this, in metres. Else the foam of the shore would lie
    /// over all of them, and nobody would take them for water.
    /// </summary>
    private const float ShownDepth = 0.75f;

    /// <summary>Size that counts as the largest, from the middle in metres; the shader knows it too.</summary>
    private const float Largest = 64;

    private const float Cell = 0.5f;

    /// <summary>A larger lake has larger cells, or its many corners would cost more than all the land around it.</summary>
    private const float MostCells = 64;

    /// <summary>Of the basin's size: what lies farther out is land.</summary>
    private const float Reach = 1.3f;

    private readonly StretchMeshes meshes;

    /// <summary>Takes a while; levels are prepared on worker threads.</summary>
    public WaterSurface(CourseLand land, Lake lake) => meshes = new(Build(land, lake, 1), Build(land, lake, 2), Build(land, lake, 4));

    public Renderer Renderer(Material material) =>
        new StretchRenderer(meshes, mustFit: false) { Material = material, ShadowCasting = ShadowCasting.Off };

    private static Mesh Build(CourseLand land, Lake lake, int step)
    {
        var cell = MathF.Max(Cell, MathF.Max(lake.HalfWidth, lake.HalfLength) / MostCells) * step;
        var middle = new Vector3(land.Line.At(lake.Z).X + lake.U, land.Basins.LevelOf(lake), lake.Z);
        var (across, along) = ((int)MathF.Ceiling(lake.HalfWidth * Reach / cell), (int)MathF.Ceiling(lake.HalfLength * Reach / cell));
        var columns = (2 * across) + 1;
        var builder = new MeshBuilder();
        var depths = new float[columns * ((2 * along) + 1)];
        var murk = ToByte(lake.Depth > Lake.ShallowMeters ? 1 : 0);
        var (halfWidth, halfLength) = (ToByte(lake.HalfWidth / Largest), ToByte(lake.HalfLength / Largest));
        for (var i = 0; i < depths.Length; i++)
        {
            var place = middle + (new Vector3((i % columns) - across, 0, (i / columns) - along) * cell);
            depths[i] = land.Basins.WaterDepthAt(lake, place.X, place.Z, land.Height(place.X, place.Z));
            builder.AddVertex(place, Vector3.UnitY, new Color32(ToByte(Shown(lake, depths[i]) / Deepest), halfWidth, halfLength, murk));
        }

        for (var i = 0; i < depths.Length - columns - 1; i++)
        {
            var isWet = depths[i] > 0 || depths[i + 1] > 0 || depths[i + columns] > 0 || depths[i + columns + 1] > 0;
            if (isWet && i % columns < columns - 1)
                builder.AddQuad(i, i + columns, i + columns + 1, i + 1);
        }

        var mesh = builder.Build("Water");
        mesh.Uv = [.. mesh.Positions.Select(place => new Vector2(place.X - middle.X, place.Z - middle.Z))];
        return mesh;
    }

    /// <summary>The shore stays as it is; the bottom is lowered behind it.</summary>
    private static float Shown(Lake lake, float depth) =>
        depth + (MathF.Max(ShownDepth - lake.Depth, 0) * Numbers.SmoothStep(0.12f, 0.34f, depth));

    private static byte ToByte(float part) => (byte)(255 * Numbers.Clamp01(part));
}
