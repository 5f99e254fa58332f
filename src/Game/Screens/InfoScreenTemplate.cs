/*
 * Builds the information popup: an icon on a blue stage, a wrapping text below and a plate with a
 * diamond and its line. PopupTemplate.Build calls Fill once the frame stands, and Fill hands the
 * parts to an InfoScreen on the root. The text starts empty; only the diamond line gets its term
 * here.
 */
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
        var stage = frame.AddStage(Tone.Blue.Bottom, Tone.Blue.Top, height: 300);
        var icon = stage.AddIcon("info");
        icon.Rect.Around(410, 150, 280, 280);
        var text = frame.Panel.AddText("Text", "", Theme.Row(50));
        text.Wraps = true;
        var plate = frame.Panel.AddImage("Diamond price", new BoxSprite(Theme.RowPlate, radius: 36)).Rect;
        plate.AddIcon("diamond").Rect.Hang(new Vector2(0, 0.5f), 76, 0, 110, 110);
        var price = plate.AddText("Text", "", Theme.Row(40));
        (price.Wraps, price.Alignment) = (true, new Vector2(0, 0.5f));
        // The diamond is 110 wide around 76, so it ends at 131; starting at 150 keeps the words
        // clear of it.
        price.Rect.Fill(left: 150, right: 30);
        price.Says("Info/Diamonds");
        root.Add(new InfoScreen
        {
            Panel = frame.Panel,
            Title = frame.Title,
            Stage = stage,
            Icon = icon,
            Text = text,
            Words = text.Object.Add<LocalizedLabel>(),
            DiamondPrice = price,
        });
    }
}
