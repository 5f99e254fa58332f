/*
 * Puts a whirlix on or near a rail and checks when it is caught, how it rides and how it leaves.
 * Most tests share the course of the constructor, won at 100 m, and steer it through the stick
 * field, which is read anew whenever the course asks for input. Drive brings the whirlix onto the
 * rail from the road, and Place sets position and velocity directly for falls and side hits. Tests
 * that need other settings or no win at 100 m build a course of their own. A run rides a rail
 * once, so a second ride needs Relaunch first.
 */
using System.Numerics;
using Engine.Content;
using Environment;
using Environment.Props;
using Game.World.Courses;
using Game.World.LandShape;
using Game.World.Things;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>A straight rail above level ground, 20 to 160 m before the launcher.</summary>
public sealed class RailRideTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so no case sees the course or stick of
    /// another.
    /// </summary>
    private readonly TestCourse course = new TestCourse(
        new WhirlixStatsSO { Goals = new WhirlixLevelGoals { WinDistanceMeters = 100 } },
        services: new WhirlixServices { Boosts = new OneBoost() }).Flat();

    private Vector2 stick;

    public RailRideTests()
    {
        course.Put(Rail());
        course.Steer(_ => stick);
    }

    public void Dispose() => course.Dispose();

    /// <summary>
    /// U and ToU are equal, which keeps the rail parallel to the road, u metres to its side.
    /// </summary>
    internal static CourseThing Rail(float u = 0) =>
        new Rail { Z = 20, ToZ = 160, U = u, ToU = u }.Things(new CourseLand(new CourseData())).First();

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_full_push_of_the_stick_throws_the_whirlix_off_to_that_side_and_a_small_one_does_not(int side)
    {
        Drive(80);
        // 0.3 to the side is too little to leave, even when held for 75 steps.
        stick = new Vector2(side * 0.3f, 1);
        course.Step(75);
        Assert.True(course.Whirlix.IsOnRail);
        Assert.Equal(0, course.Body.Position.X, 0.01f);

        stick = new Vector2(side, 0);
        course.Step(20);
        Assert.InRange(course.Tilt, 15, 40);
        course.StepUntil(() => !course.Whirlix.IsOnRail);
        course.Step(10);
        // Multiplying by side lets one range serve both directions: a fall to the wrong side would
        // come out negative.
        Assert.InRange(course.Body.Position.X * side, 0.5f, 3);
    }

    [Fact]
    public void Whoever_is_too_slow_tips_over_and_whoever_is_fast_gains_speed()
    {
        Drive(6);
        course.Step(70);
        Assert.False(course.Whirlix.IsOnRail);

        course.Relaunch();
        Drive(60);
        course.Step(100);
        // 100 steps are two seconds, so the gain is twice the acceleration per second from the
        // settings.
        var gained = 2 * TestCourse.Settings.Get<SplineHandlingSO>().FollowAccelerationKmhPerSec;
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 59 + gained, 61 + gained);
    }

    [Fact]
    public void A_run_rides_a_rail_once_even_after_it_is_won()
    {
        var entered = 0;
        course.Whirlix.Rail.RailEntered += () => entered++;
        Drive(100);
        course.StepUntil(() => course.Whirlix.Phase == WhirlixPhase.Win);
        Assert.True(course.Whirlix.IsOnRail);
        course.StepUntil(() => !course.Whirlix.IsOnRail);
        // The win came at 100 m, yet the ride goes on to the end of the rail at 160.
        Assert.InRange(course.Body.Position.Z, 159, 161);

        Place(new Vector3(0, 0, 13), 60, 0);
        // 30 steps at 60 km/h are about 10 m, from 13 to 23, right through the place where Drive
        // gets caught. Only the ride already made in this run prevents it.
        course.Step(30);
        Assert.Equal((false, 1), (course.Whirlix.IsOnRail, entered));

        course.Relaunch();
        Drive(60);
        Assert.Equal((true, 2), (course.Whirlix.IsOnRail, entered));
    }

    [Theory]
    [InlineData(0, 0, 30, 0, true)]
    [InlineData(0, 0, 50, 0, false)]
    [InlineData(50, 2.5f, 50, -2, true)]
    [InlineData(50, 2.5f, 0, 2, false)]
    [InlineData(50, -2, 0, 0, false)]
    public void A_rail_catches_what_comes_along_it_on_the_ground_or_falls_onto_it(float metres, float above, float yaw, float rising, bool isCaught)
    {
        course.Launch().Step();
        var rail = course.World.FindFirst<SpinnerSplinePath>()!.Spline;
        // Zero metres stands for the low beginning and is taken as 3 m along the spline. The
        // height is then kept at 0.01 or more so that the body does not start in the ground.
        var place = rail.PositionAt(metres == 0 ? 3 : metres) + new Vector3(0, above, 0);
        Place(place with { Y = MathF.Max(place.Y, 0.01f) }, 60, yaw);
        // Place overwrites the whole velocity, so the vertical part has to be added after it.
        course.Body.Velocity += new Vector3(0, rising, 0);
        course.Step();

        Assert.Equal(isCaught, course.Whirlix.IsOnRail);
    }

    [Fact]
    public void A_boosted_whirlix_that_falls_onto_a_rail_from_aside_keeps_its_speed()
    {
        course.Launch().Step();
        course.Whirlix.Boost.TryStartBoost();
        var rail = course.World.FindFirst<SpinnerSplinePath>()!.Spline;
        Place(rail.PositionAt(50) + new Vector3(0, 2.5f, 0), 180, 60);
        course.Body.Velocity -= new Vector3(0, 2, 0);
        course.Step(40);

        Assert.Equal((true, true), (course.Whirlix.IsOnRail, course.Whirlix.Boost.IsBoostActive));
        // Keeping just the part along the rail would leave 180 * cos 60 = 90 km/h. The range
        // demands the full speed.
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 170, 200);
    }

    [Fact]
    public void A_rail_may_catch_at_once_and_slow_down_whoever_is_too_fast()
    {
        using var folder = new TestFolder().Write(
            "settings/WhirlixSettings/SplineHandling.json", """{ "settleSeconds": 0, "searchInterval": 0, "followMaxSpeedKmh": 50 }""");
        using var other = new TestCourse(settings: new SettingsStore(new ContentIndex(folder))).Flat();
        other.Put(Rail());
        other.Launch().Step();
        var rail = other.World.FindFirst<SpinnerSplinePath>()!.Spline;
        other.Body.Position = rail.PositionAt(50) + new Vector3(0.6f, 2.5f, 0);
        // 25 m/s are 90 km/h, well above the 50 allowed on this rail.
        other.Body.Velocity = new Vector3(0, -2, 25);
        other.Step();

        Assert.True(other.Whirlix.IsOnRail);
        Assert.Equal(0, other.Body.Position.X, 0.01f);
        other.Step();
        Assert.Equal(50, other.Whirlix.GetPlanarSpeedKmh(), 0.5f);
        // Slowing down must not take away the top speed already reached.
        Assert.InRange(other.Whirlix.TopSpeedKmh, 85, 130);
    }

    [Theory]
    [InlineData(27, 2.5f, -60)]
    [InlineData(27, -2.5f, 60)]
    [InlineData(27, 1.6f, -10)]
    [InlineData(84, 0, 0)]
    [InlineData(84, 0.4f, -5)]
    public void Who_runs_into_the_side_of_a_rail_or_a_post_is_turned_aside_and_loses_no_speed(float z, float aside, float yaw)
    {
        const float u = 9;
        course.Put(Rail(u));
        // The course already has the rail at U = 0, so the one just put is taken from the end of
        // the list.
        var rail = SpinnerSplinePath.AllIn(course.World)[^1];
        course.Launch().Step();
        Place(new Vector3(u + aside, 0.02f, z), 80, yaw);
        // The place is checked after each step, since a look at the end alone would miss a passage
        // through rail or post.
        for (var i = 0; i < 25; i++)
        {
            course.Step();
            var place = course.Body.Position;
            Assert.False(course.Whirlix.IsOnRail);
            Assert.All(rail.Posts, post => Assert.True(Vector3.Distance(post.Planar(), place.Planar()) > 0.6f, $"{place} is in the post at {post}."));
            var above = rail.Spline.PositionAt(rail.Spline.NearestDistance(place)).Y;
            // Nearer than 0.8 m to the line is allowed where the rail is more than 1.5 m up, as
            // one may pass beneath it.
            Assert.True(MathF.Abs(place.X - u) > 0.8f || above > 1.5f, $"{place} is in the rail.");
        }

        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 72, 80);
    }

    [Theory]
    [InlineData(1, -0.1f, 0.1f)]
    [InlineData(0.2f, 1, 22)] // on the rail that is no push
    public void Behind_a_rail_a_held_stick_steers_nobody_until_it_is_pushed_anew(float held, float least, float most)
    {
        // The shared course would be won at 100 m, before the end of the rail is reached.
        using var endless = new TestCourse().Flat();
        endless.Put(Rail());
        endless.Steer(_ => stick);
        endless.Launch().Step();
        (endless.Body.Position, endless.Body.Velocity) = (new Vector3(0, 0.02f, 16), new Vector3(0, 0, 22));
        // Under 10 m remain, less than half a second at 22 m/s, too short for the push to throw it
        // off sideways.
        endless.StepUntil(() => endless.Body.Position.Z > 150);
        stick = Vector2.UnitX * held;
        endless.StepUntil(() => !endless.Whirlix.IsOnRail);
        stick = Vector2.UnitX;
        endless.Step(40);
        Assert.InRange(endless.Body.Velocity.X, least, most);

        // One step with the stick at rest is enough to make the next push count.
        stick = Vector2.Zero;
        endless.Step();
        stick = Vector2.UnitX;
        endless.Step(25);
        Assert.True(endless.Body.Velocity.X > 1);
    }

    [Theory]
    [InlineData(5.5f, 2)] // it creeps
    [InlineData(9, 8)] // it is too slow for too long
    public void Where_rails_neither_drop_nor_speed_up_a_slow_whirlix_it_comes_to_rest_on_one(float speedKmh, float longestSeconds)
    {
        using var folder = new TestFolder().Write(
            "settings/WhirlixSettings/SplineHandling.json",
            """{ "searchInterval": 0, "enableLowSpeedAutoTip": false, "followAccelerationKmhPerSec": 0 }""");
        using var slow = new TestCourse(settings: new SettingsStore(new ContentIndex(folder))).Flat();
        slow.Put(Rail());
        slow.Launch().Step(5);
        var rail = slow.World.FindFirst<SpinnerSplinePath>()!.Spline;
        (slow.Body.Position, slow.Body.Velocity) = (rail.PositionAt(50) + (Vector3.UnitY * 0.5f), new Vector3(0, -1.1f, speedKmh / 3.6f));
        slow.Step();
        Assert.True(slow.Whirlix.IsOnRail);
        // These steps let it settle from its drop onto the line, after which the distance to the
        // rail must stay near zero.
        slow.Step(20);
        var start = slow.Seconds;
        // The time limit ends the loop also when it never stops, and the phase check below then
        // fails.
        while (slow.Whirlix.IsSpinning && slow.Seconds < start + longestSeconds)
        {
            slow.Step();
            Assert.Equal(0, AboveRail(), 0.01f);
        }

        Assert.Equal(WhirlixPhase.Stopped, slow.Whirlix.Phase);
        slow.Step(100);
        Assert.Equal(0, AboveRail(), 0.02f);

        // The next run must not inherit the hold on the rail.
        slow.Relaunch().Step(10);
        Assert.True(slow.Whirlix.GetPlanarSpeedKmh() > 50);

        float AboveRail() => Vector3.Distance(slow.Body.Position, rail.PositionAt(rail.NearestDistance(slow.Body.Position)));
    }

    [Fact]
    public void A_ride_allocates_nothing()
    {
        Drive(80);
        // The check makes sure that the measured steps were a ride, as a zero from the open road
        // would prove nothing.
        Assert.Equal(0, Garbage.Of(() => course.Step(30), check: () => Assert.True(course.Whirlix.IsOnRail)));
    }

    /// <summary>Along the road onto the rail.</summary>
    private void Drive(float speedKmh)
    {
        if (!course.Whirlix.IsSpinning)
            course.Launch();

        course.Step();
        Place(new Vector3(0, 0, 15.5f), speedKmh, 0);
        course.Step(5);
        Assert.True(course.Whirlix.IsOnRail);
    }

    /// <summary>
    /// Yaw is in degrees, 0 along the road and positive towards +X. The velocity comes out level,
    /// and the rotation of the body is left as it is.
    /// </summary>
    private void Place(Vector3 place, float speedKmh, float yaw)
    {
        course.Body.Position = place;
        course.Body.Velocity = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, yaw, 0)) * (speedKmh / 3.6f);
    }
}
