using Builders;
using Game.AssetLoading;
using Kestrun.Whirlix;
using SpinnerChest.Idle;

namespace Game.Templates;

/// <summary>The world between runs: the level, the launcher with its view, and the place where chests are opened.</summary>
[GameAsset("Generic-Builder", "IdleBuilder")]
public sealed class IdleBuilderTemplate : Template
{
    public override void Build(SceneObject root)
    {
        root.Add<IdleBuilder>();
        new SceneObject("Level", root.Transform).Add<IdleLevelTerrainHost>();

        var launcher = new SceneObject("Launcher", root.Transform);
        new LauncherTemplate().Build(launcher);
        new SceneObject("ChestArea", root.Transform)
            .Add(new SpinnerIdleChestAreaCoordinator { LauncherView = launcher.Require<WhirlixIdleCameraController>() });
        ChestAreaVeil.Add(root.Transform);
    }
}
