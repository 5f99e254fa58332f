/*
 * Steps whole runs on Ice, so that changes of speed come from the level's top speed, the slope or
 * the turn back down the course rather than from ground friction. A step lasts 0.02 seconds, so 50
 * steps are one second.
 */
using System.Numerics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

/// <summary>What the course and the level do to the speed of a run, besides friction.</summary>
public sealed class RunSpeedTests
{
    [Fact]
    public void A_run_falls_back_to_the_top_speed_of_its_level_and_then_coasts()
    {
        var stats = new WhirlixStatsSO
        {
            SpinnerCurves = new WhirlixSpinnerLevelCurves
            {
                MaxSpeedKmh = new UpgradeFloatCurve(80, 80),
                LinearDampingBonus = new UpgradeFloatCurve(0.1f, 0.1f),
            },
        };
        using var course = new TestCourse(stats, new WhirlixServices { Friction = new Ice() }).Flat();

        course.Launch().Step(50);
        Assert.InRange(course.Whirlix.GetPlanarSpeedKmh(), 75, 85);

        var speed = course.Whirlix.GetPlanarSpeedKmh();
        course.Step(100);
        // Two seconds at a damping of 0.1 per second leave e^-0.2, or 82 percent: 80 km/h become
        // about 65.
        Assert.Equal(speed * MathF.Exp(-0.2f), course.Whirlix.GetPlanarSpeedKmh(), 1f);
    }

    [Fact]
    public void Descents_pull_harder_than_gravity_alone()
    {
        using var course = new TestCourse(services: new WhirlixServices { Friction = new Ice() }).Terrain(static (_, z) => z * -0.3f);
        course.Launch(10).Step(50);
        // Measured over exactly one second, the gain in speed equals the acceleration, about 5.21
        // m/s².
        var before = course.Body.Velocity.Length();
        course.Step(50);

        // The slope of 16.7 degrees takes 0.287 of gravity, and the assist 0.85 times as much again.
        Assert.Equal(0.287f * 9.81f * 1.85f, course.Body.Velocity.Length() - before, 0.3f);
    }

    [Fact]
    public void A_top_thrown_back_up_the_course_soon_goes_down_it_again()
    {
        using var course = new TestCourse(services: new WhirlixServices { Friction = new Ice() }).Flat();
        course.Launch().Step(5);
        course.Body.Velocity = new Vector3(8, 0, -15);
        var highest = course.Body.Position.Z;
        course.Step(50);

        Assert.InRange(course.Body.Velocity.Z, 0.5f, 20);
        // Unchecked, 15 m/s would carry it 15 metres back in this second; it may lose one at most.
        Assert.InRange(course.Body.Position.Z, highest - 1, highest + 5);
    }
}
