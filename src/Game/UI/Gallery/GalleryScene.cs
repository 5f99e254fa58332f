/*
 * Fills the idle HUD with fixed sample values on a canvas of its own below the scene's root.
 * Everything is built before Build returns, so its task is already complete and it neither reports
 * progress nor looks at the cancellation.
 */
using Engine.UI;
using Game.Templates;

namespace Game.UI.Gallery;

/// <summary>Every widget in every state, to look at and to press: <c>./play --scene gallery</c>.</summary>
public static class GalleryScene
{
    public const string Name = "gallery";

    public static Task Build(Scene scene, SceneObject root, IProgress<float> progress, CancellationToken cancellation)
    {
        var canvas = new SceneObject("Gallery", root.Transform).Add<Canvas>();
        canvas.Rect.Fill();
        var hud = new IdleHud(canvas.Rect);
        (hud.Coins.Amount.Text, hud.Gems.Amount.Text, hud.Energy.Amount.Text) = ("12.4K", "85", "24/30");
        (hud.Level.Text, hud.Best.Text, hud.Hint.Text) = ("LEVEL 3", "BEST 312 m", "PULL BACK & RELEASE!");
        (hud.Quests.Badge, hud.Chest.Badge) = ("2", "!");
        Set(hud.Launcher, 7, "350", 2, true);
        Set(hud.Whirlix, 9, "480", 4, true);
        Set(hud.Income, 6, "15.2K", 1, false);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The price is finished text, so canPay can't be worked out from it and each caller states
    /// both.
    /// </summary>
    private static void Set(UpgradeCard card, int level, string price, int steps, bool canPay)
    {
        (card.Level.Text, card.Price.Text) = ($"LV {level}", price);
        (card.Steps, card.CanPay) = (steps, canPay);
    }
}
