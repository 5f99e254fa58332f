/*
 * Launches a simulated whirlix and compares two shadows after physics steps: the FlightShadow
 * below it and the renderer beside the proxy shadow caster, which casts for the sun. One test
 * takes it off level ground by hand and then over the cliff to its landing, the other throws it
 * across a gap of the shipped course data. Both read bounds and casting modes after Step, since
 * those are what a frame leaves behind.
 */
using System.Numerics;
using Engine.Graphics;
using Game.Tests.Whirlix;
using Game.World;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;

namespace Game.Tests.Presentation;

/// <summary>Level ground up to a cliff at 150 m.</summary>
public sealed class FlightShadowTests : IDisposable
{
    private const float Depth = 30;

    private readonly TestCourse course = new TestCourse().Terrain(static (_, z) => z < 150 ? 0 : -Depth);

    public void Dispose() => course.Dispose();

    [Fact]
    public void A_flying_whirlix_has_its_shadow_below_it_and_the_one_of_the_sun_again_where_it_lands()
    {
        var (shadow, sun) = (Find<FlightShadow>(), Find<SpinnerProxyShadowCasterController>().Object.Require<MeshRenderer>());
        course.Launch(130);
        course.Step(10);
        Assert.True(shadow.Bounds.IsEmpty);
        Assert.Equal(ShadowCasting.StandIn, sun.ShadowCasting);

        // Lifting the body by 1 m puts it in the air without a ramp, so the ground right below is
        // still at height 0.
        course.Body.Position += new Vector3(0, 1, 0);
        course.Step(2);
        Assert.Equal(0, shadow.Bounds.Center.Y, 0.05f);
        Assert.Equal(0, Vector2.Distance(Level(shadow.Bounds.Center), Level(course.Whirlix.Transform.Position)), 0.1f);
        Assert.InRange(sun.Bounds.Min.Y, -0.3f, 0.3f);

        while (course.Whirlix.Transform.Position.Z < 160)
            course.Step();

        Assert.Equal(-Depth, shadow.Bounds.Center.Y, 0.05f);
        Assert.False(sun.Enabled);

        course.RunToEnd();
        course.Step(10);
        Assert.True(shadow.Bounds.IsEmpty);
        Assert.Equal((true, ShadowCasting.StandIn), (sun.Enabled, sun.ShadowCasting));
    }

    [Fact]
    public void Over_a_chasm_it_waits_at_the_far_rim_and_the_sun_casts_none()
    {
        using var desert = TestCourse.WithShippedBalance();
        desert.Enter(3);
        var (whirlix, gap) = (desert.Whirlix, TestCourse.Data(3).Gaps[0]);
        var (shadow, sun) = (whirlix.Object.GetInChildren<FlightShadow>()!, whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()!);
        // One metre past the far edge of the gap, so that the pose lies on land and not in the
        // chasm.
        var rim = desert.World.FindFirst<LevelCourse>()!.Land.PoseAt(gap.ToZ + 1, 0).Position;
        desert.Launch().Step(5);
        (desert.Body.Position, desert.Body.Velocity) = (rim with { Y = rim.Y + 1.5f, Z = gap.Z - 0.5f }, new Vector3(0, 4, 20));
        desert.Step();
        while (whirlix.Transform.Position.Z < gap.ToZ)
        {
            desert.Step();
            Assert.Equal(ShadowCasting.ShadowsOnly, sun.Object.Require<MeshRenderer>().ShadowCasting);
            // The place of the shadow is compared with the rim just over the last 5 m of the gap.
            if (whirlix.Transform.Position.Z > gap.ToZ - 5)
                Assert.InRange(Vector3.Distance(shadow.Bounds.Center, rim), 0, 1.5f);
        }
    }

    private static Vector2 Level(Vector3 place) => new(place.X, place.Z);

    private T Find<T>() where T : class => course.Whirlix.Object.GetInChildren<T>()!;
}
