/*
 * Checks the speed lines at three levels: where single lines lie and how many show, how speed and
 * its change become an intensity, and what a whole launch makes of it. The first level samples
 * SpeedLine.At over three seconds through Lines, without a world. Only the launch test builds a
 * launcher, which it disposes once the figures are read.
 */
using System.Numerics;
using Engine.Effects;
using Game.Tests.Whirlix.Launch;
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
        foreach (var line in Lines(new Vector2(x, y), strength: 1))
        {
            // The tip may reach inwards as far as the margin, with a little slack for rounding,
            // while the end must lie on the edge or outside.
            Assert.True(FromEdge(line.Tip) <= SpeedLine.Margin + 1e-4f, $"{line}");
            Assert.True(FromEdge(line.End) <= 0, $"{line}");
        }
    }

    [Fact]
    public void More_speed_lets_more_lines_be_seen()
    {
        int[] shown = [.. new[] { 0, 0.35f, 0.7f, 1 }.Select(strength => Lines(new Vector2(0.5f, 0.84f), strength).Count())];

        Assert.Equal(0, shown[0]);
        // Counts of 0, 300, 600 and 1000 would pass: 300 > 250, 600 > 450 and 1000 > 720.
        Assert.True(shown[1] > 0.25 * shown[3] && shown[2] > 1.5 * shown[1] && shown[3] > 1.2 * shown[2], string.Join(", ", shown));
    }

    [Fact]
    public void A_feeble_launch_makes_less_of_a_show_than_a_full_one()
    {
        var (lines, sparks) = Launch(-300);
        var (fewLines, fewSparks) = Launch(-60);

        Assert.True(lines > 0.4f && fewLines < 0.5f * lines, $"lines: {lines}, {fewLines}");
        Assert.True(fewSparks < 0.85f * sparks, $"sparks: {sparks}, {fewSparks}");
    }

    [Theory]
    [InlineData(70, 0, 0, false, 0)]
    [InlineData(137.5f, 0, 0, false, 0.707f)]
    [InlineData(240, 0, 0, false, 1)]
    [InlineData(80, 4, 0, false, 0.707f)]
    [InlineData(80, -4, 0, false, 0.06f)]
    [InlineData(80, 0, 8, false, 0.06f)]
    [InlineData(80, 0, 8, true, 0.707f)]
    [InlineData(80, 0, 20, true, 0.707f)]
    public void Speed_is_felt_when_it_is_high_grows_or_lifts(float speedKmh, float push, float rise, bool isAirborne, float expected)
    {
        var velocity = new Vector3(0, rise, speedKmh / 3.6f);
        // Push is an acceleration along z, turned into the velocity one fixed step earlier. Rise
        // is equal in both, so it counts only as upward speed, and by the rows only in the air.
        var before = velocity - new Vector3(0, 0, push * Clock.FixedDelta);

        Assert.Equal(expected, SpeedLinesMath.Intensity(new SpeedLinesSettings(), velocity, before, isAirborne), 0.01);
    }

    private static (float Lines, int Sparks) Launch(float pull)
    {
        using var launcher = new TestLauncher();
        // Both pulls are read ten frames after the spin begins, so they are compared at the same
        // moment.
        launcher.Pull(new Vector2(0, pull)).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(10);
        var burst = launcher.Whirlix.Object.GetInChildren<LaunchBurst>()!;
        return (launcher.Whirlix.Object.GetInChildren<SpeedLines>()!.Strength,
            burst.Transform.Find("Sparks")!.Object.Require<ParticleSystem>().Count);
    }

    private static IEnumerable<SpeedLine> Lines(Vector2 source, float strength)
    {
        for (var time = 0.0; time < 3; time += 0.03)
        {
            for (var i = 0; i < 16; i++)
            {
                // The pattern drops a null as well as a line without width, so only visible ones
                // are counted.
                if (SpeedLine.At(i, 16, time, source, strength) is { Width: > 0 } line)
                    yield return line;
            }
        }
    }

    /// <summary>
    /// Distance to the nearest edge, negative outside: (0.5, 0.84) gives 0.16 and (1.1, 0.5) gives
    /// -0.1.
    /// </summary>
    private static float FromEdge(Vector2 place) => MathF.Min(MathF.Min(place.X, 1 - place.X), MathF.Min(place.Y, 1 - place.Y));
}
