/*
 * Opens and closes the chest area through its proxy, beside a launcher that runs without the rest
 * of the game. The coordinator under the "Idle World" object answers the proxy: it shows the
 * chest, moves the launcher's camera there and brings it back. The tests compare the camera before
 * and after, in several phases of the whirlix, and a launch that cuts the visit short.
 */
using System.Numerics;
using Engine.Graphics;
using Game.Core;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using SpinnerChest.Idle;

namespace Game.Tests.Chests;

/// <summary>The way to the place where chests are opened, and back to the launcher.</summary>
public sealed class ChestAreaTests : IDisposable
{
    private readonly TestLauncher launcher = new();
    private readonly ChestAreaProxy area = new();
    private readonly SceneObject world;
    private readonly List<string> events = [];

    public ChestAreaTests()
    {
        world = new SceneObject("Idle World", launcher.Launcher.Object.Scene);
        launcher.World.Run(() => world.Add(new SpinnerIdleChestAreaCoordinator
        {
            Proxy = area, LauncherView = launcher.Launcher.Object.Require<WhirlixIdleCameraController>(),
        }));
        // The podium takes some frames to appear, and the tests rely on finding it.
        launcher.FramesUntil(() => world.Transform.FindDeep("Podium") is not null);
        GameEvents.ChestAreaEntered += () => events.Add("entered");
        GameEvents.ChestAreaLeft += () => events.Add("left");
    }

    private bool IsSeen => world.GetInChildren<SpinnerIdleFreeChestVisualController>() is not null;

    /// <summary>
    /// Looked up anew each time, so that a test notices if another camera has become the main one.
    /// </summary>
    private Camera View => RenderScene.Of(launcher.World).MainCamera!;

    public void Dispose() => launcher.Dispose();

    [Fact]
    public void Whoever_opens_one_chest_after_another_comes_and_goes_once()
    {
        area.OpenForced();
        area.OpenForced();
        Assert.True(area.IsOpen && IsSeen);

        area.Close();
        area.Close();
        Assert.False(area.IsOpen || IsSeen);
        // Each opening is announced, also when the area is open already, but a second closing is
        // not.
        Assert.Equal(["entered", "entered", "left"], events);
    }

    [Theory]
    [InlineData(WhirlixPhase.Upgrade)]
    [InlineData(WhirlixPhase.Attached)]
    [InlineData(WhirlixPhase.Stopped)]
    public void The_view_goes_to_the_chest_and_comes_back_to_the_same_picture(WhirlixPhase phase)
    {
        Reach(phase);
        // Kept from before the opening, as all three must be the same again after it.
        var (camera, place, mask) = (View, View.Transform.Position, View.CullingMask);

        area.OpenForced();
        launcher.Frames();
        // The viewport goes from 0 to 1, so the podium must stand in the middle from left to
        // right.
        var podium = View.WorldToViewport(world.Transform.FindDeep("Podium")!.Position);
        Assert.Equal(0.5f, podium.X, 0.01f);
        Assert.InRange(podium.Y, 0.3f, 0.5f);
        Assert.False(LayerMask.Contains(View.CullingMask, Layers.Environment));
        launcher.Frames(30);

        area.Close();
        launcher.Frames();
        Assert.Same(camera, View);
        Assert.Equal(mask, View.CullingMask);
        Assert.Equal(0, Vector3.Distance(place, View.Transform.Position), 0.05f);
    }

    [Fact]
    public void A_run_takes_the_view_from_the_launcher_on()
    {
        Reach(WhirlixPhase.Attached);
        var place = View.Transform.Position;
        area.OpenForced();
        launcher.Frames(30);

        // Nobody closes the area here; the launch alone has to do it.
        launcher.World.Run(() => launcher.Whirlix.Launch(Vector3.UnitZ));
        launcher.Frames();

        Assert.False(area.IsOpen);
        Assert.Equal(0, Vector3.Distance(place, View.Transform.Position), 0.5f);
        Assert.True(LayerMask.Contains(View.CullingMask, Layers.Environment));
    }

    /// <summary>
    /// Attached needs no action, because the launcher starts in it. Stopped takes a whole run,
    /// begun with a pull.
    /// </summary>
    private void Reach(WhirlixPhase phase)
    {
        if (phase == WhirlixPhase.Upgrade)
            launcher.Launcher.RequestUpgradePhase();
        else if (phase == WhirlixPhase.Stopped)
            launcher.Pull(new Vector2(0, -60)).FramesUntil(() => launcher.Whirlix.Phase == WhirlixPhase.Stopped);

        // The camera must have come to rest, or its own movement would look like a difference
        // between the two pictures.
        launcher.Frames(300);
        Assert.Equal(phase, launcher.Whirlix.Phase);
    }
}
