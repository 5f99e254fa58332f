using System.Numerics;
using Engine.Content;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.Grass;
using Game.World.LandShape;
using Game.World.Road;
using Kestrun.LevelDesign;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.World;

public sealed class BridgeTests : IDisposable
{
    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(50)]
    [InlineData(100)]
    [InlineData(160)]
    public void A_bridge_carries_the_whirlix_over_the_lake_and_nobody_feels_where_it_begins_and_ends(float speedKmh)
    {
        course.Enter(7);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var path = TestCourse.Data(7).Bridges[0];
        var (deck, line) = (new BridgeDeck(path, land.Line, land.Chasms), path.Line(land.Line));
        course.Steer(_ => StickTo(line));
        course.Launch(140).Step();
        var start = land.PoseAt(path.Z - 12, path.U);
        (course.Body.Position, course.Body.Velocity) = (start.Position, Vector3.Transform(Vector3.UnitZ, start.Rotation) * Speed.ToMps(speedKmh));

        var surfaces = new HashSet<WhirlixSurfaceType>();
        var (highest, lowest) = (float.MinValue, float.MaxValue);
        while (course.Body.Position.Z < path.ToZ + 10)
        {
            // Only the way over it counts here, not how far somebody gets.
            course.Body.Velocity *= Speed.ToMps(speedKmh) / course.Body.Velocity.Length();
            course.Step();
            var at = course.Body.Position;
            Assert.True(course.Whirlix.IsSpinning, $"ended at {at}");
            var height = at.Y - (at.Z > deck.FreeFrom && at.Z < deck.FreeTo ? deck.At(at.Z).Y : land.Line.At(at.Z).Y);
            (highest, lowest) = (MathF.Max(highest, height), MathF.Min(lowest, height));
            if (at.Z > deck.FreeFrom + 5 && at.Z < deck.FreeTo - 5)
                surfaces.Add(course.Whirlix.CurrentSurfaceType);
        }

        Assert.InRange(lowest, -0.06f, 0.02f);
        Assert.InRange(highest, -0.02f, 0.12f);
        Assert.Equal([path.SurfaceType], surfaces);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(8)]
    public void Planks_over_a_chasm_carry_whoever_comes_along_and_nobody_feels_their_ends(int level)
    {
        course.Enter(level);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var (line, u) = (land.Line, 0f);
        course.Steer(_ => course.StickAlong(line, u));
        foreach (var path in TestCourse.Data(level).Bridges)
        {
            var deck = new BridgeDeck(path, land.Line, land.Chasms);
            line = path.Line(land.Line);
            for (var i = 0; deck.MendsRoad && i < 40; i++)
            {
                u = ((i % 7) - 3) / 3f * ((path.RoadWidthMeters / 2) - 0.75f);
                // Each time the steps end elsewhere between the rows of the ground.
                Cross(deck, new Vector3(line.At(deck.FromZ - 4).X + u, 0, deck.FromZ - 4 - (i * 0.13f)), 40 + (i % 5 * 40), land);
            }
        }
    }

    [Fact]
    public void No_grass_comes_through_the_planks()
    {
        course.Enter(8);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var deck = new BridgeDeck(TestCourse.Data(8).Bridges[3], land.Line, land.Chasms);
        course.Launch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (deck.At(deck.FreeFrom).Middle, Vector3.Zero);
        course.Step(5);

        Assert.True(GrassAreaQuery.IsOnGrass(deck.At(deck.FreeFrom + 4).Middle - new Vector3(6, 0, 0), 0));
        for (var z = deck.FreeFrom; z <= deck.FreeTo; z++)
            Assert.False(GrassAreaQuery.IsOnGrass(deck.At(z).Middle, 0), $"at {z} m");
    }

    [Theory]
    [InlineData(25, -15)]
    [InlineData(25, 15)]
    public void A_slow_whirlix_does_not_roll_off_a_bridge(float speedKmh, float degrees)
    {
        course.Enter(7);
        var path = TestCourse.Data(7).Bridges[0];
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var deck = new BridgeDeck(path, land.Line, land.Chasms);
        course.Launch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (
            deck.At((path.Z + path.ToZ) / 2).Middle,
            Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, degrees, 0)) * Speed.ToMps(speedKmh));

        for (var i = 0; i < 300 && course.Whirlix.IsSpinning; i++)
        {
            course.Step();
            var row = deck.At(course.Body.Position.Z);
            Assert.InRange(course.Body.Position.X, row.Left, row.Right);
        }
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(6, 0)]
    [InlineData(7, 0)]
    [InlineData(8, 2)]
    public void Whoever_drives_into_a_beam_is_led_along_it_as_fast_as_before(int level, int bridge)
    {
        course.Enter(level);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var deck = new BridgeDeck(TestCourse.Data(level).Bridges[bridge], land.Line, land.Chasms);
        var push = 0;
        course.Steer(_ => new Vector2(push, 0));
        foreach (var speedKmh in new[] { 25, 60, 140, 250 })
        {
            push = 0;
            var undisturbed = SpeedAfterBeam(deck, speedKmh, 0);
            foreach (var degrees in new[] { -40, -15, 5, 25 })
            {
                // Also who goes on pushing the stick.
                push = degrees > 0 ? 1 : 0;
                Assert.InRange(SpeedAfterBeam(deck, speedKmh, degrees) / undisturbed, 0.97f, 1.03f);
            }
        }
    }

    [Theory]
    [InlineData(60)]
    [InlineData(145)]
    [InlineData(250)]
    public void A_high_bridge_neither_kicks_up_nor_brakes_whoever_comes_down_from_it(float speedKmh)
    {
        const int phases = 24;
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var path = LevelScenes.Read(course.World.Get<ContentStore>().Index.Get(LevelScenes.FileName("Level_Test"))).Bridges[0];
        var (deck, line, speed) = (new BridgeDeck(path, land.Line, land.Chasms), path.Line(land.Line), Speed.ToMps(speedKmh));
        course.Launch(140).Step();
        for (var phase = 0; phase < phases; phase++)
        {
            // Each time the steps end elsewhere between the rows of the deck.
            course.Body.Position = land.PoseAt(path.Z + (phase * speed * Clock.FixedDelta / phases), path.U).Position;
            course.Body.Velocity = Vector3.Zero;
            course.Step(5);
            while (course.Body.Position.Z < path.ToZ - 4)
            {
                var (at, rise) = (course.Body.Position, course.Body.Velocity.Y);
                var along = Vector3.Normalize(new Vector3(line.At(at.Z + 1).X - at.X, 0, 1));
                course.Body.Velocity = (along * speed) with { Y = rise };
                course.Step();

                var (velocity, slope) = (course.Body.Velocity, MathF.Max(Slope(at.Z), Slope(course.Body.Position.Z)));
                Assert.True(velocity.Y < MathF.Max(rise, slope * speed) + 3.5f, $"kicked up at {at}, phase {phase}: {velocity}");
                Assert.True(velocity.Planar().Length() > 0.97f * speed, $"braked at {at}, phase {phase}: {velocity}");
            }
        }

        float Slope(float z) => deck.At(z + 0.5f).Y - deck.At(z - 0.5f).Y;
    }

    [Theory]
    [InlineData(60)]
    [InlineData(145)]
    [InlineData(250)]
    public void Whoever_meets_the_end_of_a_beam_drives_on(float speedKmh)
    {
        course.Enter(7);
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        var deck = new BridgeDeck(TestCourse.Data(7).Bridges[0], land.Line, land.Chasms);
        var end = deck.At(deck.FreeFrom).Ends(0).Right;
        for (var aside = -0.48f; aside < 0; aside += 0.06f)
        {
            course.Relaunch(140).Step();
            var (x, z) = (end.X + aside, end.Z - 8);
            (course.Body.Position, course.Body.Velocity) = (new Vector3(x, land.Surface(x, z), z), Vector3.Zero);
            course.Step(5);
            course.Body.Velocity = Vector3.UnitZ * Speed.ToMps(speedKmh);
            course.StepUntil(() => course.Body.Position.Z > end.Z + 4 || !course.Whirlix.IsSpinning);

            Assert.True(course.Whirlix.GetPlanarSpeedKmh() > 0.8f * speedKmh, $"{aside:F2} m from the border: {course.Body.Velocity}");
        }
    }

    [Fact]
    public void A_bridge_feels_like_what_lies_on_it()
    {
        CurrentWhirlix.Instance.Controller = course.Whirlix;
        course.Level("Level_Test");
        var land = course.World.FindFirst<LevelCourse>()!.Land;
        course.Launch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (new Vector3(-6, land.Surface(-6, 1070) + 0.02f, 1070), Vector3.Zero);
        course.Step(5);

        course.Body.Velocity = Vector3.UnitZ * Speed.ToMps(60);
        course.Step(25);

        Assert.Equal(WhirlixSurfaceType.Ice, course.Whirlix.CurrentSurfaceType);
    }

    /// <param name="degrees">From the way of the deck, at which the whirlix sets out from its middle.</param>
    private float SpeedAfterBeam(BridgeDeck deck, float speedKmh, float degrees)
    {
        var (from, to) = (deck.At(deck.FreeFrom + 4).Middle, deck.At(deck.FreeFrom + 5).Middle);
        course.Relaunch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (from, Vector3.Zero);
        course.Step(5);
        course.Body.Velocity = Vector3.Transform(Vector3.Normalize(to - from), Rotations.FromEuler(0, degrees, 0)) * Speed.ToMps(speedKmh);
        for (var i = 0; i < 60 && course.Body.Position.Z < deck.FreeTo - 1; i++)
        {
            course.Step();
            var row = deck.At(course.Body.Position.Z);
            Assert.InRange(course.Body.Position.X, row.Left, row.Right);
        }

        return course.Whirlix.GetPlanarSpeedKmh();
    }

    private void Cross(BridgeDeck deck, Vector3 start, float speedKmh, CourseLand land)
    {
        course.Relaunch(140).Step();
        (course.Body.Position, course.Body.Velocity) = (start with { Y = land.Surface(start.X, start.Z) }, Vector3.Zero);
        course.Step(5);
        course.Body.Velocity = land.Line.DirectionAt(start.Z);
        while (course.Body.Position.Z < deck.ToZ + 5)
        {
            // Only the way over it counts here, not how far somebody gets.
            course.Body.Velocity *= Speed.ToMps(speedKmh) / course.Body.Velocity.Length();
            course.Step();
            var at = course.Body.Position;
            var what = $"{speedKmh} km/h from {start}: {course.Body.Velocity} at {at}";
            Assert.True(course.Whirlix.IsSpinning && course.Whirlix.GetPlanarSpeedKmh() > 0.93f * speedKmh, what);
            Assert.True(at.Y - land.Surface(at.X, at.Z) is > -0.1f and < 0.2f, what);
        }
    }

    /// <summary>Of somebody who looks where this speed leads, and pushes the stick until it is the line.</summary>
    private Vector2 StickTo(CourseLine line)
    {
        const float seconds = 0.35f;
        var ahead = course.Body.Position + (course.Body.Velocity * seconds);
        return new Vector2(Math.Clamp((line.At(ahead.Z).X - ahead.X) / 0.8f, -1, 1), 0.3f);
    }
}
