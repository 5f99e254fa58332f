/*
 * Measures a spline from outside: distances along it go in, positions, tangents and rotations come
 * out and are compared with plain geometry. xUnit builds the class anew for each test, so each one
 * gets its own world and rail and must assign Points before it asks anything.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class SplineTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Spline spline;

    public SplineTests() => spline = new SceneObject("rail", world.Scenes.Create("Test")).Add<Spline>();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Equal_distances_along_a_bend_are_equal_ways()
    {
        spline.Points = [new(new(0, 0, 0)), new(new(0, 0, 10)), new(new(5, 3, 14)), new(new(20, 3, 14))];
        var step = spline.Length / 100;
        for (var i = 0; i < 100; i++)
        {
            var way = Vector3.Distance(spline.PositionAt(i * step), spline.PositionAt((i + 1) * step));
            // A chord is never longer than its arc, so the bend gets more room below the step than
            // above it.
            Assert.InRange(way, step * 0.98f, step * 1.01f);
        }

        Assert.Equal(new Vector3(20, 3, 14), spline.PositionAt(spline.Length + 5));
    }

    [Fact]
    public void The_nearest_distance_leads_back_to_the_same_place_on_a_moved_spline()
    {
        spline.Points = [new(new(0, 0, 0)), new(new(0, 0, 10)), new(new(5, 3, 14)), new(new(20, 3, 14))];
        spline.Transform.SetPose(new Vector3(100, 5, -20), Rotations.FromEuler(10, 45, 0));
        spline.Transform.LocalScale = new Vector3(2);

        var distance = spline.Length * 0.6f;
        // The rail's own right is square to its direction, so half a unit that way must not change
        // the nearest distance.
        var side = Vector3.Transform(Vector3.UnitX, spline.RotationAt(distance));

        Assert.Equal(distance, spline.NearestDistance(spline.PositionAt(distance) + (side * 0.5f)), 0.05f);
    }

    [Fact]
    public void Anchors_lean_the_rail_evenly_between_them()
    {
        spline.Points = [new(new(0, 0, 0), Vector3.UnitY), new(new(0, 0, 10)), new(new(0, 0, 20), Vector3.UnitX)];

        Assert.True(Vector3.Distance(Vector3.UnitZ, spline.TangentAt(10)) < 1e-3f);
        // The middle point has no lean of its own: halfway from Y to X is 90 * 10 / 20 = 45
        // degrees.
        Assert.Equal(45, Vectors.AngleBetween(Vector3.UnitY, Vector3.Transform(Vector3.UnitY, spline.RotationAt(10))), 0.5f);
        Assert.Equal(90, Vectors.AngleBetween(Vector3.UnitY, Vector3.Transform(Vector3.UnitY, spline.RotationAt(20))), 0.5f);
    }

    [Fact]
    public void One_point_makes_no_spline()
    {
        spline.Points = [new(Vector3.Zero)];

        Assert.False(spline.IsReady);
        // A negative distance means that there is no place to find.
        Assert.True(spline.NearestDistance(Vector3.One) < 0);
    }
}
