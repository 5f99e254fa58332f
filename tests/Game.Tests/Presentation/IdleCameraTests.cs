/*
 * Checks where the cameras around the launcher stand and look while no run is on, and how they
 * hand the view over to a run, a chest or a part. The constructor brings the launcher into the
 * upgrade phase and lets 90 frames pass, so tests begin from a settled view. From there they
 * request phases, read new settings through ReadAnew or call the camera controller, let frames run
 * and then measure the rendering camera. Frame counts matter: one frame shows a cut, half a blend
 * shows a glide, and a longer wait shows the end.
 */
using System.Numerics;
using Engine.Cameras;
using Engine.Graphics;
using Engine.Platform;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;

namespace Game.Tests.Presentation;

/// <summary>The view of the launcher between runs.</summary>
public sealed class IdleCameraTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly WhirlixIdleCameraController cameras;
    private readonly Camera camera;

    public IdleCameraTests()
    {
        cameras = launcher.Launcher.Object.Require<WhirlixIdleCameraController>();
        // Taken once and kept, so that later tests can tell by reference whether the scene still
        // renders through this camera or through another one.
        camera = RenderScene.Of(launcher.World).MainCamera!;
        launcher.Launcher.RequestUpgradePhase();
        launcher.Frames(90);
    }

    /// <summary>
    /// As a signed difference from 0, so that a view turned to the left reads as -40 and not as
    /// 320.
    /// </summary>
    private float Yaw => Numbers.DeltaAngle(0, camera.Transform.Rotation.ToEuler().Y);

    public void Dispose() => launcher.Dispose();

    [Fact]
    public void A_whirlix_on_show_is_seen_from_the_side_and_one_to_be_pulled_from_behind()
    {
        Assert.Equal(23, Yaw, 0.1);
        Assert.Equal(51, camera.FieldOfView, 0.1);

        launcher.Launcher.RequestAttachedPhase();
        // The blend in frames at 60 a second. Half of it must show a yaw between the 23 degrees of
        // the side view and the 0 from behind; three frames are added to the second half because
        // the cast and the integer division may drop some.
        var frames = (int)(cameras.Brain.DefaultBlendSeconds * 60);
        launcher.Frames(frames / 2);
        Assert.InRange(Yaw, 5, 18);
        launcher.Frames((frames / 2) + 3);

        Assert.Equal(0, Yaw, 0.1);
        Assert.Equal(0, camera.WorldToViewport(launcher.Whirlix.Transform.Position).X - 0.5f, 0.02);
    }

    [Fact]
    public void New_views_show_at_once()
    {
        ReadAnew("""{ "upgradeView": { "yawDegrees": -40, "fieldOfView": 30 }, "preLaunchView": { "yawDegrees": 10 } }""");
        launcher.Frames();
        // A single frame has passed since the settings were read, so a blend towards the new view
        // would fail here.
        Assert.Equal((-40, 30), (MathF.Round(Yaw), MathF.Round(camera.FieldOfView)));

        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(90);
        Assert.Equal(10, Yaw, 0.1);

        // Now the view of a whirlix on show has the higher priority.
        ReadAnew("""{ "upgradeView": { "yawDegrees": 60 }, "upgradeCameraStandbyPriority": 22 }""");
        // The phase is still the attached one; the priority alone has to move the view.
        launcher.Frames(90);
        Assert.Equal(60, Yaw, 0.1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_run_the_view_cuts_to_the_whirlix_on_show_or_glides_there_from_the_launch(bool cuts)
    {
        ReadAnew($$"""{ "upgradeView": { "yawDegrees": 40 }, "snapToUpgradeCameraAfterOnboard": {{(cuts ? "true" : "false")}} }""");
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(90);
        launcher.Pull(new Vector2(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning).Frames(60);

        launcher.Launcher.ResetAfterRun();
        launcher.Frames();
        // One frame after the reset, a cut already shows the 40 degrees of the upgrade view, while
        // a glide has barely left the 0 degrees of the launch.
        Assert.Equal(cuts ? 40 : 0, Yaw, 1);
        launcher.Frames(70);
        Assert.Equal(40, Yaw, 0.1);
    }

    [Fact]
    public void A_narrow_window_cuts_nothing_off_at_the_sides()
    {
        // A point to the side of the launcher, since one in the middle would keep its X in a
        // window of any width.
        var horn = launcher.Launcher.Transform.Position + new Vector3(1, 2, 0);
        var screen = launcher.World.Get<Screen>();
        screen.Resize(1080, 1920);
        launcher.Frames(2);
        var upright = camera.WorldToViewport(horn).X;

        // The window gets narrower in proportion, from 1080 / 1920 = 0.56 to 1080 / 2400 = 0.45.
        // The same X afterwards means that the horizontal field of view was kept and the vertical
        // one grew.
        screen.Resize(1080, 2400);
        launcher.Frames(2);

        Assert.Equal(upright, camera.WorldToViewport(horn).X, 0.005f);
    }

    [Fact]
    public void The_view_turns_a_part_of_the_way_that_the_launcher_aims()
    {
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(60);

        launcher.Press().Drag(new Vector2(-200, -200), 1);

        Assert.InRange(Yaw, 5, 15);
        // Though the view has turned, the anchor stays in the middle, so the camera swings around
        // it and doesn't merely rotate on the spot.
        Assert.InRange(camera.WorldToViewport(launcher.Launcher.PullAnchor.Position).X, 0.45f, 0.55f);
        // The next pull begins straight.
        launcher.Launcher.ResetAfterRun();
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(90);
        Assert.Equal(0, Yaw, 0.1);
    }

    [Fact]
    public async Task An_upgrade_leads_the_view_to_its_part_and_home_again()
    {
        var (home, part) = (camera.Transform.Position, launcher.Whirlix.Transform.FindDeep("Slot_Core")!);

        cameras.FocusUpgradeCameraOn(part);
        launcher.Frames(2);
        // Focusing on a part must not move the camera by itself: the follow offset begins as the
        // one that the home view already has.
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), 1e-3);

        // Shortening the offset is what brings the camera closer, so the distance to the part must
        // end at 0.4 times the one from home.
        cameras.FocusCamera.Object.Require<CameraFollow>().Offset *= 0.4f;
        launcher.Frames(120);
        Assert.Equal(0.4f * Vector3.Distance(home, part.Position), Vector3.Distance(camera.Transform.Position, part.Position), 0.1);

        Task? back = null;
        // The task advances with the frames of the world. It is awaited only after 15 + 20 frames,
        // which is longer than its 0.5 s; awaited sooner, it would have no frames to finish in.
        launcher.World.Run(() => back = cameras.BlendToAuthoredUpgradePoseAsync(0.5f));
        launcher.Frames(15);
        Assert.InRange(Vector3.Distance(home, camera.Transform.Position), 0.5f, 10);
        launcher.Frames(20);
        await back!;
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), 1e-3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_view_turns_after_the_device_of_an_upgrade_only_if_it_should(bool turns)
    {
        ReadAnew($$"""{ "bindLookAtTarget": {{(turns ? "true" : "false")}} }""");
        launcher.Frames();
        var before = Yaw;

        cameras.FocusUpgradeCameraOn(launcher.Whirlix.Transform);
        cameras.FocusCamera.Object.Require<CameraFollow>().Offset = new Vector3(6, 3, 0);
        launcher.Frames(120);

        // From an offset of 6 m to the side, a camera that looks at the whirlix has to turn by far
        // more than 45 degrees, and one that doesn't keeps its yaw. The position follows in both
        // cases.
        Assert.Equal(turns, MathF.Abs(Yaw - before) > 45);
        Assert.Equal(6, camera.Transform.Position.X - launcher.Whirlix.Transform.Position.X, 0.1);
    }

    [Fact]
    public void The_chest_keeps_the_view_until_it_gives_it_back()
    {
        var home = camera.Transform.Position;
        var chest = new SceneObject("Chest Camera", launcher.Launcher.Transform).Add(new VirtualCamera { Priority = CameraPriorities.Chest });
        cameras.YieldToChestArea();

        // Requests for a phase would normally raise one of the launcher's own views; as long as
        // the view is yielded, they must not win it back from the chest.
        launcher.Launcher.RequestAttachedPhase();
        launcher.Launcher.RequestUpgradePhase();
        launcher.Frames(90);
        Assert.Equal(0, Vector3.Distance(chest.Transform.Position, camera.Transform.Position), 1e-3);

        // The chest gives up its priority before the controller restores its own view, and the one
        // frame after that must already show home, without a blend.
        chest.Priority = CameraPriorities.Off;
        cameras.RestoreAfterChestArea();
        launcher.Frames();
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), 1e-3);
    }

    [Fact]
    public void A_run_can_be_watched_from_afar_the_faster_the_farther()
    {
        var view = new SceneObject("Far", launcher.Launcher.Transform);
        view.Add<CameraFollow>();
        view.Add<CameraComposer>();
        var far = view.Add<VirtualCamera>();
        view.Add<WhirlixVistacamCameraHandling>();
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(60);
        launcher.Pull(new Vector2(0, -200)).FramesUntil(() => launcher.Whirlix.IsSpinning);
        // The camera that renders an ordinary run, remembered to see that it takes over again once
        // the far view is withdrawn.
        var behind = RenderScene.Of(launcher.World).MainCamera!;

        cameras.ShowRunThrough(far);
        launcher.Frames(90);
        // The far view is shown through the camera of the launcher, not through the one behind the
        // whirlix.
        Assert.Same(camera, RenderScene.Of(launcher.World).MainCamera);
        Assert.Equal(0.5f, camera.WorldToViewport(launcher.Whirlix.Transform.Position).Y, 0.1);
        Assert.InRange(Vector3.Distance(camera.Transform.Position, launcher.Whirlix.Transform.Position), 36, 48);

        cameras.ShowRunThrough(null);
        launcher.Frames(60);
        Assert.Same(behind, RenderScene.Of(launcher.World).MainCamera);
        Assert.InRange(Vector3.Distance(behind.Transform.Position, launcher.Whirlix.Transform.Position), 5, 10);
    }

    [Fact]
    public void A_look_around_ahead_of_time_comes_home()
    {
        var (home, pivot) = (camera.Transform.Position, launcher.Launcher.Transform);
        Task? look = null;
        launcher.World.Run(() => look = cameras.RunOrbitWarmupAsync(1, 360, pivot));

        launcher.Frames(30);
        // Half of a turn that takes 1 s for 360 degrees puts the camera on the opposite side of
        // the pivot, so the two directions point against each other and their dot product is
        // negative.
        Assert.InRange(Vector3.Dot((home - pivot.Position).Planar(), (camera.Transform.Position - pivot.Position).Planar()), -1000, -200);
        Assert.Equal(0.5f, camera.WorldToViewport(pivot.Position).X, 0.01);

        // Together 65 frames, a few more than the 60 that the turn takes.
        launcher.Frames(35);
        Assert.True(look!.IsCompletedSuccessfully);
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), 1e-3);

        launcher.World.Run(() => look = cameras.RunLaunchInGameWarmupAsync(2));
        // The other camera renders as soon as the call returns, before any frame; four frames
        // later the view has to be back.
        Assert.NotSame(camera, RenderScene.Of(launcher.World).MainCamera);
        launcher.Frames(4);
        Assert.Same(camera, RenderScene.Of(launcher.World).MainCamera);
        Assert.Equal(0, Vector3.Distance(home, camera.Transform.Position), 1e-3);
    }

    private void ReadAnew(string text) => launcher.ReadAnew("WhirlixSettings/IdleCameras", text);
}
