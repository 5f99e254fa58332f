using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Screens;

namespace Tutorial.UI;

[UIAsset("UIAssets-UI-Assets", "TutorialScreen")]
public sealed class TutorialScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var shade = screen.NewChild<Image>("Shade");
        shade.Color = Theme.Ink;
        shade.Object.Add<WindowCover>();
        root.Add(new TutorialScreenController { Shade = shade, Speech = TutorialSpeech.Add(screen) });
        // Its parts come in by themselves. What lies below can be used at once when it leaves.
        root.Add(new UIScreen { HideSeconds = 0.25f });
    }
}
