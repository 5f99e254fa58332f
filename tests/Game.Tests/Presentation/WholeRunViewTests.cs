using System.Numerics;
using Engine.Graphics;
using Game.Tests.Spinner;
using Game.World;
using Kestrun.Whirlix;

namespace Game.Tests.Presentation;

/// <summary>The view of whole runs along the road of shipped levels, with all their ramps, rails and hills.</summary>
public sealed class WholeRunViewTests : IDisposable
{
    private const int FramesPerSecond = 60;

    private readonly TestCourse course = TestCourse.WithShippedBalance();

    public void Dispose() => course.Dispose();

    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 10)]
    [InlineData(6, 10)]
    [InlineData(8, 6)]
    public void The_whirlix_glides_about_the_middle_of_the_picture_and_never_jumps(int level, int upgrade)
    {
        var camera = Launch(level, upgrade);
        var (last, step) = (PlaceOfWhirlix(camera), Vector2.Zero);
        for (var frame = 0; course.Whirlix.IsSpinning; frame++)
        {
            Assert.True(frame < 100 * FramesPerSecond, "The run goes on for ever.");
            course.World.Frame(1.0 / FramesPerSecond);
            var place = PlaceOfWhirlix(camera);
            Assert.InRange(place.X, 0.3f, 0.7f);
            Assert.InRange(place.Y, 0.33f, frame < FramesPerSecond ? 0.8f : 0.62f);

            // Shares of the picture. What moves on as before is no jump, however fast it is.
            Assert.InRange(Vector2.Distance(place - last, step), 0, frame < 2 ? 0.1f : 0.025f);
            (last, step) = (place, place - last);
        }

        Assert.True(course.Whirlix.DistanceSinceLaunch > 80, $"A short run: {course.Whirlix.DistanceSinceLaunch} m.");
    }

    private Camera Launch(int level, int upgrade)
    {
        course.Whirlix.Configure(course.Enter(level), upgrade, upgrade);
        var road = course.World.FindFirst<LevelCourse>()!.Ground.Line;
        course.Steer(_ => course.StickAlong(road));
        course.Launch(course.Whirlix.GetLaunchPowerBreakdown().Total);
        course.Whirlix.Object.GetInChildren<WhirlixOnboardCamera>()!
            .Activate(new Vector3(0, 4.6f, -8.4f), Rotations.FromEuler(22, 0, 0), 55);
        return RenderScene.Of(course.World).MainCamera!;
    }

    private Vector2 PlaceOfWhirlix(Camera camera)
    {
        var place = camera.WorldToViewport(course.Whirlix.Transform.Position + new Vector3(0, 0.8f, 0));
        return new Vector2(place.X, place.Y);
    }
}
