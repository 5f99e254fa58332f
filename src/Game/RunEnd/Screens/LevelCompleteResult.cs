using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;

namespace UI.Screens.Rewards;

/// <summary>The result of a win: its diamonds, and the whirlix of the next level where that brings another one.</summary>
public sealed class LevelCompleteResult
{
    private const float DiamondsY = 690;

    /// <summary>They move into the free place when there is no new whirlix.</summary>
    private const float DiamondsAloneY = 900;

    private readonly Image rays;
    private readonly IconNumber distance;
    private readonly UiRect diamonds;
    private readonly IconNumber amount;
    private readonly UiRect news;
    private readonly Image whirlix;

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

        news = screen.AddPanel("New whirlix").Rect.At(90, 1000, 900, 480);
        var ground = news.AddImage("Ground", new BoxSprite(Tone.Blue.Top, Color.FromHex("BDEBFF"), radius: 36)).Rect.At(28, 28, 844, 424);
        ground.AddImage("Rays", new RaysSprite(Color.White with { A = 0.5f })).Rect.Fill();
        whirlix = news.AddIcon("whirlix-1");
        whirlix.Rect.Around(486, 168, 560, 560);
        var plate = Block.Add(news, "Plate", Tone.Red, radius: 30);
        plate.Rect.Around(450, 452, 560, 100);
        var name = plate.Face.AddText("Text", "", Theme.Text(58));
        name.SmallestSize = 30;
        name.Says("LevelComplete/NewWhirlix", isUpperCase: true);
        screen.Object.Add(new ScreenRectIntroAnimator
        {
            Duration = 0.35f,
            Entries = [Falls(whirlix.Rect, 0), Falls(plate.Rect, 0.06f)],
        });

        Continue = RewardRevealContinueActionView.Add(screen, Tone.Green, "LevelComplete/NextLevel", textSize: 96, radius: 64, lip: 22);
        Continue.Rect.At(170, 1576, 740, 190);
    }

    public Balances Balances { get; }

    public CountedAmount Diamonds { get; }

    /// <summary>The diamonds fly from here.</summary>
    public UiRect DiamondIcon => amount.Icon.Rect;

    public RewardRevealContinueActionView Continue { get; }

    /// <param name="newWhirlix">The number of its parts profile; null when the next level has none of its own.</param>
    /// <param name="beginsAgain">It was the last level, and the first one comes next.</param>
    public void Show(RunResult run, int? newWhirlix, bool beginsAgain = false)
    {
        distance.Show(StoppedResult.Metres(run.Distance, unitSize: 55));
        var y = newWhirlix is null ? DiamondsAloneY : DiamondsY;
        rays.Rect.Around(540, y, rays.Rect.Size.X, rays.Rect.Size.Y);
        diamonds.Around(540, y, 1000, 380);
        news.Object.IsActiveSelf = newWhirlix is not null;
        whirlix.Sprite = Parts.Picture($"whirlix-{newWhirlix ?? 1}");
        Continue.Text.Term = beginsAgain ? "LevelComplete/NextWhirlix" : "LevelComplete/NextLevel";
    }

    private static IntroEntry Falls(UiRect part, float delay) => new(part) { FromOffset = new Vector2(0, 50), Delay = delay };
}
