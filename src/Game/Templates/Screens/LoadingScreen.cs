/*
 * Builds the loading screen on a canvas of its own and passes the bar and the empty label to
 * LoadingScreenController, which is added last because it needs both.
 */
using Engine.UI;
using Game.AssetLoading;
using Game.UI;
using global::UI.Screens;

namespace Game.Templates;

/// <summary>What the player sees first: the game's name over a sky, and the loading bar.</summary>
[UIAsset("UIAssets-UI-Assets", "LoadingScreen")]
public sealed class LoadingScreen : Template
{
    public override void Build(SceneObject root)
    {
        var screen = root.Add(new Canvas { SortingOrder = 100 }).Rect.Fill();
        // Reaches 2000 units past the canvas on the left and right for wide windows, and is a hit
        // target, so presses land on it.
        screen.AddImage("Sky", new BoxSprite(Color.FromHex("1E7BEA"), Color.FromHex("BDEBFF"), radius: 0), isHitTarget: true).Rect.Fill(-2000, 0, -2000);
        screen.AddText("Title", "WHIRLIX", Theme.Display(200)).Rect.Around(540, 620, 1000, 260);
        var bar = ProgressBar.Add(screen, "Progress", height: 56);
        bar.Rect.Around(540, 1500, 800, 56);
        var label = screen.AddText("Loading", "", Theme.Text(54));
        label.Rect.Around(540, 1590, 800, 70);
        root.Add<UIScreen>();
        root.Add(new LoadingScreenController { Bar = bar, Label = label });
    }
}
