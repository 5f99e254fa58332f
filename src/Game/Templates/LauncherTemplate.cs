using Game.AssetLoading;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Templates;

/// <summary>The launcher as the start of a level needs it: it loads its shell and the whirlix by itself.</summary>
[GameAsset("LauncherCollection-Launchers", "Launcher")]
public sealed class LauncherTemplate : Template
{
    public override void Build(SceneObject root)
    {
        root.Add<WhirlixLauncherController>();
        root.Add<LauncherVisualHost>();
        root.Add<AsyncWhirlixBuilder>();
    }
}
