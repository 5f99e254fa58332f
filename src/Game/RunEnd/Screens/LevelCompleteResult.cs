using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;

namespace UI.Screens.Rewards;

/// <summary>The result of a win: its diamonds, and how whirlix and launcher look on the next level where that brings new parts.</summary>
public sealed class LevelCompleteResult
{
    private const float DiamondsY = 690;

    /// <summary>They move into the free place when there is no news.</summary>
    private const float DiamondsAloneY = 900;

    /// <summary>Of the only picture among the news: its middle and size.</summary>
    private static readonly (float X, float Y, float Size) Alone = (486, 168, 560);

    private readonly Image rays;
    private readonly IconNumber distance;
    private readonly UiRect diamonds;
    private readonly IconNumber amount;
    private readonly UiRect news;
    private readonly Image whirlix;
    private readonly Image launcher;
    private readonly LocalizedLabel word;

    public LevelCompleteResult(UiRect screen)
    {
        rays = ResultBackdrop.Add(screen, DiamondsY, raysSize: 1700);
        rays.Color = ResultBackdrop.GoldenLight with { A = 0.5f };
        Balances = new Balances(screen);
        var title = Ribbon.Add(screen, "");
        title.Title.Says("LevelComplete/Title", isUpperCase: true);
        title.Rect.Around(540, 250, 800, Ribbon.Height);
        distance = IconNumber.Add(screen.NewChild("Distance").Around(540, 398, 900, 130), "finish", 116, Theme.Display(124));

        diamonds = screen.NewChild("Diamonds");
        diamonds.AddImage("Glow", new GlowSprite(Color.FromHex("FF6FE3") with { A = 0.5f })).Rect.Hang(new Vector2(0.5f), 0, 0, 700, 700);
        amount = IconNumber.Add(diamonds, "diamonds", 400, Theme.Display(250, Color.FromHex("FFB5F0")));
        Diamonds = new CountedAmount(amount.Number, place: amount);

        news = screen.AddPanel("News").Rect.At(90, 1000, 900, 480);
        var ground = news.AddImage("Ground", new BoxSprite(Tone.Blue.Top, Color.FromHex("BDEBFF"), radius: 36)).Rect.At(28, 28, 844, 424);
        ground.AddImage("Rays", new RaysSprite(Color.White with { A = 0.5f })).Rect.Fill();
        launcher = news.AddIcon("launcher-1");
        whirlix = news.AddIcon("whirlix-1");
        var plate = Block.Add(news, "Plate", Tone.Red, radius: 30);
        plate.Rect.Around(450, 452, 560, 100);
        var name = plate.Face.AddText("Text", "", Theme.Text(58));
        name.SmallestSize = 30;
        word = name.Says("LevelComplete/NewWhirlix", isUpperCase: true);
        screen.Object.Add(new ScreenRectIntroAnimator
        {
            Duration = 0.35f,
            Entries = [Falls(whirlix.Rect, 0), Falls(launcher.Rect, 0.03f), Falls(plate.Rect, 0.06f)],
        });

        Continue = RewardRevealContinueActionView.Add(screen, Tone.Green, "LevelComplete/NextLevel", textSize: 96, radius: 64, lip: 22);
        Continue.Rect.At(170, 1576, 740, 190);
    }

    public Balances Balances { get; }

    public CountedAmount Diamonds { get; }

    /// <summary>The diamonds fly from here.</summary>
    public UiRect DiamondIcon => amount.Icon.Rect;

    public RewardRevealContinueActionView Continue { get; }

    /// <param name="newWhirlix">The number of its parts profile; null when the next level brings it nothing.</param>
    /// <param name="newLauncher">The same for the launcher.</param>
    /// <param name="beginsAgain">It was the last level, and the first one comes next.</param>
    public void Show(RunResult run, int? newWhirlix, int? newLauncher, bool beginsAgain = false)
    {
        distance.Show(StoppedResult.Metres(run.Distance, unitSize: 55));
        var hasNews = newWhirlix is not null || newLauncher is not null;
        var y = hasNews ? DiamondsY : DiamondsAloneY;
        rays.Rect.Around(540, y, rays.Rect.Size.X, rays.Rect.Size.Y);
        diamonds.Around(540, y, 1000, 380);
        news.Object.IsActiveSelf = hasNews;
        var isAlone = newWhirlix is null || newLauncher is null;
        Show(whirlix, "whirlix", newWhirlix, isAlone ? Alone : (260, 180, 460));
        Show(launcher, "launcher", newLauncher, isAlone ? Alone : (650, 196, 420));
        word.Term = newLauncher is null ? "LevelComplete/NewWhirlix" : "LevelComplete/NewParts";
        Continue.Text.Term = beginsAgain ? "LevelComplete/NextWhirlix" : "LevelComplete/NextLevel";
    }

    private static void Show(Image picture, string device, int? profile, (float X, float Y, float Size) place)
    {
        picture.Object.IsActiveSelf = profile is not null;
        picture.Sprite = Parts.Picture($"{device}-{profile ?? 1}");
        picture.Rect.Around(place.X, place.Y, place.Size, place.Size);
    }

    private static IntroEntry Falls(UiRect part, float delay) => new(part) { FromOffset = new Vector2(0, 50), Delay = delay };
}
