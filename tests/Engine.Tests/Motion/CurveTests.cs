/*
 * Checks that a curve sorts its keys and uses their slopes.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class CurveTests
{
    [Theory]
    [InlineData(-1, 2)]
    [InlineData(0.5f, 3)]
    [InlineData(1, 4)]
    [InlineData(1.25f, 4 + (0.25f * 0.75f * 0.75f * 8))]
    [InlineData(5, 4)]
    public void A_curve_is_cubic_between_its_keys_and_held_beyond_them(float time, float expected)
    {
        var curve = new Curve(new CurveKey(2, 4), new CurveKey(0, 2), new CurveKey(1, 4, 0, 8));

        Assert.Equal(expected, curve.At(time), 4);
    }
}
