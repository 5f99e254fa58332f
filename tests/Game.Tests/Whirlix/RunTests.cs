/*
 * Launches a top on made-up terrain, steps the physics until the run ends and checks distance,
 * phase, posture and result. Each test builds its own TestCourse, sets stick and obstacles before
 * the launch, and mostly lets RunToEnd play the run and return its distance. Steps last 0.02
 * seconds, and a push gives 0.32 m/s per unit of power, so 100 starts at 32 m/s.
 */
using System.Numerics;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>Whole runs on the real body, from the push of the launcher until it lies still.</summary>
public sealed class RunTests
{
    [Theory]
    [InlineData(40)]
    [InlineData(100)]
    public void A_run_on_the_flat_slides_as_far_as_friction_says(float power)
    {
        using var course = new TestCourse().Flat().Launch(power);
        course.Step();
        var speed = course.Body.Velocity.Z;
        var distance = course.RunToEnd();

        // The ground brakes in the first step already.
        Assert.InRange(speed, (power * 0.32f) - 0.1f, power * 0.32f);
        Assert.Equal(WhirlixPhase.Stopped, course.Whirlix.Phase);
        // Braking from speed v takes v² / (2 · 0.4 · 9.81) metres: 32 m/s slides about 130 metres,
        // 12.8 m/s about 21.
        Assert.InRange(distance / (speed * speed / (2 * 0.4f * 9.81f)), 0.99f, 1.02f);
    }

    [Fact]
    public void A_top_that_stops_on_a_hillside_stays_there_and_is_free_again_in_the_next_run()
    {
        using var course = new TestCourse(handling: new WhirlixHandlingSO { StoppedRollMps = 0.25f })
            .Terrain(static (x, z) => 0.3f * MathF.Max(0, z - 20));
        var distance = course.Launch().RunToEnd();
        var end = course.Body.Position;
        // The ground rises from 20 metres on, so this height proves that the top did stop on the
        // slope.
        Assert.True(end.Y > 1);

        course.Step(500);
        Assert.Equal(0, Vector3.Distance(end, course.Body.Position), 1f);

        // An equal second run shows that nothing which held the top on the hill still brakes it.
        Assert.Equal(distance, course.Relaunch().RunToEnd(), 0.5f);
    }

    [Fact]
    public void The_same_input_gives_the_same_run()
    {
        static float Run()
        {
            using var course = new TestCourse().Hills();
            course.Steer(seconds => new Vector2(MathF.Sin(seconds * 2), 0.5f));
            return course.Launch().RunToEnd();
        }

        // Compared without tolerance: any randomness, or state left over from the first course,
        // would show here.
        Assert.Equal(Run(), Run());
    }

    [Fact]
    public void A_replayed_stick_steers_the_run_and_costs_no_way()
    {
        static (float Side, float Way) Run(float toSide)
        {
            using var course = new TestCourse().Flat();
            // The forward half is the same in all three runs, so they differ in the sideways push
            // alone.
            course.Steer(seconds => seconds < 2 ? new Vector2(toSide, 0.5f) : Vector2.Zero);
            course.Launch().RunToEnd();
            // Way is the straight line from the origin to the end, not the length of the path, so
            // a curved run may come out somewhat shorter.
            return (course.Body.Position.X, course.Body.Position.Planar().Length());
        }

        var (right, left, straight) = (Run(1), Run(-1), Run(0));

        Assert.InRange(right.Side, 20, 120);
        Assert.Equal(-right.Side, left.Side, 1f);
        Assert.Equal(0, straight.Side, 0.1f);
        Assert.InRange(right.Way, straight.Way * 0.9f, straight.Way);
    }

    [Fact]
    public void Under_a_popup_the_stick_turns_neither_the_run_nor_the_body()
    {
        using var course = new TestCourse().Flat();
        course.Steer(static _ => Vector2.UnitX);
        try
        {
            GameEvents.CurrentPopup = ScreenType.Settings;
            course.Launch().Step(50);
        }
        finally
        {
            // The popup is static state; left set, it would keep the stick dead in later tests.
            GameEvents.CurrentPopup = ScreenType.None;
        }

        Assert.Equal(0, course.Body.Velocity.X, 0.01f);
        // The body's own forward axis must not have turned either, which the velocity alone would
        // not tell.
        Assert.Equal(0, Vector3.Transform(Vector3.UnitZ, course.Body.Rotation).X, 0.01f);
    }

    [Fact]
    public void A_stopped_top_falls_over_and_lies_where_it_stopped()
    {
        using var course = new TestCourse().Hills();
        course.Launch(60).RunToEnd();
        // It is still upright when the run ends; the fall comes in the five seconds after it.
        Assert.InRange(course.Tilt, 0, 10);

        course.Step(250);

        Assert.InRange(course.Tilt, 35, 100);
        Assert.InRange(Vector3.Distance(LastRunResult.Current.EndPosition, course.Body.Position), 0, 0.5f);
        Assert.InRange(course.Body.Velocity.Length(), 0, 0.05f);
    }

