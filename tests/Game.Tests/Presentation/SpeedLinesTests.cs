using System.Numerics;
using Kestrun.Whirlix.Fx;

namespace Game.Tests.Presentation;

public sealed class SpeedLinesTests
{
    [Theory]
    [InlineData(0.5f, 0.84f)]
    [InlineData(0.1f, 0.7f)]
    [InlineData(0.95f, 0.5f)]
    public void Speed_lines_keep_to_the_outer_fifth_of_the_picture(float x, float y)
    {
        var shown = 0;
        for (var time = 0.0; time < 3; time += 0.03)
        {
            for (var i = 0; i < 22; i++)
            {
                var line = SpeedLine.At(i, 22, time, new Vector2(x, y));
                if (line.Strength <= 0)
                    continue;

                shown++;
                Assert.True(FromEdge(line.Tip) <= 0.2f + 1e-4f, $"{line}");
                Assert.True(FromEdge(line.End) <= 0, $"{line}");
            }
        }

        Assert.True(shown > 500);
    }

    [Theory]
    [InlineData(70, 0, 0, false, 0)]
    [InlineData(137.5f, 0, 0, false, 0.707f)]
    [InlineData(240, 0, 0, false, 1)]
    [InlineData(80, 4, 0, false, 0.707f)]
    [InlineData(80, -4, 0, false, 0.06f)]
    [InlineData(80, 0, 8, false, 0.06f)]
    [InlineData(80, 0, 8, true, 0.707f)]
    public void Speed_is_felt_when_it_is_high_grows_or_lifts(float speedKmh, float push, float rise, bool isAirborne, float expected)
    {
        var velocity = new Vector3(0, rise, speedKmh / 3.6f);

        Assert.Equal(expected, SpeedLinesMath.Intensity(velocity, new Vector3(0, 0, push), isAirborne), 0.01);
    }

    private static float FromEdge(Vector2 place) => MathF.Min(MathF.Min(place.X, 1 - place.X), MathF.Min(place.Y, 1 - place.Y));
}
