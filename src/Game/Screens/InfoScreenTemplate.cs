using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

[UIAsset("UIAssets-UI-Assets", "InfoScreen")]
public sealed class InfoScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var frame = PopupFrame.Add(screen, "Generic/Info", height: 760);
        frame.Close!.Closes(ScreenType.Info);
        var text = frame.Panel.AddText("Text", "", Theme.Row(50));
        text.Wraps = true;
        text.Rect.Fill(60, 60, 60, 130);
        root.Add(new InfoScreen { Text = text.Object.Add<LocalizedLabel>() });
        root.Add<UIScreen>();
    }
}
