using Engine.Motion;
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using UI.Animation.Currency;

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
        root.Add(new UIScreen { ShowSeconds = 0.32f, SmallScale = 0.94f, ShowEase = Ease.OutCubic, HideSeconds = 0.35f });
    }
}
