/*
 * Checks easing along Bézier curves against known values, and the solver at its limits.
 */
using Engine.Motion;

namespace Engine.Tests.Motion;

public sealed class BezierTests
{
    /// <summary>As web pages know "ease".</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.25f, 0.4085f)]
    [InlineData(0.5f, 0.8024f)]
    [InlineData(1, 1)]
    public void An_ease_between_two_points_follows_its_curve(float time, float way) =>
        Assert.Equal(way, Easing.CubicBezierEase(time, 0.25f, 0.1f, 0.25f, 1), 0.0001f);

    /// <summary>
    /// Guards against control points being ignored: at half time the first curve is at about 0.80,
    /// the second at about 0.32.
    /// </summary>
    [Fact]
    public void Other_points_give_another_curve_at_the_same_time() =>
        Assert.NotEqual(Easing.CubicBezierEase(0.5f, 0.25f, 0.1f, 0.25f, 1), Easing.CubicBezierEase(0.5f, 0.42f, 0, 1, 1));

    [Theory]
    [InlineData(0.3f, 0)]
    [InlineData(1.4f, 8)]
    public void A_place_on_the_curve_is_between_its_ends(float x, int iterations) =>
        Assert.Equal(MathF.Min(x, 1), Easing.SolveBezierT(x, 0.25f, 0.25f, iterations), 0.0001f);
}