    [Fact]
    public void A_slow_slide_on_ice_is_braked_to_an_end()
    {
        using var course = new TestCourse(services: new WhirlixServices { Friction = new Ice() }).Flat();

        // 8 km/h, which friction would never end, and below the speed at which the failsafe waits.
        var distance = course.Launch(7).RunToEnd();

        Assert.InRange(course.Seconds, 5, 7);
        // A push of 7 gives 2.24 m/s, which covers 11.2 metres in five seconds. The range thus
        // allows a nearly free slide of that length and a short braking.
        Assert.InRange(distance, 11, 13);
    }

    [Fact]
    public void A_creeping_top_is_braked_after_a_second()
    {
        using var course = new TestCourse(services: new WhirlixServices { Friction = new Ice() }).Flat();
        course.Launch(10).Step(10);
        course.Body.Velocity = new Vector3(0, 0, 4 / 3.6f);
        course.RunToEnd();

        // The creeping begins after 10 steps, or 0.2 seconds, so a wait of one second ends the run
        // at 1.2 at the earliest.
        Assert.InRange(course.Seconds, 1.2f, 1.5f);
    }

    [Theory]
    [InlineData(0.5f, 10)]
    [InlineData(0, 1.2f)]
    public void The_weakest_pull_ends_even_uphill_or_against_a_wall(float slope, float wall)
    {
        using var course = new TestCourse().Terrain((_, z) => MathF.Max(z, 0) * slope);
        course.Box(new Vector3(0, 1, wall), new Vector3(20, 20, 1));

        // The time limit is the check: a run that hangs on the slope or at the wall would not end
        // within it.
        course.Launch(6).RunToEnd(longestSeconds: 10);
    }

    [Fact]
    public void A_run_is_won_at_the_win_distance_and_rolls_out_without_counting()
    {
        using var course = new TestCourse(
            new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 80 } },
            handling: new WhirlixHandlingSO { WonDragPerSecond = 1.2f }).Flat();
        var (phases, ends) = (new List<WhirlixPhase>(), 0);
        // Subscribed before the launch, as the list is to begin with Attached.
        course.Whirlix.PhaseChanged += phases.Add;
        course.Whirlix.RunEnded += _ => ends++;

        var distance = course.Launch().RunToEnd();
        course.Step(250);

        Assert.Equal([WhirlixPhase.Attached, WhirlixPhase.Spinning, WhirlixPhase.Win], phases);
        // The step that crosses the line may carry the top a little past it, hence up to 81.
        Assert.InRange(distance, 80, 81);
        Assert.Equal(distance, LastRunResult.Current.Distance);
        // The top rolls on for metres after the win, while the result above stays at the line and
        // the end is not raised again.
        Assert.InRange(course.Whirlix.DistanceSinceLaunch, 85, 100);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_run_that_falls_off_the_course_fails_there()
    {
        using var course = new TestCourse().Terrain(static (_, _) => 0, tiles: 1).CatchFalls();
        var ends = 0;
        course.Whirlix.RunEnded += _ => ends++;

        // A push of 150 gives 48 m/s, enough for some 294 metres by friction, and the single tile
        // ends before that.
        var distance = course.Launch(150).RunToEnd();

        Assert.Equal(WhirlixPhase.Stopped, course.Whirlix.Phase);
        Assert.NotNull(LastRunResult.Current.Fail);
        Assert.InRange(distance, 236, 300);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void The_whirlix_can_be_launched_again_after_every_end()
    {
        using var course = new TestCourse().Flat();
        var first = course.Launch().RunToEnd();
        // In these two seconds a stopped top begins to lie down, so the relaunch has to undo that
        // as well.
        course.Step(100);

        var second = course.Relaunch().RunToEnd();

        Assert.Equal(first, second, 0.01f);
    }

    [Fact]
    public void A_hundred_random_runs_all_end()
    {
        // The fixed seed gives the same hundred courses each time. One more or one fewer draw in
        // the loop changes all that come after it.
        var random = new Random(7);
        for (var run = 0; run < 100; run++)
        {
            var (x, z) = (1 + (random.NextSingle() * 4), 15 + (random.NextSingle() * 40));
            var (bump, stick) = (random.NextSingle(), random.NextSingle() * 6);
            using var course = new TestCourse()
                .Terrain((px, pz) => (x * MathF.Sin(pz / z)) + (bump * MathF.Sin((pz / 6) + (px / 9))), tiles: 2)
                .CatchFalls();
            for (var i = 0; i < 20; i++)
                course.Box(new Vector3((random.NextSingle() * 60) - 30, 1, 20 + (random.NextSingle() * 300)), new Vector3(2, 8, 2));

            course.Steer(seconds => new Vector2(MathF.Sin(seconds * stick), MathF.Cos(seconds)));
            var aim = Rotations.AngleAxis((random.NextSingle() * 70) - 35, Vector3.UnitY);
            // Pushes range from 10 to 160, up to 35 degrees to either side. Nothing is asserted
            // but that RunToEnd comes to an end.
            course.Launch(10 + (random.NextSingle() * 150), Vector3.Transform(Vector3.UnitZ, aim)).RunToEnd();
        }
    }
}
