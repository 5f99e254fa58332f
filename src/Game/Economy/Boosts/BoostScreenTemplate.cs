using Boosters;
using Engine.Content;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Boost;
using UI.Screens;

namespace Game.Economy;

/// <summary>Which boosts last, how long, and what they come to together.</summary>
[UIAsset("UIAssets-UI-Assets", "BoostScreen")]
public sealed class BoostScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.Booster;

    protected override string Title => "Boost/Title";

    protected override float Height => BoostScreenController.HeightFor(rows: 0);

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        frame.Banner.Tone = Tone.Yellow;
        var sum = Block.Add(frame.Panel, "Total", Tone.Purple, radius: 48, lip: 0, rim: 6);
        sum.Rect.Hang(new Vector2(0.5f, 0), 0, 168, 812, 240);
        var word = sum.Face.AddText("Word", "", Theme.Text(72));
        word.SmallestSize = 36;
        word.Rect.Around(236, 120, 380, 110);
        word.Says("Boost/Total", isUpperCase: true);
        var total = sum.Face.AddText("Multiplier", "", Theme.Display(170, Theme.Gold));
        total.SmallestSize = 80;
        total.Rect.Around(600, 120, 390, 200);
        var boosts = root.World.Get<SettingsStore>().Get<TimedBoostsSO>().ActiveBoosts;
        root.Add(new BoostScreenController
        {
            Panel = frame.Panel,
            Rows = [.. boosts.Select(boost => (boost.Type, BoostElementUI.Add(frame.Panel, boost.Type)))],
            Total = total,
        });
    }
}
