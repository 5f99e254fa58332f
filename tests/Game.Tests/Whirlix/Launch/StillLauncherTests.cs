/*
 * Tests pulling and throwing with a launcher that consists of a model and shell visuals alone. The
 * constructor starts from the usual TestLauncher, registers the templates of the test assembly and
 * has the shell show the asset "Still", which StillLauncher builds and its Request names. After
 * that the tests measure how far the body itself moves from its seat and how it flies once let go.
 */
using System.Numerics;
using Engine.Content;
using Engine.Input;
using Game.AssetLoading;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests.Whirlix.Launch;

/// <summary>A launcher whose model has no moving part: the whirlix is pulled by itself.</summary>
public sealed class StillLauncherTests : IDisposable
{
    private readonly TestLauncher launcher = new();

    public StillLauncherTests()
    {
        // The assembly has to be registered before the shell asks for "Still", or that key would
        // lead to no template.
        ProjectBuilder.Create(launcher.World, typeof(StillLauncher).Assembly);
        launcher.Shell.SpawnRequests = new StillLauncher.Request();
        launcher.Await(() => launcher.Shell.ShowCurrentLevelAsync());
        launcher.Frames(60);
    }

    private Vector3 Velocity => launcher.Body.Velocity.Planar();

    public void Dispose() => launcher.Dispose();

    [Fact]
    public void The_whirlix_is_pulled_back_and_flies_as_soon_as_it_is_let_go_run_after_run_by_mouse_and_keys()
    {
        // The seat is kept to measure the pull against, and later to show that the whirlix returns
        // to the same place after a run.
        var seat = launcher.Body.Position;
        launcher.Press().Drag(new Vector2(100, -200));
        Assert.InRange(Vector3.Distance(seat, launcher.Body.Position), 1, 1.3f);

        launcher.Release();
        // There is no waiting here: the single frame that Release runs must be enough to start the
        // spin.
        Assert.True(launcher.Whirlix.IsSpinning);
        launcher.Frames(2);
        Assert.InRange(Velocity.Length(), 31, 32.1f);
        Assert.Equal(-12, Vectors.SignedAngle(Vector3.UnitZ, Velocity, Vector3.UnitY), 0.5);

        launcher.Frames(60).Launcher.ResetAfterRun();
        launcher.Launcher.RequestAttachedPhase();
        launcher.Frames(60);
        Assert.Equal(0, Vector3.Distance(seat, launcher.Body.Position), 1e-3);

        // The second run is pulled by holding the space bar for a second and must reach the same
        // speed as the drag.
        launcher.Key(Key.Space, true).Frames(60).Key(Key.Space, false).Frames(2);
        Assert.True(launcher.Whirlix.IsSpinning);
        Assert.InRange(Velocity.Length(), 31, 32.1f);
    }

    [Fact]
    public void Without_aim_it_follows_the_hand_to_a_side_and_flies_back_towards_the_middle()
    {
        // With the cone aim off, the whirlix may move sideways, here by at most 0.5.
        launcher.ReadAnew(
            "WhirlixSettings/LauncherHandling",
            """{ "maxPullDistance": 1.3, "enableConeAim": false, "lockHorizontalAim": false, "pullAngleDegrees": 30, "maxPullDistanceX": 0.5 }""");
        launcher.Frames(30);
        // The seat is read after the new settings have had 30 frames to take effect.
        var seat = launcher.Body.Position;

        launcher.Press().Drag(new Vector2(100, -200));
        var pulled = launcher.Body.Position - seat;
        Assert.Equal(0.5f, pulled.X, 0.05f);
        Assert.InRange(pulled.Y, 0.4f, 0.65f);
        Assert.InRange(pulled.Z, -1.1f, -0.7f);

        launcher.Release().Frames(2);
        // The whirlix was pulled to +X and so flies to -X. The ratio is about -0.45, sideways to
        // forwards.
        Assert.Equal(-0.5f / 1.12f, Velocity.X / Velocity.Z, 0.05f);
    }
}

/// <summary>
/// The two strings are the container and the key under which the shell finds this template. The key
/// must match the one in GetLauncherShellRequest.
/// </summary>
[GameAsset("LauncherCollection-Launchers", "Still")]
internal sealed class StillLauncher : Template
{
    public override void Build(SceneObject root)
    {
        root.World.Get<ContentStore>().Load<Model>("launcher/Launcher_2").AddTo(root);
        root.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Launcher });
    }

    internal sealed class Request : IWhirlixSpawnRequestProvider
    {
        public WhirlixSpawnRequest GetSpinnerRequest(int level) => WhirlixSpawnRequest.StandardWhirlix;

        public WhirlixSpawnRequest GetCurrentSpinnerRequest() => GetSpinnerRequest(1);

        /// <summary>
        /// The level is ignored, so a change of level keeps this launcher.
        /// </summary>
        public WhirlixSpawnRequest GetLauncherShellRequest(int level) => WhirlixSpawnRequest.StandardLauncher with { AssetKey = "Still" };

        public WhirlixSpawnRequest GetCurrentLauncherShellRequest() => GetLauncherShellRequest(1);
    }
}
