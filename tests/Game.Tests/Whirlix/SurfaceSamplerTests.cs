/*
 * Checks which surface the sampler reports, first by probing real colliders from above, then by
 * choosing from a mixture of weights without any scene.
 */
using System.Numerics;
using Game.Core;
using Kestrun.Whirlix.Surface;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class SurfaceSamplerTests
{
    [Fact]
    public void A_thing_that_knows_its_surface_is_felt_through_others_and_the_whirlix_itself()
    {
        using var course = new TestCourse();
        var deck = course.Box(new Vector3(0, -0.5f, 0), new Vector3(4, 1, 4), Layers.Environment);
        deck.Object.Add(new WhirlixSurfaceProvider { SurfaceType = WhirlixSurfaceType.Ice });
        // Lies between the probe at 0.3 and the deck's top at 0, and has no surface of its own.
        // The probe must pass through it and through the whirlix, which also stands at the origin.
        course.Box(new Vector3(0, 0.1f, 0), new Vector3(1, 0.2f, 1), Layers.Default);
        course.Step();
        var sampler = new WhirlixSurfaceSampler(course.Physics, new GameSetttingsSO(), course.Whirlix);

        Assert.True(sampler.TrySample(new Vector3(0, 0.3f, 0), out var sample));
        Assert.Equal((WhirlixSurfaceType.Ice, deck), (sample.Type, sample.Collider));
        Assert.False(sampler.TrySample(new Vector3(9, 0.3f, 0), out _));
    }

    [Theory]
    [InlineData(0.3f, 0, WhirlixSurfaceType.Asphalt)]
    [InlineData(0.2f, 0, WhirlixSurfaceType.Grass)]
    [InlineData(0.15f, 0.2f, WhirlixSurfaceType.Asphalt_2)]
    public void A_thinly_covered_road_is_still_a_road(float asphalt, float otherAsphalt, WhirlixSurfaceType expected)
    {
        // Asphalt wins from a weight of 0.25 even under heavier grass. In the last row neither
        // kind reaches that alone, but 0.15 + 0.2 = 0.35 does, and the heavier of the two is
        // named.
        var weights = WhirlixSurfaceWeightSet.Single(WhirlixSurfaceType.Grass);
        weights.Add(WhirlixSurfaceType.Asphalt, asphalt);
        weights.Add(WhirlixSurfaceType.Asphalt_2, otherAsphalt);

        Assert.Equal(expected, WhirlixSurfaceSampler.Choose(weights, asphaltDominance: 0.25f));
    }
}
