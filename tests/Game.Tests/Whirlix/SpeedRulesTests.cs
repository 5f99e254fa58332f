/*
 * Calls the speed rules directly with made-up velocities and slopes, without a course or a body.
 * ForwardCone limits the direction of travel, and SpeedRules supplies the brake at the cap, the
 * drag of coasting and the push of descents. Down the course is +Z, and angles count from there
 * towards +X.
 */
using System.Numerics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class SpeedRulesTests
{
    private const float Step = 0.02f;

    private static readonly WhirlixHandlingSO Handling = new();

    [Fact]
    public void Travel_back_up_the_course_turns_to_the_edge_of_the_cone_and_on_down()
    {
        var velocity = Along(100) * 20;
        var first = ForwardCone.Clamp(velocity, Vector3.UnitZ, default, null, Handling, Step);

        Assert.Equal(85, AngleOf(first), 2);
        Assert.InRange(first.Length(), 19.5f, 20);
        // The side is kept: -170 degrees goes to the edge at -85, not across to 85.
        Assert.Equal(-85, AngleOf(ForwardCone.Clamp(Along(-170) * 5, Vector3.UnitZ, default, null, Handling, Step)), 2);
        // Within the cone the velocity comes back unchanged.
        Assert.Equal(Along(60) * 20, ForwardCone.Clamp(Along(60) * 20, Vector3.UnitZ, default, null, Handling, Step));
    }

    [Fact]
    public void With_the_whole_cone_trimmed_only_the_way_down_the_course_is_left()
    {
        var narrow = Handling with { ForwardConeTrimDeg = 90 };

        // Here the sideways part is cut off rather than turned forward, so the speed drops from 5
        // to 4.
        Assert.Equal(new Vector3(0, 0, 4), ForwardCone.Clamp(new Vector3(3, 0, 4), Vector3.UnitZ, default, null, narrow, Step));
    }

    [Theory]
    [InlineData(1.4f, false, true)] // 5 km/h
    [InlineData(1.4f, true, false)] // meant, says the stick
    [InlineData(5, false, false)] // fast enough to be meant
    public void A_top_launched_uphill_does_not_roll_back_unless_it_is_meant(float speed, bool steersDown, bool isHeld)
    {
        // The ground falls to the right, and the run began to the left.
        var slope = Slope.Of(Vector3.Normalize(new Vector3(0.3f, 1, 0)));
        // At 84 degrees it is just inside the cone of 85, so what holds it is the rule against
        // rolling back and not the cone's edge.
        var velocity = Along(84) * speed;
        SteerInput? input = steersDown ? new SteerInput(Vector3.UnitX, 1) : null;

        var after = ForwardCone.Clamp(velocity, -Vector3.UnitX, slope, input, Handling, Step);

        // Held means that more than a tenth of the sideways speed is gone after one step.
        Assert.Equal(isHeld, after.X < velocity.X * 0.9f);
    }

    [Theory]
    [InlineData(100, 0)]
    [InlineData(110, 8)]
    [InlineData(115, 12)]
    [InlineData(150, 12)]
    public void The_cap_brakes_harder_the_further_it_is_exceeded(float speedKmh, float deceleration)
    {
        // The brake grows by 0.8 for each km/h above 100 and reaches its limit of 12 at 115: 10
        // too fast gives 8.
        var brake = SpeedRules.CapBrake(Along(30) * (speedKmh / 3.6f), 100, 12);

        Assert.Equal(deceleration, -Vector3.Dot(brake, Along(30)), 2);
    }

    [Theory]
    [InlineData(0, 0.2f)]
    [InlineData(10, 0.05f)] // straight down a slope three quarters of the drag are gone
    public void Coasting_drags_less_down_a_slope(float slopeDeg, float rate)
    {
        // A positive angle about X tips the normal towards +Z, so the ground falls down the
        // course.
        var slope = Slope.Of(Vector3.Transform(Vector3.UnitY, Rotations.AngleAxis(slopeDeg, Vector3.UnitX)));

        var left = SpeedRules.CoastDrag(Vector3.UnitZ * 20, slope, 0.2f, Handling, 1);

        // The result is the share of speed left after one second: e^-0.2 = 0.82 on the flat,
        // e^-0.05 = 0.95 on the slope.
        Assert.Equal(MathF.Exp(-rate), left, 2);
    }

    [Fact]
    public void Slopes_push_a_top_that_goes_down_them_and_no_other()
    {
        var slope = Slope.Of(Vector3.Transform(Vector3.UnitY, Rotations.AngleAxis(30, Vector3.UnitX)));

        var push = SpeedRules.DownhillAssist(Vector3.UnitZ * 20, slope, 9.81f, Handling);

        // Gravity along 30 degrees is sin 30 = 0.5 of 9.81, and the assist adds 0.85 of that,
        // about 4.17 m/s².
        Assert.Equal(0.5f * 9.81f * 0.85f, push.Length(), 3);
        Assert.True(push is { Z: > 0, Y: < 0 });
        Assert.Equal(Vector3.Zero, SpeedRules.DownhillAssist(-Vector3.UnitZ * 20, slope, 9.81f, Handling));
        // A default slope, one not made from a normal, gives no push either.
        Assert.Equal(Vector3.Zero, SpeedRules.DownhillAssist(Vector3.UnitZ * 20, default, 9.81f, Handling));
    }

    private static Vector3 Along(float degrees) => Vector3.Transform(Vector3.UnitZ, Rotations.AngleAxis(degrees, Vector3.UnitY));

    private static float AngleOf(Vector3 direction) => Vectors.SignedAngle(Vector3.UnitZ, direction, Vector3.UnitY);
}
