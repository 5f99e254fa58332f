using Engine.UI;
using Game.UI;
using global::UI.Screens;

namespace Game.Templates;

/// <summary>What the player sees while something loads: the whirlix in the sky, the name of the game, and a bar.</summary>
internal static class LoadingPicture
{
    private const float Beyond = 4000;

    private static readonly Color SkyTop = Color.FromHex("1E7BEA");
    private static readonly Color SkyBottom = Color.FromHex("BDEBFF");

    public static ProgressBar AddTo(UiRect screen)
    {
        AddSky(screen);
        var whirlix = screen.AddIcon("spinner", shadow: 14);
        whirlix.Rect.Around(540, 800, 620, 620);
        whirlix.Object.Add<Swaying>();
        screen.AddText("Name", "WHIRLIX", Theme.Display(220)).Rect.Around(540, 330, 1040, 280);

        var label = screen.AddText("Loading", "", Theme.Text(58));
        label.Rect.Around(540, 1470, 900, 80);
        label.Object.Add<LoadingLabel>();
        var bar = ProgressBar.Add(screen, "Progress", height: 56);
        bar.Rect.Around(540, 1560, 800, 56);
        return bar;
    }

    /// <summary>The gradient ends with the canvas; its colours go on to the edges of any window.</summary>
    private static void AddSky(UiRect screen)
    {
        var above = screen.NewChild<Image>("Above");
        above.Color = SkyTop;
        above.Rect.Fill(-Beyond, -Beyond, -Beyond, CanvasSpace.Height / 2);
        var below = screen.NewChild<Image>("Below");
        below.Color = SkyBottom;
        below.Rect.Fill(-Beyond, CanvasSpace.Height / 2, -Beyond, -Beyond);
        screen.AddImage("Sky", new BoxSprite(SkyTop, SkyBottom, radius: 0)).Rect.Fill(-Beyond, 0, -Beyond);
    }
}
