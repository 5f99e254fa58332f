/*
 * Assembles a bare whirlix around its loaded model. The model comes first, because the upgrade
 * shell and the shadow caster are set up on nodes found inside it by name. After that come body,
 * controller and grass components on the root, while camera, effects, crash and sounds go on child
 * objects and so move with the whirlix.
 */
using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.AssetLoading;
using Game.Presentation;
using Game.World.Grass;
using Kestrun.Whirlix;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Haptic;
using QL.Sound;
using TheOrvanel;

namespace Game.Templates;

/// <summary>A whirlix without the parts that its upgrades add: shell, body and controller.</summary>
[GameAsset("SpinnerCollection-Spinners", "Spinner_Base")]
public sealed class WhirlixTemplate : Template
{
    /// <summary>
    /// Names the model both for Content and for Build, so that what is declared and what is loaded
    /// stay the same.
    /// </summary>
    private const string Shell = "whirlix/Spinner_Base";

    public override IReadOnlyCollection<ContentKey> Content { get; } = [ContentKey.Of<Model>(Shell)];

    public override void Build(SceneObject root)
    {
        root.World.Get<ContentStore>().Load<Model>(Shell).AddTo(root);
        // The node is part of the model, not made here. A model without that name, directly under
        // the root, stops the build at this line.
        root.Transform.Find("UpgradeableParts")!.Object.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Spinner });
        var caster = root.Transform.Find("MDL_Spinner_ShadowCaster")!;
        // There it leans along, and is gone while the parts lie around.
        caster.SetParent(root.Transform.Find("UpgradeableParts/MotionOffsetPivot/VisualSpinPivot"), keepWorldPose: false);
        // The caster was moved with keepWorldPose off, so it keeps its local pose and takes on the
        // movement of the pivot above it.
        caster.Object.Add<SpinnerProxyShadowCasterController>();

        root.Add(new RigidBody { Mass = 5 });
        root.Add<WhirlixController>();
        // One settings object feeds both cutter and trampler, each with its own section.
        var grass = root.World.Settings<GrassInteractionSettings>();
        root.Add(new GrassCutter { Settings = grass.Cutter });
        root.Add(new GrassTrampler { Settings = grass.Trampler });
        root.Add<WhirlixAdvancedGrassInteraction>();
        AddCamera(root.Transform);
        root.Add<WhirlixSurfaceVisualMotionController>();
        new SceneObject("Spin Arcs", root.Transform).Add<SpinArcs>();
        new SceneObject("Flight Shadow", root.Transform).Add<FlightShadow>();
        new SceneObject("Spin Ghosts", root.Transform).Add<WhirlixSpinnerSpinBlurController>();
        GroundEffects.AddTo(root);
        PartEffects.AddTo(root);
        BoosterFlames.AddTo(root);
        new SceneObject("Launch Burst", root.Transform).Add<LaunchBurst>();
        AddCrash(root.Transform);
        AddSounds(root.Transform);
    }

    /// <summary>
    /// The camera starts disabled, so building a whirlix does not by itself take over the view. The
    /// shake and speed line components share its object.
    /// </summary>
    private static void AddCamera(Transform root)
    {
        var camera = new SceneObject("Run Camera", root);
        camera.Add(new Camera { Enabled = false });
        camera.Add<WhirlixOnboardCamera>();
        camera.Add<ViewShake>();
        camera.Add<SpeedLines>();
        camera.Add<WhirlixSpeedLinesParticleController>();
    }

    /// <summary>
    /// Both crash components share one child, apart from the launch burst.
    /// </summary>
    private static void AddCrash(Transform root)
    {
        var crash = new SceneObject("Crash", root);
        crash.Add<CrashBurst>();
        crash.Add<StruckScenery>();
    }

    /// <summary>
    /// Haptic components stand here beside the sound ones, so whatever switches this object off
    /// silences both.
    /// </summary>
    private static void AddSounds(Transform root)
    {
        var sounds = new SceneObject("Sounds", root);
        sounds.Add<WhirlixSurfaceMovementSoundController>();
        sounds.Add<PlayerBoostSoundBridge>();
        sounds.Add<WhirlixFallImpactSoundController>();
        sounds.Add<RailSounds>();
        sounds.Add<WhirlixStoppedHapticBridge>();
        sounds.Add<WhirlixSurfaceMovementHapticController>();
    }
}
