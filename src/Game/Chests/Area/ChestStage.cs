using Engine.Cameras;
using Engine.Content;
using Engine.Graphics;
using Game.Presentation;
using Game.World.Lighting;
using Kestrun.Whirlix;

namespace SpinnerChest.Idle;

/// <summary>What stands in the chest area: a podium with a chest, in a light of their own.</summary>
public static class ChestStage
{
    private const string Podium = "props/Podium";
    private const string Chest = "props/Chest";
    private const float ChestYaw = 20;

    public static IReadOnlyCollection<ContentKey> Content { get; } = [ContentKey.Of<Model>(Podium), ContentKey.Of<Model>(Chest)];

    /// <param name="launcherView">Has the view otherwise; null in a world without a launcher.</param>
    public static void AddTo(SceneObject world, WhirlixIdleCameraController? launcherView)
    {
        var area = new SceneObject("ChestArea", world.Transform);
        var stage = new SceneObject("Stage", area.Transform, active: false) { Layer = Layers.ChestArea };
        AddView(stage);
        var content = world.World.Get<ContentStore>();
        content.Load<Model>(Podium).Instantiate(stage.Transform);
        content.Load<Model>(Chest).Instantiate(stage.Transform).Transform.LocalRotation = Rotations.FromEuler(0, ChestYaw, 0);
        area.Add(new SpinnerIdleChestAreaCoordinator { Stage = stage, LauncherView = launcherView });
    }

    private static void AddView(SceneObject stage)
    {
        var lighting = stage.World.Get<SettingsStore>().Get<EnvironmentLighting>("Lighting/Chest");
        new SceneObject("Light", stage.Transform).Add(new EnvironmentLightingApplier(lighting));
        stage.Add<ChestAreaSight>();
        var camera = new SceneObject("ChestCamera", stage.Transform);
        var tilt = Rotations.FromEuler(17, 0, 0);
        camera.Transform.SetLocalPose(new Vector3(0, 0.5f, 0) - Vector3.Transform(13 * Vector3.UnitZ, tilt), tilt);
        camera.Add(new VirtualCamera { Priority = CameraPriorities.Chest, Lens = new Lens(20, 5, 60) });
        camera.Add<WidthKeeper>();
    }
}

/// <summary>Meanwhile the player's camera sees the chest area alone, so that the course costs nothing.</summary>
internal sealed class ChestAreaSight : Component
{
    private static readonly Color Dusk = Color.FromHex("2A1C74");

    private Camera? camera;
    private int mask;
    private CameraClear clear;

    protected override void OnEnabled()
    {
        camera = RenderScene.Of(World).MainCamera;
        if (camera is null)
            return;

        (mask, clear) = (camera.CullingMask, camera.Clear);
        (camera.CullingMask, camera.Clear, camera.Background) = (LayerMask.Of(Object.Layer), CameraClear.Color, Dusk);
    }

    protected override void OnDisabled()
    {
        if (camera.Exists())
            (camera.CullingMask, camera.Clear) = (mask, clear);
    }
}
