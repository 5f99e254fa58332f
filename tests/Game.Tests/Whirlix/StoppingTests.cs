/*
 * Runs a whole whirlix on shaped ground and checks where and when its run ends. The tests set the
 * body's speed or rotation by hand to reach the critical moment quickly, then let the simulation
 * go on. Boost is the shared run for the comparison of late and early boosts. The steering reads a
 * captured local variable, so assigning to that variable changes the stick during the run.
 */
using System.Numerics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>How runs come to their end, and what still saves them from it.</summary>
public sealed class StoppingTests
{
    [Theory]
    [InlineData(10, 3.9f, 0)] // it tips over
    [InlineData(10, 0.5f, 0)]
    [InlineData(10, 0.5f, 90)] // it lies on its side
    [InlineData(10, 0.5f, 180)]
    [InlineData(15, 12, 0)] // it is being braked
    [InlineData(15, 3.9f, 0)]
    public void A_boost_at_the_last_moment_is_worth_as_much_as_one_a_second_earlier(float brakedBelowKmh, float speedKmh, float tilt)
    {
        var late = Boost(brakedBelowKmh, speedKmh, tilt);
        // In each row 14 km/h more lies above the speed at which the failsafe starts to count, for
        // example 3.9 + 14 = 17.9 over 15, so this run is boosted before any such braking.
        var earlier = Boost(brakedBelowKmh, speedKmh + 14, tilt: 0);

        Assert.InRange(late.Tilt, 0, earlier.Tilt);
        Assert.InRange(late.Side, earlier.Side * 0.7f, earlier.Side);
        // The suffix in 4f matters: it makes this a tolerance of 4 m, where a plain 4 would mean
        // four decimal places.
        Assert.Equal(earlier.Distance, late.Distance, 4f);
    }

    [Fact]
    public void A_hill_that_stops_a_run_ends_it_there()
    {
        // Beside the road it rises by 27 degrees, and is so smooth that the whirlix would slide all the way down again.
        using var course = new TestCourse(
            services: new WhirlixServices { Friction = new Ice() }, handling: new WhirlixHandlingSO { EnableHillsideStop = true })
            .Terrain(static (x, _) => MathF.Max(0, x - 20) / 2);
        // The height must be passed first. Otherwise a small dip on the flat could be taken for
        // the turning point on the hill.
        course.Launch(40, Vector3.UnitX).StepUntil(() => course.Body.Position.Y > 2);
        course.StepUntil(() => course.Body.Velocity.Y < 0);
        var (top, seconds) = (course.Body.Position.Y, course.Seconds);
        course.RunToEnd();

        Assert.InRange(course.Seconds - seconds, 0, 1.5f);
        Assert.Equal(top, course.Body.Position.Y, 0.7f);
    }

    [Fact]
    public void A_run_that_nearly_stops_on_a_crest_goes_on_down_the_other_side()
    {
        using var course = TestCourse.WithShippedBalance().Terrain(static (_, z) => MathF.Min(0, 20 - z) / 2);
        var stick = Vector2.Zero;
        course.Steer(_ => stick);
        course.Launch(40).StepUntil(() => course.Body.Position.Z > 21);
        // Follows the slope, which falls 0.4 for each 0.8 ahead. The planar speed is only 0.8 m/s,
        // about 2.9 km/h.
        course.Body.Velocity = new Vector3(0, -0.4f, 0.8f);
        course.StepUntil(() => course.Body.Position.Z > 40);
        stick = Vector2.UnitX;
        course.Step(50);

        // A second of steering must still move it aside, which shows that the run is alive and not
        // merely sliding.
        Assert.InRange(course.Body.Position.X, 2, 20);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_come_to_rest_on_a_slope_stays_about_there(bool coasts)
    {
        using var course = TestCourse.WithShippedBalance().Terrain(static (_, z) => MathF.Max(0, z - 30) / 3);
        course.Launch(60).StepUntil(() => course.Body.Position.Z > 35);
        course.Body.Velocity = new Vector3(0, 0, 1);
        // With coasts false the run is held at once, with true it first rolls out under the extra
        // drag. Both must then stay within 1.2 m for 200 steps, which are 4 s.
        course.Whirlix.FailInZone(course.Body.Position, Vector3.UnitZ, new RunFail(null, coasts, CoastDragBonus: 50));
        course.StepUntil(() => !course.Whirlix.IsCoasting);
        var rest = course.Body.Position;
        course.Step(200);

        Assert.Equal(0, Vector3.Distance(rest, course.Body.Position), 1.2f);
    }

    /// <summary>Boosts when the whirlix has become that slow, steers to the right for a second, and tells how the run went on.</summary>
    private static (float Tilt, float Side, float Distance) Boost(float brakedBelowKmh, float speedKmh, float tilt)
    {
        // At 15 km/h the short hold of 0.1 s has the failsafe braking soon after the speed drops
        // below it. At 10 km/h the hold of 5 s leaves time for the boost.
        var handling = new WhirlixHandlingSO { StopFailsafeSpeedKmh = brakedBelowKmh, StopFailsafeHoldSeconds = brakedBelowKmh > 10 ? 0.1f : 5 };
        using var course = new TestCourse(services: new WhirlixServices { Boosts = new OneBoost() }, handling: handling).Flat();
        var stick = Vector2.Zero;
        course.Steer(_ => stick);
        // The push becomes speed only in a step. Without this one the speed would still be 0 and
        // the wait below would end immediately.
        course.Launch().Step();
        course.StepUntil(() => course.Whirlix.GetPlanarSpeedKmh() < speedKmh);
        course.Body.Rotation *= Rotations.AngleAxis(tilt, Vector3.UnitX);
        Assert.True(course.Whirlix.Boost.TryStartBoost());

        stick = Vector2.UnitX;
        course.Step(50);
        stick = Vector2.Zero;
        // Both are read before RunToEnd, which moves the body on.
        var (tiltThen, side) = (course.Tilt, course.Body.Position.X);
        return (tiltThen, side, course.RunToEnd(longestSeconds: 10));
    }
}
