using Engine.UI;
using Game.AssetLoading;
using Game.UI;

namespace UI.Screens;

[UIAsset("UIAssets-UI-Assets", "InfoScreen")]
public sealed class InfoScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.Info;

    protected override string Title => "Generic/Info";

    protected override float Height => 760;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var text = frame.Panel.AddText("Text", "", Theme.Row(50));
        text.Wraps = true;
        text.Rect.Fill(60, 100, 60, 60);
        root.Add(new InfoScreen { Title = frame.Title, Text = text.Object.Add<LocalizedLabel>() });
    }
}
