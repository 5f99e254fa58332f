using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using global::UI.Screens;

namespace Game.Templates;

[UIAsset("UIAssets-UI-Assets", "IdleScreen")]
public sealed class IdleScreen : Template
{
    public override void Build(SceneObject root)
    {
        var hud = new IdleHud(root.Add<Canvas>().Rect.Fill());
        root.Add<CanvasGroup>();
        var level = hud.Level.Object.Add(new LocalizedLabel { Term = "Generic/Level", IsUpperCase = true });
        root.Add(new IdleScreenCounters { Hud = hud, Level = level });
        hud.Settings.Button.Clicked += static () => GameEvents.OpenScreen?.Invoke(ScreenType.Settings);
        root.Add(new UIScreen { SkipRootScaleOnShow = true });
    }
}
