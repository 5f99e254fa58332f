/*
 * Launches a whirlix over small courses and checks how walls, loose things, ramps, falls and
 * uneven ground change its run. Each test builds its course first, launches, and then steps the
 * physics to an end, a place or a number of steps. Speeds of the whirlix are in km/h, while those
 * read from the body are in m/s.
 */
using System.Numerics;
using Engine.Physics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>What a run meets on its way: walls, ramps and things that give way.</summary>
public sealed class ObstacleTests
{
    [Theory]
    [InlineData(100, true)]
    [InlineData(30, false)] // 24 km/h at the wall
    public void A_wall_breaks_the_whirlix_apart_above_the_threshold(float power, bool breaks)
    {
        // The exemption lies at 30 km/h, so the weaker launch, which reaches the wall with 24,
        // must leave the whirlix whole.
        using var course = new TestCourse(
            handling: new WhirlixHandlingSO { ImpactDisassemblySpeedExemptMinKmh = 30, InheritVelocityScale = 0.1f }).Flat();
        var part = course.AddPart("Hull");
        // Taken before the launch, to show later that the piece has moved away.
        var restPose = part.Transform.LocalToWorld;
        // The wall is 1 thick and centred at z = 6, so it begins at 5.5, the farthest that the run
        // may get.
        course.Box(new Vector3(0, 1, 6), new Vector3(20, 6, 1));

        var distance = course.Launch(power).RunToEnd();

        Assert.Equal(breaks, course.Whirlix.IsDisassembled);
        Assert.InRange(distance, 3, 5.5f);
        // A piece that has broken off hangs on no slot any more.
        Assert.Equal(breaks, part.Transform.Parent is null);
        if (!breaks)
            return;

        course.Step(100);
        Assert.NotEqual(restPose, part.Transform.LocalToWorld);
        Assert.InRange(part.Transform.Position.Y, -0.5f, 3);

        // A reset has to undo the break completely: the part returns to its slot without rotation,
        // and the body that let it fly is gone.
        course.Whirlix.ResetRun();
        Assert.False(course.Whirlix.IsDisassembled);
        Assert.Equal("Slot_Base", part.Transform.Parent?.Object.Name);
        Assert.True(part.Transform.LocalRotation.IsIdentity);
        Assert.Null(part.Get<RigidBody>());
    }

    [Fact]
    public void The_pieces_of_equal_runs_fly_the_same_way()
    {
        // The places are compared without a tolerance. Anything random in the scattering must
        // therefore repeat itself from one course to the next.
        Assert.Equal(PlaceOfPiece(), PlaceOfPiece());

        static Vector3 PlaceOfPiece()
        {
            using var course = new TestCourse().Flat();
            var part = course.AddPart("Hull");
            course.Whirlix.Disassemble(Vector3.UnitZ, Vector3.Zero);
            course.Step(20);
            return part.Transform.Position;
        }
    }

    [Fact]
    public void Things_that_give_way_never_break_the_whirlix()
    {
        using var course = new TestCourse().Flat();
        course.AddPart("Hull");
        // Unlike the wall, this box has a body of its own with a mass of 1 and can be pushed
        // aside. The run has to go on far beyond it, to at least 60.
        course.Box(new Vector3(0, 0.5f, 20), Vector3.One).Object.Add(new RigidBody { Mass = 1 });

        Assert.InRange(course.Launch().RunToEnd(), 60, 130);
        Assert.False(course.Whirlix.IsDisassembled);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2.7f)]
    [InlineData(4.6f)]
    public void A_ramp_holds_the_speed_and_a_little_more_and_throws_the_whirlix_off_along_its_slope(float height)
    {
        using var course = new TestCourse().Flat();
        // The ramp runs from z = 20 to 30. The speed is taken at 19, just before it, and at 30,
        // where it ends.
        course.Ramp(20, 10, height);
        course.Launch();
        course.StepUntil(() => course.Body.Position.Z > 19);
        var before = course.Body.Velocity.Length();
        course.StepUntil(() => course.Body.Position.Z > 30);
        var (after, climb) = (course.Body.Velocity.Length(), course.Body.Velocity.Y / course.Body.Velocity.Z);

        Assert.Equal(before + Speed.ToMps(course.Whirlix.Handling.RampPlanarSpeedBoostKmh), after, 0.5f);
        // A height of 2.7 over a length of 10 gives a climb of 0.27, and the velocity must point
        // up just as steeply.
        Assert.Equal(height / 10, climb, 0.03f);

        course.StepUntil(() => course.Body.Position.Z > 36);
        Assert.InRange(course.Body.Position.Y, height, height + 5);
    }

    [Fact]
    public void A_failed_whirlix_that_drops_onto_a_ramp_is_not_thrown_off_it()
    {
        using var course = new TestCourse().Flat();
        course.Ramp(40, 10, 1);
        course.Launch().Step(20);
        // Puts the whirlix, still moving from the launch, above the middle of the ramp, which lies
        // between z = 40 and 50.
        course.Body.Position = new Vector3(0, 2, 45);
        course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitZ, new RunFail(null, CoastThrough: false, CoastDragBonus: 0));

        for (var i = 0; i < 100; i++)
        {
            // The speed is checked after each step, so that even a short push by the ramp would be
            // noticed.
            course.Step();
            Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 0, 10);
        }
    }

    [Fact]
    public void A_long_fall_lands_without_popping_up_or_losing_speed()
    {
        using var course = new TestCourse().Flat();
        // Starts 12 above the ground, and the launch carries it forwards while it falls.
        course.Body.Position = new Vector3(0, 12, 0);
        course.Launch(60).StepUntil(() => course.Body.Position.Y < 0.1f);
        var speed = course.Whirlix.GetPlanarSpeedKmh();

        Assert.InRange(course.HighestAbove(static _ => 0, metres: 10), 0, 0.1f);
        // Landing may cost up to 15 km/h but must not add any speed.
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), speed - 15, speed);
    }

    [Fact]
    public void Gentle_hills_and_the_joints_of_their_tiles_never_throw_a_fast_top_up()
    {
        // The steepest slope is 4 / 60, about 0.07. The 260 metres cover more than half a wave, so
        // the run goes over a crest and down its far side.
        static float Height(float z) => 4 * MathF.Sin(z / 60);

        using var course = new TestCourse().Terrain(static (_, z) => Height(z)).Launch(130);

        Assert.InRange(course.HighestAbove(Height, metres: 260), 0, 0.05f);
    }

    [Fact]
    public void Bumps_that_would_throw_the_top_hardly_lift_it()
    {
        // These waves are short, about 6.3 metres, and as steep as 0.3, so the ground falls away
        // quickly behind each crest.
        static float Height(float z) => 0.3f * MathF.Sin(z);

        using var course = new TestCourse().Terrain(static (_, z) => Height(z)).Launch(35);

        Assert.InRange(course.HighestAbove(Height, metres: 10), 0, 0.3f);
    }
}
