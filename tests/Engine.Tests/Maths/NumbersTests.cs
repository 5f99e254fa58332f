/*
 * Checks the edges of range mapping and angle wrapping.
 */
namespace Engine.Tests.Maths;

public sealed class NumbersTests
{
    [Theory]
    [InlineData(5, 0, 10, 150)]
    [InlineData(-1, 0, 10, 100)]
    [InlineData(11, 0, 10, 200)]
    [InlineData(5, 5, 5, 100)]
    public void A_value_goes_from_range_to_range_and_stays_within(float value, float inMin, float inMax, float expected) =>
        Assert.Equal(expected, Numbers.Remap(value, inMin, inMax, 100, 200));

    [Theory]
    [InlineData(540, 180)]
    [InlineData(-200, 160)]
    [InlineData(180, 180)]
    public void An_angle_is_wrapped_by_one_turn(float degrees, float expected) => Assert.Equal(expected, Numbers.WrapAngle180(degrees));
}
