using System.Numerics;
using Engine.Graphics;
using Game.Tests.Whirlix;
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

    private static Vector2 Level(Vector3 place) => new(place.X, place.Z);

    private T Find<T>() where T : class => course.Whirlix.Object.GetInChildren<T>()!;
}
