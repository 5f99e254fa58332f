using Engine.Content;
using Engine.Graphics;
using Game.AssetLoading;
using Game.Presentation;
using Game.RunEnd;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;
using QL.Sound;

namespace Game.Templates;

/// <summary>The launcher as it stands at the start of a level. It loads its shell by itself, and the whirlix when it is told to.</summary>
[GameAsset("LauncherCollection-Launchers", "Launcher")]
public sealed class LauncherTemplate : Template
{
    /// <summary>On the sled, so that the whirlix stands right even before the shell is there.</summary>
    private static readonly Vector3 SpawnPoint = new(0, 0.9f, 0.35f);

    public override void Build(SceneObject root)
    {
        var shellParent = new SceneObject("LauncherVisualRoot", root.Transform).Transform;
        var spawnPoint = new SceneObject("ProjectileSpawnPoint", root.Transform).Transform;
        spawnPoint.LocalPosition = SpawnPoint;
        root.Add(new LauncherVisualHost { ShellParent = shellParent });
        root.Add<WhirlixLauncherController>();
        root.Add<WhirlixStoppedFlow>();
        root.Add<WorldTouch>();
        root.Add<LaunchFeedback>();
        root.Add<SteeringControls>();
        root.Add<MilestoneParticleSpawner>();
        root.Add(new AsyncWhirlixBuilder { SpawnPoint = spawnPoint });
        IdleCameras.AddTo(root);
    }
}

/// <summary>The model of a launcher, without the parts that its upgrades add.</summary>
[GameAsset("LauncherCollection-Launchers", "Launcher_2")]
public sealed class LauncherShellTemplate : Template
{
    private const string Shell = "launcher/Launcher_2";

    public override IReadOnlyCollection<ContentKey> Content { get; } = [ContentKey.Of<Model>(Shell)];

    public override void Build(SceneObject root)
    {
        root.World.Get<ContentStore>().Load<Model>(Shell).AddTo(root);
        root.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Launcher });
        root.Add<LauncherPullMechanism>();
        root.Add<LauncherTrimmings>();
        AddShadow(root.Transform);
    }

    /// <summary>Darkens the road around the edge, so that the launcher stands on it also where there are no shadows.</summary>
    private static void AddShadow(Transform root)
    {
        if (root.Object.World.Get<ContentStore>().LoadOptional<Texture2D>(
            "BlobShadow", "The launcher stands there without its soft shadow.") is not { } shadow)
            return;

        var blob = new SceneObject("Blob", root);
        blob.Transform.LocalRotation = Rotations.FromEuler(90, 0, 0);
        blob.Add(new LauncherShadow { Shadow = blob.Add(new SpriteRenderer { Sprite = shadow, Size = new Vector2(3.6f, 5.4f) }) });
    }
}
