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
        var screen = root.Add<Canvas>().Rect.Fill();
        // First, so that every button lies above it.
        FloatingJoystick.Add(root.Transform).Object.IsActiveSelf = false;
        var hud = new IdleHud(screen);
        root.Add<CanvasGroup>();
        var level = hud.Level.Object.Add(new LocalizedLabel { Term = "Generic/Level", IsUpperCase = true });
        root.Add(new IdleScreenCounters { Hud = hud, Level = level });
        hud.Settings.Button.Opens(ScreenType.Settings);
        root.Add(new UIScreen { SkipRootScaleOnShow = true });
    }
}
