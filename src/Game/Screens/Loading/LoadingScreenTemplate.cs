/*
 * Builds two screens from one LoadingPicture: the boot screen hands only the bar to its
 * controller, the transition screen the whole picture.
 */
using Engine.UI;
using Game.AssetLoading;

namespace UI.Screens;

/// <summary>Stands from the first picture until the idle screen opens.</summary>
[UIAsset("UIAssets-UI-Assets", "LoadingScreen")]
public sealed class LoadingScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var picture = LoadingPicture.AddTo(root.Add(new Canvas { SortingOrder = 100 }).Rect.Fill(), new LoadingLabel());
        // ScreenLoader requires a UIScreen beside the controller when it takes over this screen.
        root.Add<UIScreen>();
        root.Add(new LoadingScreenController { Bar = picture.Bar });
    }
}

/// <summary>The same picture, over everything, while the world changes.</summary>
[UIAsset("UIAssets-UI-Assets", "TransitionScreen")]
public sealed class TransitionScreenTemplate : Template
{
    public override void Build(SceneObject root)
    {
        var word = new LoadingLabel { SecondsBetweenDots = 0.15f, FollowsGameTime = true };
        var picture = LoadingPicture.AddTo(root.Add(new Canvas { SortingOrder = 100 }).Rect.Fill(), word);
        root.Add<CanvasGroup>();
        // This controller is itself a UIScreen, so no separate one is added.
        root.Add(new TransitionScreenController { HideSeconds = 0.35f, Picture = picture });
    }
}
