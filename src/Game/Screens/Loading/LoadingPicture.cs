using Engine.UI;
using Game.UI;

namespace UI.Screens;

/// <summary>What the player sees while something loads: the whirlix in the sky, the name of the game, and a bar.</summary>
/// <param name="News">Hidden unless another level comes.</param>
public sealed record LoadingPicture(ProgressBar Bar, Image Whirlix, Label News)
{
    private const float Beyond = 4000;

    /// <summary>Enough for a wide window.</summary>
    private const float HillWidth = 3600;
    private const float HillHeight = 620;

    private const float Shadow = 14;

    private static readonly Color SkyTop = Color.FromHex("1E7BEA");
    private static readonly Color SkyBottom = Color.FromHex("BDEBFF");

    public static LoadingPicture AddTo(UiRect screen, LoadingLabel word)
    {
        AddSky(screen);
        screen.AddImage("Hills", new HillsSprite()).Rect.Hang(new Vector2(0.5f, 0), 0, HillHeight / 2, HillWidth, HillHeight);
        AddRing(screen);
        var whirlix = screen.AddIcon("spinner", Shadow);
        whirlix.Rect.Around(540, 800, 620, 620);
        whirlix.Object.Add<Swaying>();
        screen.AddText("Name", "WHIRLIX", Theme.Display(220)).Rect.Around(540, 330, 1040, 280);

        var label = screen.AddText("Loading", "", Theme.Text(58));
        label.Rect.Around(540, 1470, 900, 80);
        label.Object.Add(word);
        var bar = ProgressBar.Add(screen, "Progress", height: 56);
        bar.Rect.Around(540, 1560, 800, 56);
        var news = AddNews(screen, y: 1290);
        news.Object.IsActiveSelf = false;
        return new LoadingPicture(bar, whirlix, news);
    }

    /// <summary>Tells what begins anew with each level, and what stays. The result of a win does too, but players may leave that in haste.</summary>
    public static Label AddNews(UiRect screen, float y)
    {
        var news = screen.AddText("News", "", Theme.Text(46));
        news.SmallestSize = 32;
        news.Rect.Around(540, y, 1040, 120);
        news.Says("LevelComplete/FreshStart");
        return news;
    }

    /// <summary>The player's own whirlix in place of the one that stands for the game.</summary>
    public void ShowWhirlix(string icon) => Whirlix.Sprite = Parts.Picture(icon, Shadow);

    /// <summary>It turns on where the bar can only wait.</summary>
    private static void AddRing(UiRect screen)
    {
        var ring = screen.AddImage("Ring", new RingSprite(Color.White with { A = 0.4f }, Width: 22));
        ring.Rect.Around(540, 800, 700, 700);
        ring.Fill = FillKind.Radial;
        ring.Object.Add(new LoadingAnimation { RunsEmpty = true });
    }

    /// <summary>The gradient ends with the canvas; its colours go on to the edges of any window.</summary>
    private static void AddSky(UiRect screen)
    {
        var above = screen.NewChild<Image>("Above");
        above.Color = SkyTop;
        above.Rect.Fill(-Beyond, -Beyond, -Beyond, CanvasSpace.Height / 2);
        var below = screen.NewChild<Image>("Below");
        below.Color = HillsSprite.Meadow;
        below.Rect.Fill(-Beyond, CanvasSpace.Height / 2, -Beyond, -Beyond);
        var sky = screen.NewChild<Image>("Sky");
        (sky.Color, sky.BottomColor) = (SkyTop, SkyBottom);
        sky.Rect.Fill(-Beyond, 0, -Beyond);
    }
}
