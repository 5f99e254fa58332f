/*
 * Builds the scene in which a chest is opened, as one object that starts out asleep.
 * SpinnerIdleChestAreaCoordinator keeps what Build returns and from then on only switches it on
 * and off. The chest's controller comes first, because the lamps, the camera's jolt and the
 * backdrop are all handed it.
 */
using Engine.Cameras;
using Engine.Content;
using Environment;
using Game.Presentation;
using Game.World.Lighting;
using Kestrun.Whirlix;

namespace SpinnerChest.Idle;

/// <summary>What stands in the chest area: a podium with a chest, in a light of their own.</summary>
internal static class ChestStage
{
    public const string Coin = "props/Coin";

    private const string Podium = "props/Podium";
    private const string Chest = "props/Chest";
    private const float ChestYaw = 20;
    private const float TiltDegrees = 17;
    private const float DistanceMetres = 13;
    private const float FieldOfView = 20;
    private const float BackdropMetres = 24;

    /// <summary>The middle of the rays, from the middle of the picture (0) to its top (1).</summary>
    private const float RaysHeight = 0.125f;

    private static readonly Vector3 AimedAt = new(0, 0.5f, 0);

    /// <summary>
    /// The coordinator loads these before it calls Build to prepare the stage. ChestTreasure takes
    /// the coin from the store itself. A model added to the stage belongs here too.
    /// </summary>
    public static IReadOnlyCollection<ContentKey> Content { get; } =
        [ContentKey.Of<Model>(Podium), ContentKey.Of<Model>(Chest), ContentKey.Of<Model>(Coin)];

    /// <summary>It sleeps until somebody looks.</summary>
    public static SceneObject Build(Transform area)
    {
        var stage = new SceneObject("Stage", area, active: false) { Layer = Layers.ChestArea };
        var content = stage.World.Get<ContentStore>();
        var chest = content.Load<Model>(Chest).Instantiate(stage.Transform);
        // Turned before the controller is added, which takes the rotation it finds as its rest and
        // adds every lean to that.
        chest.Transform.LocalRotation = Rotations.FromEuler(0, ChestYaw, 0);
        var visual = chest.Add<SpinnerIdleFreeChestVisualController>();
        content.Load<Model>(Podium).Instantiate(stage.Transform).Add(new PodiumLamps(visual));
        AddView(stage, visual);
        return stage;
    }

    private static void AddView(SceneObject stage, SpinnerIdleFreeChestVisualController chest)
    {
        var lighting = stage.World.Get<SettingsStore>().Get<EnvironmentLighting>("Lighting/Chest");
        new SceneObject("Light", stage.Transform).Add(new EnvironmentLightingApplier(lighting) { Priority = 1 });
        // It neither snows nor blows sand here.
        stage.Add(new SettledCover(Color.Clear));
        stage.Add<ChestAreaSight>();
        var camera = new SceneObject("ChestCamera", stage.Transform);
        var tilt = Rotations.FromEuler(TiltDegrees, 0, 0);
        // Steps back from the aim along the tilted view: 13 m at 17 degrees gives about 3.8 m up
        // and 12.4 m back, so the aim stays in the middle.
        camera.Transform.SetLocalPose(AimedAt - Vector3.Transform(DistanceMetres * Vector3.UnitZ, tilt), tilt);
        camera.Add(new VirtualCamera { Priority = CameraPriorities.Chest, Lens = new Lens(FieldOfView, 5, 60) });
        camera.Add<WidthKeeper>();
        camera.Add(new ChestJolt(chest));

        // Half of what the camera sees at the backdrop's distance: 24 * tan(10°), about 4.23 m.
        // The rays' middle then lies 0.125 * 4.23, about 0.53 m, above the centre.
        var halfHeight = BackdropMetres * MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var backdrop = new SceneObject("Backdrop", camera.Transform);
        backdrop.Transform.LocalPosition = new Vector3(0, RaysHeight * halfHeight, BackdropMetres);
        backdrop.Transform.LocalScale = new Vector3(halfHeight, halfHeight, 1);
        backdrop.Add(new ChestBackdrop(chest));
    }
}
