/*
 * Checks the camera that frames a device during an upgrade: that the device stays inside the
 * picture, and that the view returns home however the scene ends. Start has to run first in each
 * test, because it creates the game and the camera director on which Picture, Seen and Upgrade or
 * the test bodies rely. Flights are started inside the world and move only as the test advances
 * frames or awaits them. Upgrade merely describes an upgrade for the director and plays nothing.
 */
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;

namespace Game.Tests.Upgrades;

/// <summary>How the view goes to a device, shows all of it, and comes home.</summary>
public sealed class UpgradeViewTests : IDisposable
{
    private readonly SettingsStore settings = new(new ContentIndex(ContentIndex.FindFolder()));
    private readonly TestStats stats = new();
    private TestLauncher? game;
    private UpgradePresentationCameraDirector view = null!;

    /// <summary>Upright, square and 16:9; all are as wide.</summary>
    public static MatrixTheoryData<int, int> LevelsAndWindows => new([.. Enumerable.Range(1, 16)], [960, 540, 304]);

    private Camera Camera => RenderScene.Of(game!.World).MainCamera!;

    /// <summary>
    /// Taken afresh at each access, so a stored copy can be compared with a later one.
    /// </summary>
    private (Vector3 Position, Quaternion Rotation, float FieldOfView) Picture =>
        (Camera.Transform.Position, Camera.Transform.Rotation, Camera.FieldOfView);

    public void Dispose() => game?.Dispose();

    /// <summary>
    /// Runs 16 levels in 3 window heights, 48 cases in all. In each one the device is measured
    /// first at rest and then repeatedly while the new part is fitted.
    /// </summary>
    [Theory]
    [MemberData(nameof(LevelsAndWindows))]
    public void All_milestones_of_a_level_stay_in_the_picture(int level, int windowHeight)
    {
        // What springs open may touch the edge for a moment.
        const float Edge = 0.08f;
        // Heights count from the bottom of the picture as a share of it. At rest the device must
        // end below 0.76; while it is open it may reach up to 0.91, and sideways from -0.08 to
        // 1.08.
        const float NameBegins = 0.76f;
        const float BalancesBegin = 0.91f;
        Start(level, windowHeight);
        var parts = new MilestonePartApplier(game!.World, stats, settings.Get<UpgradePresentationCatalogSO>());
        foreach (var (device, upgrade) in
            from device in Enum.GetValues<UpgradeableDeviceKind>() from upgrade in (int[])[5, 10] select (device, upgrade))
        {
            // One level below the milestone, 4 or 9, so the device wears what it had before and
            // the scene has something new to fit.
            stats.SpinnerLevel = stats.LauncherLevel = upgrade - 1;
            game.World.Run(() => parts.ApplyEndState(device));
            var shown = Upgrade(device, upgrade);
            game.Await(() => view.FocusOnSlotAsync(shown, default));
            game.Frames(10);
            var closed = Seen(shown.Shell!);
            Assert.True(closed.Min is { X: > 0, Y: > 0 } && closed.Max is { X: < 1, Y: < NameBegins }, $"{device} {upgrade}: {closed}");

            Task? scene = null;
            game.World.Run(() => scene = parts.ApplyMilestoneAsync(shown, default));
            // Measures every four frames until the task ends, because the widest moment lies
            // somewhere within the scene and not at its end.
            while (!scene!.IsCompleted)
            {
                game.Frames(4);
                var open = Seen(shown.Shell!);
                Assert.True(
                    open.Min is { X: > -Edge, Y: > 0 } && open.Max is { X: < 1 + Edge, Y: < BalancesBegin }, $"{device} {upgrade}, open: {open}");
            }

            // Brings the view home, so that the next device is approached from the same place.
            game.Await(() => view.ReturnToIdleFramingAsync(default));
        }
    }

    /// <summary>
    /// Each case interrupts or ends the flight differently, and all must arrive at exactly the
    /// picture from before it.
    /// </summary>
    [Theory]
    [InlineData("at its end")]
    [InlineData("after a cut")]
    [InlineData("cancelled on the way there")]
    [InlineData("cancelled on the way home")]
    [InlineData("after a second focus")]
    [InlineData("after a second focus on the way home")]
    public void However_a_scene_ends_the_view_is_home_again(string end)
    {
        Start(level: 1);
        var home = Picture;
        using var stop = new CancellationTokenSource();
        Task? flight = null;
        game!.World.Run(() => flight = view.FocusOnSlotAsync(Upgrade(UpgradeableDeviceKind.Spinner, 5), stop.Token));
        game.Frames(10);
        // Makes sure that the view has really left, or the comparison with home at the end would
        // prove nothing.
        Assert.True(view.IsFocused && Vector3.Distance(home.Position, Picture.Position) > 0.5f);

        switch (end)
        {
            case "after a cut":
                game.World.Run(view.ResetToIdleImmediately);
                break;
            // Cancelling the way there only stops the flight and marks its task as cancelled; the
            // reset that follows is what brings the view home.
            case "cancelled on the way there":
                stop.Cancel();
                game.Frames(2);
                Assert.True(flight!.IsCanceled);
                game.World.Run(view.ResetToIdleImmediately);
                break;
            // No reset follows here: a return that is cancelled halfway must still leave the view
            // at home.
            case "cancelled on the way home":
                game.Frames(20);
                game.World.Run(() => flight = view.ReturnToIdleFramingAsync(stop.Token));
                game.Frames(5);
                stop.Cancel();
                game.Frames(2);
                break;
            case "after a second focus":
                game.Await(() => view.FocusOnSlotAsync(Upgrade(UpgradeableDeviceKind.Launcher, 5), default));
                // The second focus takes over from the first, whose task must end normally and not
                // as cancelled, so that whoever awaits it carries on.
                Assert.True(flight!.IsCompletedSuccessfully);
                game.Await(() => view.ReturnToIdleFramingAsync(default));
                break;
            // The return is cancelled and a new focus begins before another frame passes. The
            // remains of the return must not pull the view home while the second device is being
            // shown.
            case "after a second focus on the way home":
                game.World.Run(() => flight = view.ReturnToIdleFramingAsync(stop.Token));
                game.Frames(5);
                stop.Cancel();
                game.Await(() => view.FocusOnSlotAsync(Upgrade(UpgradeableDeviceKind.Launcher, 5), default));
                Assert.True(Vector3.Distance(home.Position, Picture.Position) > 0.5f);
                game.Await(() => view.ReturnToIdleFramingAsync(default));
                break;
            default:
                game.Await(() => flight!);
                game.Await(() => view.ReturnToIdleFramingAsync(default));
                break;
        }

        game.Frames(2);
        Assert.False(view.IsFocused);
        Assert.Equal(home, Picture);
        // Looks again after 30 frames, in case a flight that was left over still moves the camera.
        game.Frames(30);
        Assert.Equal(home, Picture);
    }

