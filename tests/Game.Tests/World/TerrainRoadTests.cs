/*
 * Drives the whirlix along the second roads of Level_Test and compares the land at their edges.
 * The constructor makes the course's whirlix the current one and loads the level; Start then sets
 * it down at a place and lets the ground around it wake before a test looks at anything. The drive
 * steers by overwriting the velocity before every step, while height and surface come from the
 * simulation.
 */
using System.Numerics;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Grass;
using Game.World.LandShape;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

/// <summary>The second roads of the test level: one leaves the course's road and comes back, the other is a track over the meadow.</summary>
public sealed class TerrainRoadTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public TerrainRoadTests()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
    }

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(0, 60, WhirlixSurfaceType.Asphalt)]
    [InlineData(0, 250, WhirlixSurfaceType.Asphalt)]
    [InlineData(1, 60, WhirlixSurfaceType.Dirt)]
    [InlineData(1, 250, WhirlixSurfaceType.Dirt)]
    public void A_second_road_leads_over_the_land_and_nobody_feels_where_it_begins_and_ends(int index, float speedKmh, WhirlixSurfaceType surface)
    {
        var road = Land.Roads.All[index];
        Start(road.At(road.Path.Z - 8, 0));

        var surfaces = new HashSet<WhirlixSurfaceType>();
        var (highest, highestAt) = (0f, 0f);
        // Follows the body's own Z, from 8 m before the road to 8 m past it, so both joints are
        // crossed.
        for (var z = road.Path.Z - 8; z < road.Path.ToZ + 8; z = course.Body.Position.Z)
        {
            // Held on its line, however sharp its bends: only its surface counts here.
            var (ahead, at) = (road.At(z + 1, 0), course.Body.Position);
            // Aims at the middle of the road a metre ahead. Only the level part of the velocity is
            // replaced; Y is kept, or bumps and falls would never show.
            var along = (ahead - at).Planar();
            course.Body.Velocity = (along / along.Length() * Speed.ToMps(speedKmh)) with { Y = course.Body.Velocity.Y };
            course.Step();
            at = course.Body.Position;
            Assert.True(course.Whirlix.IsSpinning, $"ended at {at}");
            // Only catches sinking in or flying off at once. The real limit of 0.3 m is checked
            // after the drive, with the place of the highest point.
            Assert.InRange(at.Y - Land.Height(at.X, at.Z), -0.06f, 10);
            if (at.Y - Land.Height(at.X, at.Z) > highest)
                (highest, highestAt) = (at.Y - Land.Height(at.X, at.Z), at.Z);

            // Leaves out 30 m at each end, where the surfaces may still mix. A road of 60 m or
            // less would leave the set empty and fail.
            if (z > road.Path.Z + 30 && z < road.Path.ToZ - 30)
                surfaces.Add(course.Whirlix.CurrentSurfaceType);
        }

        Assert.True(highest < 0.3f, $"It flew {highest} m high at z {highestAt}.");
        Assert.Equal([surface], surfaces);
    }

    [Fact]
    public void The_land_comes_to_its_edges_and_carries_no_plants_there()
    {
        foreach (var road in Land.Roads.All)
        {
            var middle = (road.Path.Z + road.Path.ToZ) / 2;
            // Brings the whirlix here first, so that the land around the middle is awake when
            // grass is asked for.
            Start(road.At(middle, 0));
            Assert.True(GrassAreaQuery.IsOnGrass(road.At(middle, -road.HalfWidth - 4), 0));
            for (var z = road.Path.Z + 1; z < road.Path.ToZ; z += 2.5f)
            {
                Assert.False(GrassAreaQuery.IsOnGrass(road.At(z, 0), 0));
                for (var side = -1; side <= 1; side += 2)
                {
                    // From 0.1 m inside the edge to 0.2 m outside it, the land may step by 15 cm
                    // at most.
                    var (inner, outer) = (road.At(z, side * (road.HalfWidth - 0.1f)), road.At(z, side * (road.HalfWidth + 0.2f)));
                    Assert.InRange(Land.Height(outer.X, outer.Z) - Land.Height(inner.X, inner.Z), -0.15f, 0.15f);
                }
            }
        }
    }

    private void Start(Vector3 place)
    {
        course.Launch(140).Step();
        course.Body.Position = place with { Y = Land.Height(place.X, place.Z) + 0.02f };
        // The tiles come first.
        course.Body.Velocity = Vector3.Zero;
        course.Step(5);
    }
}
