using Engine.UI;
using Game.AssetLoading;
using UI.Screens;

namespace Tutorial.UI;

[UIAsset("UIAssets-UI-Assets", "TutorialScreen")]
public sealed class TutorialScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        root.Add(new TutorialScreenController { Shade = TutorialShade.Add(screen), Speech = TutorialSpeech.Add(screen) });
        // Its parts come in by themselves. What lies below can be used at once when it leaves.
        root.Add(new UIScreen { SkipRootScaleOnShow = true, HideSeconds = 0.25f });
    }
}
