using System.Numerics;
using Engine.Graphics;
using Game.World.Courses;

namespace Game.Tests.World;

public sealed class CourseTests
{
    private static readonly CourseData Winding = new()
    {
        Length = 300,
        Road = [new(0), new(60), new(120, 14, 3), new(200, -10, -4, 1.8f), new(300, 0, 2)],
        Scatter = [new ScatterRule { Models = ["Tree"], Per100Metres = 40, GroupSize = 3, NearestToRoad = 4 }],
        Patches = [new GroundPatch { Kind = GroundKind.Sand, FromZ = 100, ToZ = 160, FromU = 2, ToU = 20 }],
    };

    private readonly CourseGround ground = new(Winding);

    [Fact]
    public void The_road_passes_its_points_without_a_kink()
    {
        Assert.Equal(14, ground.Line.At(120).X, 0.01f);
        Assert.Equal(-4, ground.Line.At(200).Y, 0.01f);
        for (var z = 0f; z < 300; z += 0.5f)
            Assert.True(Vector3.Dot(ground.Line.DirectionAt(z), ground.Line.DirectionAt(z + 1)) > 0.998f, $"kink at {z}");
    }

    [Fact]
    public void The_road_is_level_across_and_the_land_begins_at_its_height()
    {
        for (var z = 0f; z < 300; z += 3.7f)
        {
            var road = ground.Line.At(z);
            Assert.Equal(road.Y, ground.Height(road.X + road.HalfWidth, z), 0.001f);
            Assert.Equal(road.Y, ground.Height(road.X - road.HalfWidth - 1, z), 0.05f);
        }
    }

    [Fact]
    public void Land_and_road_meshes_face_up_and_meet_at_their_borders()
    {
        var land = new GroundMeshes(ground, new CoursePalette());
        Mesh[] meshes = [land.Build(0, 32, 1), land.Build(32, 64, 8), new RoadMeshes(ground, new CoursePalette()).Build(0, 32, isDetailed: false)];
        foreach (var mesh in meshes)
        {
            for (var i = 0; i < mesh.Indices.Length; i += 3)
            {
                var (a, b, c) = (At(mesh, i), At(mesh, i + 1), At(mesh, i + 2));
                Assert.True(Vector3.Cross(b - a, c - a).Y > 0, $"{mesh.Name}: triangle {i / 3} faces down");
            }
        }

        var border = meshes[0].Positions.Where(position => position.Z == 32).ToHashSet();
        Assert.NotEmpty(border);
        Assert.Superset(border, meshes[1].Positions.ToHashSet());
    }

    [Fact]
    public void Plants_stand_on_the_ground_off_the_road_and_always_at_the_same_places()
    {
        var placements = CourseScatter.Place(Winding, ground);

        Assert.True(placements.Count > 100);
        Assert.All(placements, tree => Assert.True(ground.FromEdge(tree.Position.X, tree.Position.Z) >= 4));
        Assert.All(placements, tree => Assert.Equal(ground.Height(tree.Position.X, tree.Position.Z), tree.Position.Y, 0.05f));
        Assert.Equal(placements, CourseScatter.Place(Winding, new CourseGround(Winding)));
    }

    [Fact]
    public void A_patch_covers_its_middle_and_leaves_the_rest()
    {
        Assert.Equal((GroundKind.Sand, 1), ground.PatchAt(ground.Line.At(130).X + 11, 130));
        Assert.Equal(0, ground.PatchAt(ground.Line.At(130).X - 11, 130).Weight);
    }

    private static Vector3 At(Mesh mesh, int index) => mesh.Positions[mesh.Indices[index]];
}
