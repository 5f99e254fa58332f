/*
 * Puts the chest screen together on its root: the HUD first, then the coin counter and the
 * controller that work on it.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.Economy;
using UI.Animation.Currency;
using UI.Screens;

namespace SpinnerChest.Idle;

[UIAsset("UIAssets-UI-Assets", "ChestScreen")]
public sealed class ChestScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var hud = new ChestHud(root.Add<Canvas>().Rect.Fill());
        root.Add<CanvasGroup>();
        hud.Coins.Object.Add(new CurrencyCounter { Pill = hud.Coins, Currency = RewardType.Money, ScreenType = ScreenType.Chest });
        // Hud and Fly are required, so both are there before the controller is added.
        root.Add(new SpinnerIdleChestScreenController
        {
            Hud = hud,
            Fly = root.Add(new CurrencyFlyActionHandler { CurrencyType = RewardType.Money, ScreenType = ScreenType.Chest }),
        });
        root.Add<UIScreen>();
    }
}
