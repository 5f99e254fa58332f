/*
 * Creates the parts of the boost popup once and leaves their upkeep to BoostScreenController. Fill
 * makes the block for the sum, a row for each entry of ActiveBoosts and one for triple coins. Rows
 * and sum get no position here, because the controller places them in Refresh.
 */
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

    /// <summary>
    /// Whatever this gives the panel, the controller sets its height anew: 404 without a boost, 558
    /// with one.
    /// </summary>
    protected override float Height => 700;

    protected override bool IsMadeOfSettings => true;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        frame.Banner.Tone = Tone.Yellow;
        var sum = Block.Add(frame.Panel, "Total", Tone.Purple, radius: 48, lip: 0, rim: 6);
        var word = sum.Face.AddText("Word", "", Theme.Text(60));
        (word.Wraps, word.SmallestSize) = (true, 36);
        word.Rect.At(40, 20, 390, 170);
        word.Says("Boost/RunCoins");
        var total = sum.Face.AddText("Multiplier", "", Theme.Display(150, Theme.Gold));
        total.SmallestSize = 80;
        // Ends at 450 + 332 = 782, inside the 812 that the controller gives the block.
        total.Rect.At(450, 15, 332, 180);
        var boosts = root.World.Settings<TimedBoostsSO>().ActiveBoosts;
        // Boosts that aren't running get a row as well, so one that starts while the popup is open
        // can appear.
        root.Add(new BoostScreenController
        {
            Panel = frame.Panel,
            Rows = [.. boosts.Select(boost => (boost.Type, BoostElementUI.Add(frame.Panel, "income", boost.BoostName)))],
            TripleCoinsRow = BoostElementUI.Add(frame.Panel, "coin", "Shop/Coins"),
            Sum = sum.Rect,
            Total = total,
        });
    }
}
