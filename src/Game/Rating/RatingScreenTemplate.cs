/*
 * Lays out the rating popup and hands its live parts to RatingScreen. Fill builds from top to
 * bottom: a stage with drifting stars and the whirlix, the row of stars, a hint, and two buttons
 * side by side. Both buttons close the popup; RatingScreen adds the opening of the page to the
 * green one.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Screens;

namespace Game.Rating;

/// <summary>The player's whirlix, five stars, and the way to where they count.</summary>
[UIAsset("UIAssets-UI-Assets", "RatingScreen")]
public sealed class RatingScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.Rating;

    protected override string Title => "Rating/Title";

    protected override float Height => 1060;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var stage = frame.AddStage(Tone.Blue.Bottom, Tone.Blue.Top, height: 400);
        var sky = UITiledBackgroundScroller.Add(stage, Parts.Picture("star-unlit", shadow: 0) with { Size = new Vector2(100) });
        sky.Object.Require<Image>().Alpha = 0.3f;
        // Only a first picture: RatingScreen.Initialize replaces the sprite with that of the
        // player's own spinner.
        var whirlix = stage.AddIcon("whirlix-1");
        whirlix.Rect.Around(410, 204, 440, 440);
        // Five stars of 148 at steps of 156 take 4 × 156 + 148 = 772, which fits the row's width
        // of 800.
        var stars = StarRow.Add(frame.Panel, count: 5, size: 148, step: 156);
        stars.Rect.Around(450, 610, 800, 150);
        var hint = frame.Panel.AddText("Hint", "", Theme.Row(46));
        (hint.Wraps, hint.SmallestSize) = (true, 34);
        hint.Rect.Around(450, 756, 840, 120);
        hint.Says("Rating/Hint");
        AddButton(frame.Panel, "Rating/NoThanks", Tone.Blue, 235, 350).Closes(Type);
        root.Add(new RatingScreen
        {
            Whirlix = whirlix, Stars = stars, Rate = AddButton(frame.Panel, "Rating/Rate", Tone.Green, 640, 400).Closes(Type),
        });
    }

    private static QLButton AddButton(UiRect panel, string term, Tone tone, float x, float width)
    {
        // The x is the button's middle: 235 with width 350 covers 60 to 410, and 640 with width
        // 400 covers 440 to 840, so 30 stays free between them.
        var block = Block.Add(panel, term, tone, radius: 48, lip: 18, rim: 7);
        block.Rect.Around(x, 920, width, 160);
        block.AddWord(term, size: 68, smallestSize: 34);
        return block.AddControl<QLButton>();
    }
}
