/*
 * Builds the popup once from top to bottom: a stage with the picture, a line that tells what one
 * gets, and the buy button. The parts go to PurchaseConfirmScreen, which fills them for each
 * reward.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using Game.UI;

namespace UI.Screens;

/// <summary>Shows what the player is about to buy, and its price on a button.</summary>
[UIAsset("UIAssets-UI-Assets", "PurchaseConfirmScreen")]
public sealed class PurchaseConfirmScreenTemplate : PopupTemplate
{
    protected override ScreenType Type => ScreenType.PurchaseConfirm;

    protected override string Title => "Shop/Buy";

    protected override float Height => 980;

    protected override void Fill(SceneObject root, PopupFrame frame)
    {
        var stage = frame.AddStage(Color.FromHex("8E5BFF"), Color.FromHex("D5B8FF"), height: 470);
        var buy = Block.Add(frame.Panel, "Buy", Tone.Green, radius: 64, lip: 20, rim: 7);
        buy.Rect.At(150, 752, 600, 178);
        var effect = frame.Panel.AddText("Effect", "", Theme.Row(54));
        (effect.Wraps, effect.SmallestSize) = (true, 34);
        // The same box as that of Quantity below, since the screen writes in one of the two. Long
        // descriptions wrap and shrink from 54 down to 34.
        effect.Rect.Around(450, 664, 800, 150);
        // Added last, when the parts that it requires exist.
        root.Add(new PurchaseConfirmScreen
        {
            CoinRain = UICoinRainEffect.Add(stage),
            Picture = RewardPicture.Add(stage, 410, 235, 480),
            Quantity = IconNumber.Add(
                frame.Panel.NewChild("Quantity").Around(450, 664, 800, 150),
                "coin", 118, Theme.Plain(124) with { Color = Theme.Ink }, gap: 18, shadow: 0),
            Effect = effect,
            Tag = PriceTag.Add(buy.Face, 108, diamondShare: 1.22f),
            Purchase = buy.AddControl<QLButton>(),
        });
    }
}