    /// <summary>
    /// Here the launcher has already left the upgrade phase when the reset comes. The same call
    /// that otherwise puts the view home within two frames must then leave it within 0.3 of where
    /// it was, and the camera turns to the pull over the following frames.
    /// </summary>
    [Fact]
    public void When_a_pull_ends_the_scene_the_view_glides_to_it()
    {
        Start(level: 1);
        game!.World.Run(() => view.FocusOnSlotAsync(Upgrade(UpgradeableDeviceKind.Spinner, 5), default).Forget("Test"));
        game.Frames(30);
        var focused = Picture.Position;

        game.Launcher.RequestAttachedPhase();
        game.World.Run(view.ResetToIdleImmediately);
        game.Frames(2);
        Assert.InRange(Vector3.Distance(focused, Picture.Position), 0, 0.3f);
        game.Frames(60);
        Assert.Equal(0, Numbers.DeltaAngle(0, Picture.Rotation.ToEuler().Y), 0.1);
    }

    [Fact]
    public void Without_a_duration_the_device_is_framed_at_once()
    {
        Start(level: 1);
        var profile = settings.Get<UpgradePresentationCameraProfileSO>();
        // Replaces the director from Start with one whose focus takes no time. The task must be
        // complete as soon as it is returned, and one frame later the field of view is that of the
        // profile.
        view = new UpgradePresentationCameraDirector(game!.World, profile, new UpgradePresentationCatalogSO { CameraFocusDuration = 0 });

        game.World.Run(() => Assert.True(view.FocusOnSlotAsync(Upgrade(UpgradeableDeviceKind.Launcher, 5), default).IsCompleted));
        game.Frames(1);

        Assert.Equal(profile.LauncherFraming.FieldOfView, Picture.FieldOfView, 0.01);
    }

    /// <summary>The part of the picture that a device takes up, from the bottom left corner.</summary>
    private Bounds Seen(UpgradeableShellVisuals device)
    {
        // The finest levels of detail have the same outline as the others.
        const int MostCorners = 1500;
        // Grows a box around every visible mesh corner after projecting it into the picture, where
        // 0 to 1 is the visible range on each axis. Meshes with 1500 corners or more are left out
        // to save work.
        var seen = Bounds.Empty;
        foreach (var part in device.Object.GetAllInChildren<MeshRenderer>())
        {
            if (part.Mesh is { Positions.Length: < MostCorners } mesh && part.IsSeen)
                seen = seen.Include(Bounds.Of([.. mesh.Positions.Select(corner => Camera.WorldToViewport(part.Transform.TransformPoint(corner)))]));
        }

        return seen;
    }

    private void Start(int level, int windowHeight = 960)
    {
        // The profiles have to be in stats before the launcher is built from them. Launcher
        // profiles repeat after eight: level 8 uses 8, level 9 uses 1 and level 16 uses 8 again.
        stats.SpinnerParts = settings.Get<UpgradeablePartsProfileSO>($"WhirlixSettings/Spinner{level}_UpgradeableParts");
        stats.LauncherParts = settings.Get<UpgradeablePartsProfileSO>($"WhirlixSettings/Launcher{((level - 1) % 8) + 1}_UpgradeableParts");
        game = new TestLauncher(stats, windowHeight: windowHeight);
        game.Launcher.RequestUpgradePhase();
        game.Frames(60);
        view = new UpgradePresentationCameraDirector(
            game.World, settings.Get<UpgradePresentationCameraProfileSO>(), settings.Get<UpgradePresentationCatalogSO>());
    }

    /// <summary>
    /// Takes the parts from stats and the shell from the running world, and leaves the levels in
    /// stats as they are; a test that needs others sets them itself.
    /// </summary>
    private UpgradePresentationContext Upgrade(UpgradeableDeviceKind device, int level) => new(
        device,
        level - 1,
        level,
        device == UpgradeableDeviceKind.Launcher ? stats.LauncherParts : stats.SpinnerParts,
        UpgradeableShellVisuals.Find(game!.World, device));
}
