/*
 * Builds the result screen of a stopped run on a canvas that fills the root. StoppedResult comes
 * first, because the controller needs it at creation to set up the buttons. The controller then
 * fills it for each run, with the confetti and the coin flight made here.
 */
using Engine.Content;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Animation.Currency;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

[UIAsset("UIAssets-UI-Assets", "StopedScreen")]
public sealed class StopedScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add<Canvas>().Rect.Fill();
        root.Add<CanvasGroup>();
        var result = new StoppedResult(screen);
        result.Balances.Follow(ScreenType.StopedScreen);
        root.Add(new StopedScreenController
        {
            Result = result,
            Confetti = Confetti.Add(screen),
            Fly = root.Add(new CurrencyFlyActionHandler { CurrencyType = RewardType.Money, ScreenType = ScreenType.StopedScreen }),
        });
        root.Add(new ResultScreen(root.World.Settings<RewardX3PresentationSettingsSO>().Stopped) { HideSeconds = 0.35f });
    }
}
