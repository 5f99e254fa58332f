/*
 * Runs virtual cameras through a real GameWorld and checks what the CameraBrain makes of the one
 * true Camera. The constructor builds a scene with both on one object. Each test then adds views
 * through Add, advances time with world.Frame or RunFor, and reads the camera's position and field
 * of view. Nothing moves between frames, so each change of priority, target or override shows only
 * after the next Frame call.
 */
using Engine.Cameras;
using Engine.Graphics;

namespace Engine.Tests.Cameras;

public sealed class CameraBrainTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Scene scene;
    private readonly Camera camera;
    private readonly CameraBrain brain;

    public CameraBrainTests()
    {
        scene = world.Scenes.Create("Test");
        camera = new SceneObject("camera", scene).Add<Camera>();
        brain = camera.Object.Add<CameraBrain>();
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_first_camera_is_shown_at_once_and_the_next_best_glides_in()
    {
        // The first view has nothing to blend from, so one frame must show its pose and lens
        // exactly.
        var low = Add("low", new Vector3(0, 0, 0), 5, fieldOfView: 40);
        world.Frame(0.1);
        Assert.Equal((low, 40), (brain.Current, camera.FieldOfView));

        Add("high", new Vector3(10, 0, 0), 25, fieldOfView: 60);
        // Half a second is the middle of the one-second blend: X is halfway from 0 to 10, the
        // field of view halfway from 40 to 60.
        RunFor(0.5);
        Assert.Equal(5, camera.Transform.Position.X, 2);
        Assert.Equal(50, camera.FieldOfView, 1);

        // This brings the total to 1.1 seconds, past the end of the blend, so the values must now
        // be exact.
        RunFor(0.6);
        Assert.Equal((10, 60), (camera.Transform.Position.X, camera.FieldOfView));
    }

    [Fact]
    public void A_change_in_the_middle_of_a_blend_goes_on_from_the_picture_as_it_is()
    {
        Add("first", Vector3.Zero, 1);
        world.Frame(0.1);
        var second = Add("second", new Vector3(10, 0, 0), 2);
        RunFor(0.5);
        var before = camera.Transform.Position.X;

        // With priority 0 the second view falls behind the first, which has 1, and the blend turns
        // back. The tiny frame after it would show a jump if the new blend started from either
        // view's own pose.
        second.Priority = 0;
        world.Frame(0.001);

        Assert.Equal(before, camera.Transform.Position.X, 1);
        RunFor(1.1);
        Assert.Equal(0, camera.Transform.Position.X);
    }

    [Fact]
    public void An_override_or_a_reset_makes_it_a_cut()
    {
        Add("first", Vector3.Zero, 1);
        world.Frame(0.1);
        brain.BlendOverride = (_, _, _) => 0;
        var second = Add("second", new Vector3(10, 0, 0), 2);
        world.Frame(0.01);
        Assert.Equal(10, camera.Transform.Position.X);

        // The override is taken away so that only ResetState can explain the cut back to the first
        // view.
        brain.BlendOverride = null;
        second.Enabled = false;
        brain.ResetState();
        world.Frame(0.01);
        Assert.Equal(0, camera.Transform.Position.X);
    }

    [Fact]
    public void A_following_camera_catches_up_and_keeps_its_target_in_the_middle()
    {
        var target = new SceneObject("target", scene).Transform;
        var view = Add("view", Vector3.Zero, 1);
        view.Object.Add<CameraFollow>().Offset = new Vector3(0, 12, -24.6f);
        view.Object.Add<CameraComposer>().TargetOffset = new Vector3(0, 1, 0);
        view.Target = target;
        target.Position = new Vector3(50, 0, 100);

        // Following is gradual, so it gets five seconds to settle at target plus offset: (50, 0,
        // 100) + (0, 12, -24.6) = (50, 12, 75.4).
        RunFor(5);

        Assert.True(Vector3.Distance(camera.Transform.Position, new Vector3(50, 12, 75.4f)) < 0.01f);
        var seen = camera.WorldToViewport(target.Position + Vector3.UnitY);
        Assert.Equal((0.5f, 0.5f), (MathF.Round(seen.X, 2), MathF.Round(seen.Y, 2)));
    }

    [Fact]
    public void A_paused_game_and_a_lost_target_leave_the_view_in_place()
    {
        var target = new SceneObject("target", scene);
        var view = Add("view", new Vector3(1, 2, 3), 1);
        view.Object.Add<CameraFollow>();
        view.Object.Add<CameraComposer>();
        view.Target = target.Transform;
        // The target stands away from the view, so any following during the pause would move the
        // camera off (1, 2, 3).
        world.Clock.TimeScale = 0;
        world.Frame(0.1);
        Assert.Equal(new Vector3(1, 2, 3), camera.Transform.Position);

        world.Clock.TimeScale = 1;
        target.Destroy();
        RunFor(1);

        Assert.Equal(new Vector3(1, 2, 3), camera.Transform.Position);
    }

    private VirtualCamera Add(string name, Vector3 position, int priority, float fieldOfView = 60)
    {
        var view = new SceneObject(name, scene).Add(new VirtualCamera { Priority = priority, Lens = new Lens(fieldOfView) });
        view.ForcePose(position, Quaternion.Identity);
        return view;
    }

    private void RunFor(double seconds)
    {
        // Rounding keeps the frame count right: 1.1 * 100 is slightly more than 110 in a double,
        // which would add a 111th frame.
        for (var i = 0; i < Math.Round(seconds * 100); i++)
            world.Frame(0.01);
    }
}
