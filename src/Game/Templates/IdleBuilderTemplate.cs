using Builders;
using Game.AssetLoading;

namespace Game.Templates;

/// <summary>The world between runs: the level, and the launcher with its view.</summary>
[GameAsset("Generic-Builder", "IdleBuilder")]
public sealed class IdleBuilderTemplate : Template
{
    public override void Build(SceneObject root)
    {
        root.Add<IdleBuilder>();
        new SceneObject("Level", root.Transform).Add<IdleLevelTerrainHost>();

        new LauncherTemplate().Build(new SceneObject("Launcher", root.Transform));
    }
}
