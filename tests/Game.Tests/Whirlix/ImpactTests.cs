/*
 * Checks how a hit is measured and judged, and that hits are logged whether or not they break the
 * whirlix. Impact.Measure turns contact points, the velocity before and the speed after in km/h
 * into graze angle, closing speed and loss; Judge then applies the handling's rules to them. The
 * last test runs a real crash on a course.
 */
using System.Numerics;
using Engine.Physics;
using Game.Core;
using Kestrun.Whirlix;

namespace Game.Tests.Whirlix;

public sealed class ImpactTests
{
    private readonly WhirlixHandlingSO handling = new();

    /// <summary>
    /// The order of the rules shows in the flat hits of 5 degrees: at 130 km/h speed decides
    /// although the angle is just as flat as at 110, where it exempts the hit.
    /// </summary>
    [Theory]
    [InlineData(90, 100, 0, ImpactDecision.HardStop)]
    [InlineData(90, 100, 70, ImpactDecision.Graze)]
    [InlineData(90, 30, 0, ImpactDecision.Graze)]
    [InlineData(5, 130, 129, ImpactDecision.Speed)]
    [InlineData(5, 110, 109, ImpactDecision.GrazeExempt)]
    [InlineData(45, 110, 80, ImpactDecision.None)]
    public void The_first_rule_that_applies_decides(float grazeDeg, float approachKmh, float afterKmh, ImpactDecision expected)
    {
        var impact = Impact.Measure([Wall(grazeDeg)], Vector3.UnitZ * (approachKmh / 3.6f), afterKmh);

        Assert.Equal(expected, impact.Judge(handling));
    }

    [Fact]
    public void Hits_are_measured_against_the_obstacle_whichever_way_its_normal_points()
    {
        var away = Wall(30);
        var into = away with { Normal = -away.Normal };
        foreach (var point in new[] { away, into })
        {
            // 20 m/s against a wall at 30 degrees close with 20 * sin 30 = 10 m/s. The loss is 72
            // - 60 = 12 km/h. Turning the normal round must change none of it.
            var impact = Impact.Measure([point], Vector3.UnitZ * 20, 60);

            Assert.Equal(30, impact.MaxGrazeDeg, 3);
            Assert.Equal(10, impact.ClosureMps, 3);
            Assert.Equal(12, impact.SpeedLossKmh, 3);
        }
    }

    /// <summary>
    /// With no normal to go by, the whole 20 m/s is taken as closing speed.
    /// </summary>
    [Fact]
    public void Without_contact_points_a_hit_counts_as_head_on() =>
        Assert.Equal(20, Impact.Measure([], Vector3.UnitZ * 20, 0).ClosureMps, 3);

    [Theory]
    [InlineData(true, Layers.Obstacle)]
    [InlineData(false, Layers.Obstacle)]
    [InlineData(true, Layers.Default)]
    public void Who_tunes_crashes_reads_of_all_hits_also_of_those_that_never_break(bool breaks, int layer)
    {
        var hits = new List<string>();
        void Keep(LogEntry entry)
        {
            if (entry.Message.StartsWith("[Impact]", StringComparison.Ordinal))
                hits.Add(entry.Message);
        }

        // Log.Written outlives this test, so the handler is taken off again once the steps are
        // done.
        Log.Written += Keep;
        using var course = new TestCourse(handling: new WhirlixHandlingSO
        {
            LogImpactDisassemblyDiagnostics = true,
            EnableImpactDisassembly = breaks,
            ImpactDisassemblyLayerMask = LayerMask.Of(Layers.Obstacle),
        }).Flat();
        course.Box(new Vector3(0, 2, 20), new Vector3(8, 4, 1), layer);
        course.Launch().Step(60);
        Log.Written -= Keep;

        // Only the case with breaking enabled and a box on a layer of the mask may fall apart; the
        // log entry is expected in all three.
        Assert.Equal(breaks && layer == Layers.Obstacle, course.Whirlix.IsDisassembled);
        Assert.Contains(hits, hit => hit.Contains("other=box", StringComparison.Ordinal));
    }

    /// <summary>
    /// At 0 degrees the wall runs along the travel in Z, at 90 it stands across it. The normal's
    /// share along Z has the size sin(grazeDeg).
    /// </summary>
    private static ContactPoint Wall(float grazeDeg) => new(
        Vector3.Zero, Vector3.Transform(-Vector3.UnitX, Rotations.AngleAxis(grazeDeg, Vector3.UnitY)), 0);
}
