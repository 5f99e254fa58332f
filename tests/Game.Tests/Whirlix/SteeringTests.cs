/*
 * Checks the way from the stick to the turn by calling the rules with plain numbers. SteerInput
 * turns the stick into a direction and a strength, SteerInputRamp can ease that strength in, and
 * SteeringRules limits the target and turns the velocity towards it. HeadingRules adds the lean of
 * the body.
 */
using System.Numerics;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class SteeringTests
{
    private static readonly WhirlixHandlingSO Handling = new();
    private static readonly Vector3 Forward = Vector3.UnitZ;
    private static readonly Vector3 Right = Vector3.UnitX;

    /// <summary>
    /// The backward part of the stick is mirrored forward while the sideways part keeps its sign.
    /// </summary>
    [Theory]
    [InlineData(0, -1, 0, 1)] // straight back steers straight ahead
    [InlineData(1, 0, 1, 0)]
    [InlineData(-0.6f, -0.8f, -0.6f, 0.8f)]
    public void Pulling_the_stick_back_steers_like_pushing_it(float x, float y, float toRight, float ahead)
    {
        var input = SteerInput.FromStick(new Vector2(x, y), 0.12f, Forward, Right);

        Assert.NotNull(input);
        Assert.Equal(toRight, input.Value.Direction.X, 5);
        Assert.Equal(ahead, input.Value.Direction.Z, 5);
        Assert.Equal(1, input.Value.Strength, 5);
    }

    [Fact]
    public void The_stick_counts_from_the_edge_of_its_dead_zone()
    {
        Assert.Null(SteerInput.FromStick(new Vector2(0.1f, 0), 0.12f, Forward, Right));
        // What lies beyond the dead zone is stretched to the full range: (0.56 - 0.12) / (1 -
        // 0.12) = 0.5.
        Assert.Equal(0.5f, SteerInput.FromStick(new Vector2(0.56f, 0), 0.12f, Forward, Right)!.Value.Strength, 5);
    }

    [Theory]
    [InlineData(1, 45)]
    [InlineData(0.5f, 13.5f)] // half a stick gives the middle fraction of 0.3
    public void The_target_lies_no_further_from_the_travel_than_the_stick_allows(float strength, float degrees)
    {
        var target = SteeringRules.Target(Forward, new SteerInput(Right, strength), Handling);

        // The full stick allows 45 degrees, the half one 0.3 of that, 13.5.
        Assert.Equal(degrees, Vectors.SignedAngle(Forward, target, Vector3.UnitY), 3);
    }

    [Fact]
    public void Steering_turns_towards_the_stick_and_keeps_the_speed_on_a_slope_too()
    {
        var velocity = new Vector3(0, -4, 20);
        var travel = Vector3.Normalize(velocity);
        // One second of steps; travel stays the heading at the start while the velocity turns.
        for (var i = 0; i < 50; i++)
            velocity = SteeringRules.Steer(velocity, travel, new SteerInput(Right, 1), 0.4f, Handling, 0.02f);

        Assert.InRange(Vectors.SignedAngle(Forward, velocity.Planar(), Vector3.UnitY), 15, 40);
        Assert.Equal(20, velocity.Planar().Length(), 3);
        // The vertical speed passes through untouched, so steering does not lift the top off a
        // slope.
        Assert.Equal(-4, velocity.Y);
    }

    [Fact]
    public void Speed_weakens_steering_and_standing_still_ends_it()
    {
        Assert.Equal(1, SteeringRules.SpeedFactor(0, Handling));
        Assert.Equal(0.7f, SteeringRules.SpeedFactor(6, Handling), 5);
        // By 40 the factor is down to 0.4; at 6 it is midway between that and 1.
        Assert.Equal(0.4f, SteeringRules.SpeedFactor(40, Handling), 5);

        var slow = new Vector3(0, 0, 0.4f);
        // At 0.4 m/s the velocity comes back exactly as it was, even with the stick fully pushed.
        Assert.Equal(slow, SteeringRules.Steer(slow, Forward, new SteerInput(Right, 1), 0.4f, Handling, 0.02f));
    }

    [Fact]
    public void A_sharp_turn_of_the_stick_eases_the_input_in_again()
    {
        // The ramp lasts 0.2 seconds and starts again when the direction jumps by more than 30
        // degrees.
        var settings = new MovementAbSteerInputRampSettings(true, 0.2f, 30);
        var ramp = new SteerInputRamp();
        var strengths = new List<float>();
        foreach (var direction in new[] { Forward, Forward, Forward, Right, Right })
            strengths.Add(ramp.Apply(direction, 0.5f, 0.1f, settings));

        // After 0.1 of 0.2 seconds a quarter of the strength gets through, 0.5 · 0.25 = 0.125, and
        // after 0.2 all of it. The jump from Forward to Right is 90 degrees, so the ramp begins
        // anew.
        Assert.Equal([0.125f, 0.5f, 0.5f, 0.125f, 0.5f], strengths);
        Assert.Equal(0.5f, ramp.Apply(Right, 0.5f, 0.1f, MovementAbSteerInputRampSettings.Disabled));
    }

    /// <summary>
    /// The lean starts above 4 km/h, has half its size at 32.5 and stays at 14 degrees from 60 on.
    /// </summary>
    [Theory]
    [InlineData(4, 0)]
    [InlineData(32.5f, 7)]
    [InlineData(60, 14)]
    [InlineData(120, 14)]
    public void The_body_leans_forward_with_speed(float speedKmh, float degrees) =>
        Assert.Equal(degrees, HeadingRules.LeanAngle(speedKmh, Handling), 3);
}
