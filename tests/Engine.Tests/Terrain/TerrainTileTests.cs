/*
 * Checks terrain from two sides: TerrainTile, which answers for height, weights and colour at a
 * place in the world, and TerrainModel, which cuts the ground into patches with ever coarser
 * levels. Data builds square test ground from a function of column and row, with samples one unit
 * apart, and Slope uses it for ground that rises evenly along x. AreaFromAbove adds up the
 * triangles of a level, so that a gap or a flipped triangle shows as a wrong area.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Physics;
using Engine.Terrain;

namespace Engine.Tests.Terrain;

public sealed class TerrainTileTests : IDisposable
{
    private static readonly TerrainLayer Grass = new("Grass", Color.FromHex("57B836"), Color.FromHex("7ACB3C"));
    private static readonly TerrainLayer Sand = new("Sand", Color.FromHex("F4BE6E"), Color.FromHex("FFD892"));

    private readonly GameWorld world = new();
    private readonly Scene scene;

    public TerrainTileTests() => scene = world.Scenes.Create("Test");

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_tile_that_is_switched_off_still_answers_for_its_place_in_the_world()
    {
        var tile = new SceneObject("tile", scene, active: false).Add(new TerrainTile { Data = Slope() });
        tile.Transform.Position = new Vector3(100, 5, 200);

        // 103 lies 3 units into the tile, where the slope is 1.5 high, and the tile itself stands
        // at 5. The next call asks at 99, one unit before its border.
        Assert.True(tile.TrySample(103, 201, out var height, out var normal));
        Assert.Equal(5 + 1.5f, height, 4);
        Assert.Equal(Vector3.Normalize(new Vector3(-0.5f, 1, 0)), normal);
        Assert.False(tile.TrySample(99, 201, out _, out _));
    }

    [Fact]
    public void Weights_blend_between_their_places_and_end_at_the_border()
    {
        // Two bytes for each of 2 x 2 places, one per layer. Both rows are alike: all Grass at x =
        // 0 and all Sand at x = 64.
        byte[] weights = [255, 0, 0, 255, 255, 0, 0, 255];
        var data = new TerrainData(Slope().Ground, [Grass, Sand], weights, 2);
        var tile = new SceneObject("tile", scene).Add(new TerrainTile { Data = data });
        Span<float> found = stackalloc float[2];

        // 16 is a quarter of the way from Grass to Sand, hence 0.75 and 0.25.
        Assert.True(tile.TrySampleWeights(16, 32, found));
        Assert.Equal([0.75f, 0.25f], found.ToArray());
        Assert.False(tile.TrySampleWeights(64.1f, 0, found));
        // Both colours of Sand have more red than those of Grass, so red must grow towards x = 64.
        Assert.True(tile.ColorAt(60, 10).R > tile.ColorAt(4, 10).R);
        Assert.Equal(255, ((Texture2D)data.WeightTextures[0]).GetPixel(1, 1).G);
    }

    [Fact]
    public void Flat_ground_is_drawn_coarsely_and_rough_ground_finely()
    {
        var random = new Random(1);
        // The fixed seed gives the same ground on each run.
        var rough = TerrainModel.Build(Data(65, (_, _) => random.NextSingle()));
        var flat = TerrainModel.Build(Data(65, (_, _) => 3));

        // 65 samples a side make 64 cells, which are cut into 2 x 2 patches of 32.
        Assert.Equal(4, flat.Patches.Count);
        Assert.All(flat.Patches, patch => Assert.Equal(0, patch.Errors[^1], 5));
        // Heights lie between 0 and 1, so no error can be above 1, and ground this rough is off by
        // at least half of that in the first coarser level.
        Assert.All(rough.Patches, patch => Assert.InRange(patch.Errors[1], 0.5f, 1));
        // Fewer than 40 indices are at most 13 triangles for the whole patch, skirts included.
        Assert.All(flat.Patches, patch => Assert.True(patch.Mesh.SubMeshes[^1].IndexCount < 40));
    }

    [Fact]
    public void Every_level_covers_the_whole_patch_with_triangles_that_face_up()
    {
        // 40 cells make patches of 32 and 8, and levels that don't divide them evenly.
        foreach (var patch in TerrainModel.Build(Data(41, (x, z) => MathF.Sin(x) + z)).Patches)
        {
            foreach (var level in patch.Mesh.SubMeshes)
            {
                var size = patch.Mesh.Bounds.Size;
                Assert.Equal(size.X * size.Z, AreaFromAbove(patch.Mesh, level), 0.01f);
            }
        }
    }

    [Fact]
    public void Holes_stay_open_at_every_distance()
    {
        var holes = new bool[64 * 64];
        // Row 10, column 10 of the cells, which lies in the first patch; the finest level must
        // lack exactly this one unit of area.
        holes[(10 * 64) + 10] = true;
        var ground = new HeightField(new float[65 * 65], 65, new Vector2(64, 64), holes: holes);

        var patch = TerrainModel.Build(new TerrainData(ground, Grass)).Patches[0];

        Assert.Equal((32 * 32) - 1, AreaFromAbove(patch.Mesh, patch.Mesh.SubMeshes[0]), 0.01f);
        // No tolerance can admit an infinite error, so the coarser level, which could close the
        // hole, is never good enough.
        Assert.True(float.IsInfinity(patch.Errors[1]));
    }

    private static TerrainData Slope() => Data(65, (x, _) => x / 2f);

    private static TerrainData Data(int side, Func<int, int, float> height)
    {
        var heights = new float[side * side];
        // Samples lie row by row along x: with 65 a side, index 66 is x = 1, z = 1.
        for (var i = 0; i < heights.Length; i++)
            heights[i] = height(i % side, i / side);

        return new TerrainData(new HeightField(heights, side, new Vector2(side - 1, side - 1)), Grass);
    }

    /// <summary>Triangles that face down would count negative; upright skirts count nothing.</summary>
    private static float AreaFromAbove(Mesh mesh, SubMesh level)
    {
        var area = 0f;
        for (var i = level.FirstIndex; i < level.FirstIndex + level.IndexCount; i += 3)
        {
            var (a, b, c) = (mesh.Positions[mesh.Indices[i]], mesh.Positions[mesh.Indices[i + 1]], mesh.Positions[mesh.Indices[i + 2]]);
            // Half the Y of the cross product is the triangle's area on the ground plane, with its
            // sign from the order of the corners.
            area += Vector3.Cross(b - a, c - a).Y / 2;
        }

        return area;
    }
}
