/*
 * Checks the pure calculations behind ground contact: smoothing and limiting of normals, limits on
 * speed away from and towards the ground, and downforce with its friction compensation. Normals
 * are made by Tilted from an angle and read back by TiltOf, so the cases can be given in degrees.
 */
using System.Numerics;
using Engine.Motion;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class GroundRulesTests
{
    [Theory]
    [InlineData(50, 50)]
    [InlineData(75, 37.5f)] // half way from the limit of 60 to a wall: half way back to up
    [InlineData(90, 0)]
    public void Slopes_beyond_the_limit_are_drawn_back_towards_up(float slope, float expected) =>
        Assert.Equal(expected, TiltOf(SurfaceNormals.LimitSlope(Tilted(slope), 60)), 3);

    /// <summary>
    /// The zone is subtracted, not just cut off: 30 degrees less 20 leave 10, so the tilt grows
    /// from 0 without a jump at the edge.
    /// </summary>
    [Theory]
    [InlineData(15, 0)]
    [InlineData(30, 10)]
    public void Ground_within_the_dead_zone_is_level(float slope, float expected) =>
        Assert.Equal(expected, TiltOf(SurfaceNormals.ApplyTiltDeadzone(Tilted(slope), 20)), 3);

    [Fact]
    public void A_normal_follows_another_over_a_way_not_over_steps()
    {
        // The blend closes 1 - 1/e of the angle over its full distance, so 6 of 6 turn 10 degrees
        // into 6.3. Six blends of 1 must arrive at the same tilt, or the result would depend on
        // the step length.
        var inOne = SurfaceNormals.BlendByDistance(Vector3.UnitY, Tilted(10), 6, 6);
        var inSix = Vector3.UnitY;
        for (var i = 0; i < 6; i++)
            inSix = SurfaceNormals.BlendByDistance(inSix, Tilted(10), 1, 6);

        Assert.Equal(6.3f, TiltOf(inOne), 1);
        Assert.Equal(TiltOf(inOne), TiltOf(inSix), 1);
    }

    [Fact]
    public void Separation_is_limited_away_from_the_ground_only()
    {
        Assert.Equal(0.6f, Separation.Limit(new Vector3(20, 3, 0), Vector3.UnitY, 0.6f).Y, 5);
        Assert.Equal(new Vector3(20, -3, 0), Separation.Limit(new Vector3(20, -3, 0), Vector3.UnitY, 0.6f));
    }

    /// <summary>
    /// A fall slower than those 4 m/s stays as it is. A gap smaller than the skin gives 0, not a
    /// push upwards, and a rising body is left alone.
    /// </summary>
    [Theory]
    [InlineData(-10, 0.1f, -4)] // 8 cm to go in 0.02 s
    [InlineData(-3, 0.1f, -3)]
    [InlineData(-10, 0, 0)]
    [InlineData(5, 0, 5)]
    public void A_fall_closes_its_gap_less_the_skin_in_one_step(float speed, float gap, float expected) =>
        Assert.Equal(expected, Separation.LimitArrival(new Vector3(7, speed, 0), Vector3.UnitY, gap, 0.02f, 0.02f).Y, 4);

    /// <summary>
    /// Between 20 and 80 km/h, 50 is half way, and 0.5² = 0.25. Outside the range the fraction
    /// stays at 0 or 1. A curve without keys counts like none.
    /// </summary>
    [Theory]
    [InlineData(50, 0.25f)]
    [InlineData(100, 1)]
    [InlineData(10, 0)]
    public void Downforce_grows_with_the_square_of_the_speed_without_a_curve(float speedKmh, float fraction)
    {
        Assert.Equal(fraction, DownforceMath.StickFraction(speedKmh, 20, 80, null), 5);
        Assert.Equal(fraction, DownforceMath.StickFraction(speedKmh, 20, 80, new Curve()), 5);
    }

    /// <summary>
    /// After 0.25 of 0.5 s half of 1.5 is reached, 0.75; at the start the minimum of 0.4 holds. A
    /// fall of 30 is beyond the limit of 25 and gets nothing.
    /// </summary>
    [Theory]
    [InlineData(0.25f, -5, 0.75f)]
    [InlineData(0, -5, 0.4f)]
    [InlineData(2, -30, 0)] // falling fast enough
    public void Air_pulls_down_more_and_more_until_the_fall_is_fast_enough(float airborne, float verticalSpeed, float expected) =>
        Assert.Equal(expected, DownforceMath.AirExtraG(airborne, 0.5f, 1.5f, 0.4f, verticalSpeed, 25), 5);

    [Fact]
    public void Compensated_friction_brakes_a_pressed_top_like_a_free_one()
    {
        const float gravity = 9.81f, extra = 14.7f;

        // The factor is 9.81 / 24.51, about 0.4. Friction grows with the pressing force, so this
        // cancels exactly the part that the extra force adds.
        Assert.Equal(gravity, DownforceMath.FrictionCompensation(gravity, extra) * (gravity + extra), 4);
    }

    private static Vector3 Tilted(float degrees) => Vector3.Transform(Vector3.UnitY, Rotations.AngleAxis(degrees, Vector3.UnitZ));

    private static float TiltOf(Vector3 normal) => Vectors.AngleBetween(normal, Vector3.UnitY);
}
