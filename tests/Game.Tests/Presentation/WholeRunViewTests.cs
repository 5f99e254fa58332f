using System.Numerics;
using Engine.Graphics;
using Game.Core;
using Game.Tests.Whirlix;
using Game.World;
using Game.World.LandShape;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Presentation;

/// <summary>The view of whole runs on shipped levels, with all their ramps, rails and hills.</summary>
public sealed class WholeRunViewTests : IDisposable
{
    private const int FramesPerSecond = 60;

    /// <summary>Whoever runs into the rock at the border sees nothing else for a moment.</summary>
    private const float LongestBlindSeconds = 1.5f;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    private CourseLand Land => course.World.FindFirst<LevelCourse>()!.Land;

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 10)]
    [InlineData(6, 10)]
    [InlineData(8, 6)]
    public void The_whirlix_glides_about_the_middle_of_the_picture_and_never_jumps(int level, int upgrade)
    {
        var camera = Launch(level, upgrade, StickAlongRoad);
        var (last, step) = (PlaceOfWhirlix(camera), Vector2.Zero);
        for (var frame = 0; course.Whirlix.IsSpinning; frame++)
        {
            Assert.True(frame < 100 * FramesPerSecond, "The run goes on for ever.");
            course.World.Frame(1.0 / FramesPerSecond);
            var place = PlaceOfWhirlix(camera);
            // In the circle of a rail the whirlix leads the view.
            Assert.InRange(place.X, 0.25f, 0.75f);
            Assert.InRange(place.Y, 0.33f, frame < FramesPerSecond ? 0.8f : 0.62f);

            // Shares of the picture. What moves on as before is no jump, however fast it is.
            Assert.InRange(Vector2.Distance(place - last, step), 0, frame < 2 ? 0.1f : 0.025f);
            (last, step) = (place, place - last);
        }

        Assert.True(course.Whirlix.DistanceSinceLaunch > 80, $"A short run: {course.Whirlix.DistanceSinceLaunch} m.");
    }

    /// <summary>Whatever it wears: bare at the first runs, with a disc, and with crown and rockets.</summary>
    [Theory]
    [InlineData(1, 0, 0.28f, 0.35f)]
    [InlineData(3, 4, 0.35f, 0.41f)]
    [InlineData(8, 8, 0.35f, 0.43f)]
    public void In_a_usual_run_the_whirlix_fills_the_picture(int level, int upgrade, float least, float most)
    {
        var camera = Launch(level, upgrade, StickAlongRoad);
        var shares = new List<float>();
        while (course.Whirlix.IsSpinning)
        {
            course.World.Frame(1.0 / FramesPerSecond);
            shares.Add(WidthOfWhirlix(camera));
        }

        shares.Sort();
        Assert.InRange(shares[shares.Count / 2], least, most);
    }

    /// <summary>Up the hills beside the road, to the bluffs that close the land.</summary>
    [Theory]
    [InlineData(1, -1)]
    [InlineData(2, 1)]
    [InlineData(5, -1)]
    [InlineData(8, 1)]
    public void Whoever_leaves_the_road_sees_the_whirlix_and_the_way_back(int level, int side)
    {
        var camera = Launch(level, upgrade: 10, seconds => seconds > 2 ? new Vector2(side, 0) : Vector2.Zero);
        var blind = 0f;
        for (var (frame, afterEnd) = (0, 0); afterEnd < 3 * FramesPerSecond; frame++)
        {
            course.World.Frame(1.0 / FramesPerSecond);
            afterEnd = course.Whirlix.IsSpinning ? 0 : afterEnd + 1;
            if (frame % 6 != 0)
                continue;

            var eye = camera.Transform.Position;
            Assert.False(course.Physics.RayCast(eye, course.Whirlix.Center - eye, 4, out _, Layers.GroundMask),
                $"Land hides the whirlix at {course.Body.Position}.");
            blind = ShowsRoadOrSky(camera) ? 0 : blind + (6f / FramesPerSecond);
            Assert.True(blind < LongestBlindSeconds, $"Nothing but land at {course.Body.Position}.");
        }

        Assert.Equal(0, blind);
    }

    /// <summary>There it rises fast, to see over the rock behind the whirlix.</summary>
    [Theory]
    [InlineData(-1, 7)]
    [InlineData(1, 10)]
    public void A_camera_that_rises_beside_a_cliff_does_not_stop_dead_with_the_run(int side, int upgrade)
    {
        var camera = Launch(level: 7, upgrade, seconds => seconds > 2 ? new Vector2(side, 0) : Vector2.Zero);
        var (last, step) = (0f, 0f);
        for (var afterEnd = 0; afterEnd < 10;)
        {
            course.World.Frame(1.0 / FramesPerSecond);
            afterEnd = course.Whirlix.IsSpinning ? 0 : afterEnd + 1;
            var height = camera.Transform.Position.Y;
            if (afterEnd > 0)
                Assert.Equal(step, height - last, 0.6f);

            (last, step) = (height, height - last);
        }
    }

    private bool ShowsRoadOrSky(Camera camera)
    {
        const int rows = 80;
        var size = camera.PixelArea.Size;
        return Enumerable.Range(0, 3 * rows)
            .Count(i => LeadsToRoadOrSky(camera.ScreenRay(size * new Vector2(((i % 3) + 0.5f) / 3, ((i / 3) + 0.5f) / rows)))) > 3;
    }

    private bool LeadsToRoadOrSky(Ray sight)
    {
        for (var away = 1f; away < 250; away *= 1.05f)
        {
            var place = sight.Origin + (sight.Direction * away);
            if (place.Y < Land.Height(place.X, place.Z))
                return Land.FromEdge(place.X, place.Z) < 0;
        }

        return true;
    }

    private Camera Launch(int level, int upgrade, Func<float, Vector2> stick)
    {
        var stats = course.Enter(level);
        var parts = TestCourse.Settings.Get<UpgradeablePartsProfileSO>(stats.SpinnerPartsProfile!);
        UpgradeableShellVisuals.Find(course.World, UpgradeableDeviceKind.Spinner)!.Apply(parts, upgrade);
        course.Whirlix.Configure(stats, upgrade, upgrade);
        course.Steer(stick);
        course.Launch(course.Whirlix.GetLaunchPowerBreakdown().Total);
        course.Whirlix.Object.GetInChildren<WhirlixOnboardCamera>()!
            .Activate(new Vector3(0, 4.6f, -8.4f), Rotations.FromEuler(22, 0, 0), 55);
        return RenderScene.Of(course.World).MainCamera!;
    }

    private Vector2 StickAlongRoad(float seconds) => course.StickAlong(Land.Line);

    /// <summary>With all that it wears, as a share of the picture's.</summary>
    private float WidthOfWhirlix(Camera camera)
    {
        var aside = camera.Transform.Right * course.Whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()!.Width / 2;
        return camera.WorldToViewport(course.Whirlix.Center + aside).X - camera.WorldToViewport(course.Whirlix.Center - aside).X;
    }

    private Vector2 PlaceOfWhirlix(Camera camera)
    {
        var place = camera.WorldToViewport(course.Whirlix.Transform.Position + new Vector3(0, 0.8f, 0));
        return new Vector2(place.X, place.Y);
    }
}
