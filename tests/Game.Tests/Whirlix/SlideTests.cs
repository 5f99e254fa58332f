/*
 * Compares how a top answers the stick on asphalt and on ice, and checks that a rail ends a
 * sideways drift. Ride plays the same timed push on either surface and returns the angles of
 * travel with the final speed. OnGround gives both the same Ice friction, so a difference comes
 * from the surface's steering and not from braking.
 */
using System.Numerics;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Whirlix;

public sealed class SlideTests
{
    /// <summary>The stick is pushed for so long.</summary>
    private const float PushSeconds = 1;

    [Fact]
    public void On_ice_the_way_turns_later_but_as_far_and_the_speed_stays()
    {
        var road = Ride(WhirlixSurfaceType.Asphalt);
        var ice = Ride(WhirlixSurfaceType.Ice);

        Assert.InRange(ice.Early, 1, road.Early * 0.6f);
        Assert.InRange(ice.AtRelease, road.AtRelease * 0.4f, road.AtRelease * 0.8f);
        // Ice delays the turn but does not lessen it: three seconds after the release both ways
        // point the same, to within 3 degrees.
        Assert.Equal(road.AtLast, ice.AtLast, 3f);
        Assert.Equal(road.SpeedKmh, ice.SpeedKmh, 0.5f);
    }

    [Fact]
    public void On_a_rail_a_drift_ends()
    {
        using var course = OnGround(WhirlixSurfaceType.Ice);
        course.Put(RailRideTests.Rail());
        course.Steer(static seconds => seconds < 0.4f ? Vector2.UnitX : Vector2.Zero);
        // These 20 steps last as long as the push of 0.4 seconds, so the top is drifting when it
        // is set before the rail.
        course.Launch().Step(20);
        (course.Body.Position, course.Body.Velocity) = (new Vector3(0, 0.02f, 16), new Vector3(0, 0, 22));
        course.StepUntil(() => course.Whirlix.IsOnRail);
        course.StepUntil(() => !course.Whirlix.IsOnRail);
        course.Step(50);

        Assert.Equal(0, course.Body.Velocity.X, 0.05f);
    }

    /// <summary>Pushes to the right, lets go, and tells by how many degrees the way has turned.</summary>
    private static (float Early, float AtRelease, float AtLast, float SpeedKmh) Ride(WhirlixSurfaceType surface)
    {
        using var course = OnGround(surface);
        // The push begins at one second, just where the 50 steps below end.
        course.Steer(static seconds => seconds is > 1 and < 1 + PushSeconds ? Vector2.UnitX : Vector2.Zero);
        course.Launch().Step(50);
        // The order matters, since each call steps the same course on: the angles belong to 0.4, 1
        // and 4 seconds after the push began.
        var (early, atRelease) = (TurnedAfter(0.4f), TurnedAfter(PushSeconds - 0.4f));
        return (early, atRelease, TurnedAfter(3), course.Whirlix.GetPlanarSpeedKmh());

        float TurnedAfter(float seconds)
        {
            course.Step((int)(seconds / Clock.FixedDelta));
            // Measured from straight down the course, not from the previous call.
            return Vectors.SignedAngle(Vector3.UnitZ, course.Body.Velocity.Planar(), Vector3.UnitY);
        }
    }

    private static TestCourse OnGround(WhirlixSurfaceType surface)
    {
        var ground = new TestGround(_ => TestGround.Only(surface));
        return new TestCourse(services: new WhirlixServices { Surfaces = ground, Friction = new Ice() }).Flat();
    }
}
