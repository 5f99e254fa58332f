using Builders;
using Engine.Graphics;
using Game.AssetLoading;

namespace Game.Templates;

/// <summary>The world between runs: the level, the light and the view.</summary>
[GameAsset("Generic-Builder", "IdleBuilder")]
public sealed class IdleBuilderTemplate : Template
{
    public override void Build(SceneObject root)
    {
        root.Add<IdleBuilder>();
        new SceneObject("Level", root.Transform).Add<IdleLevelTerrainHost>();

        new LauncherTemplate().Build(new SceneObject("Launcher", root.Transform));

        var sun = new SceneObject("Sun", root.Transform);
        sun.Add<Light>();
        sun.Transform.Rotation = Rotations.FromEuler(52, 34, 0);
    }
}
