using System.Numerics;
using Game.Tests.Whirlix;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.Surface;

namespace Game.Tests.Presentation;

/// <summary>What moves of the drawn whirlix while its body only slides.</summary>
public sealed class VisualMotionTests
{
    private static readonly WhirlixSurfaceMotionProfileSO Profile = new()
    {
        Entries = new Dictionary<WhirlixSurfaceType, WhirlixSurfaceMotionEntry>
        {
            [WhirlixSurfaceType.Rock] = new()
            {
                MotionStyle = WhirlixSurfaceMotionStyle.VerticalStruggleBounce, HopPeakMeters = 0.1f, HopProbability = 1,
                MinRestSeconds = 0, MaxRestSeconds = 0, MaxSecondaryBounces = 4,
            },
            [WhirlixSurfaceType.Ice] = new() { HopPeakMeters = 0.1f },
        },
    };

    [Theory]
    [InlineData(1, 0, 0.1f)]
    [InlineData(0.5f, 0.5f, 0.05f)] // half on ice, which has no motion
    [InlineData(0.04f, 0.96f, 0)]
    public void A_mixture_of_grounds_is_as_rough_as_its_rough_part(float rock, float ice, float peak)
    {
        var weights = new float[WhirlixSurfaceFamilies.TypeSlotCount];
        (weights[(int)WhirlixSurfaceType.Rock], weights[(int)WhirlixSurfaceType.Ice]) = (rock, ice);

        Assert.Equal(peak > 0, WhirlixSurfaceStruggleHopParams.TryBlend(Profile, weights, out var hops));
        Assert.Equal(peak, hops.BasePeakMeters, 4);
    }

    [Fact]
    public void Hops_reach_their_height_bounce_lower_and_come_down_when_they_are_stopped()
    {
        var weights = new float[WhirlixSurfaceFamilies.TypeSlotCount];
        weights[(int)WhirlixSurfaceType.Rock] = 1;
        WhirlixSurfaceStruggleHopParams.TryBlend(Profile, weights, out var parameters);
        var hops = new StruggleHopDriver(new Random(1));
        hops.Configure(parameters, intensity: 1, struggle: 0, gravity: 20);

        var peaks = new List<float> { 0 };
        for (var i = 0; i < 800; i++)
        {
            hops.Advance(0.001f);
            if (hops.Height == 0 && peaks[^1] > 0)
                peaks.Add(0);

            peaks[^1] = MathF.Max(peaks[^1], hops.Height);
        }

        // 0.35 times as high each; the fourth would be too low to be seen.
        Assert.Equal([0.1f, 0.035f, 0.01225f, 0.1f], peaks[..4], (a, b) => MathF.Abs(a - b) < 0.001f);

        hops.Stop();
        for (var i = 0; i < 500; i++)
            hops.Advance(0.001f);

        Assert.Equal(0, hops.Height);
    }

    [Fact]
    public void The_whirlix_is_shaken_on_rock_and_glides_on_asphalt_and_its_body_knows_nothing_of_it()
    {
        var (shaken, way) = Drive(WhirlixSurfaceType.Rock);
        var (calm, sameWay) = Drive(WhirlixSurfaceType.Asphalt);

        Assert.InRange(shaken, 0.03f, 0.3f);
        Assert.Equal(0, calm);
        Assert.Equal(way, sameWay);
    }

    [Fact]
    public void The_whirlix_leans_into_its_curve_and_stands_straight_when_it_is_taken_back()
    {
        using var course = new TestCourse().Flat();
        course.Steer(static _ => Vector2.UnitX);
        course.Launch().Step(40);
        var pivot = course.Whirlix.GetMotionOffsetPivot();

        Assert.InRange(Vector3.Transform(Vector3.UnitY, pivot.LocalRotation).X, 0.05f, 0.3f);

        course.Whirlix.ResetRun();
        Assert.True(pivot.LocalRotation.IsIdentity);
        Assert.Equal(Vector3.Zero, pivot.LocalPosition);
    }

    [Fact]
    public void A_landing_presses_the_whirlix_flat_at_once_and_it_springs_back()
    {
        using var course = new TestCourse().Flat();
        var hasLanded = false;
        course.Whirlix.Skip.Bounced += _ => hasLanded = true;
        course.Whirlix.Configure(null, 5, 5);
        course.Relaunch(110);
        course.Body.Position = new Vector3(0, 0.45f, 0);
        var pivot = course.Whirlix.GetMotionOffsetPivot();

        course.StepUntil(() => hasLanded);
        Assert.InRange(pivot.LocalScale.Y, 0.6f, 0.9f);
        Assert.True(pivot.LocalScale.X > 1);

        course.Step(8);
        Assert.InRange(pivot.LocalScale.Y, 1.01f, 1.2f);
        course.RunToEnd();
        Assert.Equal(Vector3.One, pivot.LocalScale);
    }

    /// <summary>How high the model was lifted, and where the body went.</summary>
    private static (float Highest, Vector3 Way) Drive(WhirlixSurfaceType ground)
    {
        using var course = new TestCourse(services: new WhirlixServices { Surfaces = new TestGround(_ => TestGround.Only(ground)) }).Flat();
        course.Launch();
        var highest = 0f;
        for (var i = 0; i < 60; i++)
        {
            course.Step();
            highest = MathF.Max(highest, course.Whirlix.GetMotionOffsetPivot().LocalPosition.Y);
        }

        return (highest, course.Body.Position);
    }
}
