/*
 * Builds the screen of a win: the canvas, the result on it, and the controller that drives result,
 * confetti and flying diamonds. The result comes first, because the controller is handed it.
 */
using Engine.Content;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Animation.Currency;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

[UIAsset("UIAssets-UI-Assets", "LevelCompleteScreen")]
public sealed class LevelCompleteScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var result = new LevelCompleteResult(screen);
        result.Balances.Follow(ScreenType.LevelCompleteScreen);
        root.Add(new LevelCompleteScreenController
        {
            Result = result,
            Confetti = Confetti.Add(screen),
            Fly = root.Add(new CurrencyFlyActionHandler { CurrencyType = RewardType.Gold, ScreenType = ScreenType.LevelCompleteScreen }),
        });
        // Takes the same settings for a win that the result reads, and animates a CanvasGroup as
        // it appears.
        root.Add(new ResultScreen(root.World.Settings<RewardX3PresentationSettingsSO>().Won));
    }
}
