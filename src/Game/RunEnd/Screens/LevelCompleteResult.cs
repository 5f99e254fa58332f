using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;

namespace UI.Screens.Rewards;

/// <summary>The result of a win: its diamonds, and how whirlix and launcher look on the next level.</summary>
public sealed class LevelCompleteResult
{
    private const float DiamondsY = 690;

    /// <summary>Of the only picture: its middle and size.</summary>
    private static readonly (float X, float Y, float Size) Alone = (450, 168, 560);

    /// <summary>How much lower the pictures stand when no plate covers the ground below them.</summary>
    private const float WithoutPlate = 44;

    private readonly IconNumber distance;
    private readonly IconNumber amount;
    private readonly Image whirlixPicture;
    private readonly Image launcherPicture;
    private readonly Block plate;
    private readonly LocalizedLabel word;

    public LevelCompleteResult(UiRect screen)
    {
        ResultBackdrop.Add(screen, DiamondsY, raysSize: 1700).Color = ResultBackdrop.GoldenLight with { A = 0.5f };
        Balances = new Balances(screen);
        var title = Ribbon.Add(screen, "");
        title.Title.Says("LevelComplete/Title", isUpperCase: true);
        title.Rect.Around(540, 250, 800, Ribbon.Height);
        distance = IconNumber.Add(screen.NewChild("Distance").Around(540, 398, 900, 130), "finish", 116, Theme.Display(124));

        var diamonds = screen.NewChild("Diamonds").Around(540, DiamondsY, 1000, 380);
        diamonds.AddImage("Glow", new GlowSprite(Color.FromHex("FF6FE3") with { A = 0.5f })).Rect.Hang(new Vector2(0.5f), 0, 0, 700, 700);
        amount = IconNumber.Add(diamonds, "diamonds", 400, Theme.Display(250, Color.FromHex("FFB5F0")));
        Diamonds = new CountedAmount(amount.Number, place: amount);

        var devices = screen.AddPanel("Devices").Rect.At(90, 1000, 900, 480);
        var ground = devices.AddImage("Ground", new BoxSprite(Tone.Blue.Top, Color.FromHex("BDEBFF"), radius: 36)).Rect.At(28, 28, 844, 424);
        ground.AddImage("Rays", new RaysSprite(Color.White with { A = 0.5f })).Rect.Fill();
        launcherPicture = devices.AddIcon("launcher-1");
        whirlixPicture = devices.AddIcon("whirlix-1");
        plate = Block.Add(devices, "Plate", Tone.Red, radius: 30);
        plate.Rect.Around(450, 452, 560, 100);
        var name = plate.Face.AddText("Text", "", Theme.Text(58));
        name.SmallestSize = 30;
        name.Rect.Fill(left: 24, right: 24);
        word = name.Says("LevelComplete/NewWhirlix", isUpperCase: true);
        screen.Object.Add(new ScreenRectIntroAnimator
        {
            Duration = 0.35f,
            Entries = [Falls(whirlixPicture.Rect, 0), Falls(launcherPicture.Rect, 0.03f), Falls(plate.Rect, 0.06f)],
        });

        Continue = RewardRevealContinueActionView.Add(screen, Tone.Green, "LevelComplete/NextLevel", textSize: 96, radius: 64, lip: 22);
        Continue.Rect.At(170, 1576, 740, 190);
    }

    public Balances Balances { get; }

    public CountedAmount Diamonds { get; }

    /// <summary>The diamonds fly from here.</summary>
    public UiRect DiamondIcon => amount.Icon.Rect;

    public RewardRevealContinueActionView Continue { get; }

    /// <param name="whirlix">The number of its parts profile; null leaves it out.</param>
    /// <param name="launcher">The same for the launcher.</param>
    /// <param name="areNew">They wear parts that the player has not seen on them yet.</param>
    /// <param name="beginsAgain">It was the last level, and the first one comes next.</param>
    public void Show(RunResult run, int? whirlix, int? launcher, bool areNew = true, bool beginsAgain = false)
    {
        distance.Show(StoppedResult.Metres(run.Distance, unitSize: 55));
        var isAlone = whirlix is null || launcher is null;
        Show(whirlixPicture, "whirlix", whirlix, isAlone ? Alone : (256, 180, 460), areNew);
        Show(launcherPicture, "launcher", launcher, isAlone ? Alone : (644, 196, 410), areNew);
        plate.Object.IsActiveSelf = areNew;
        word.Term = launcher is null ? "LevelComplete/NewWhirlix" : "LevelComplete/NewParts";
        Continue.Text.Term = beginsAgain ? "LevelComplete/NextWhirlix" : "LevelComplete/NextLevel";
    }

    private static void Show(Image picture, string device, int? profile, (float X, float Y, float Size) place, bool isAbovePlate)
    {
        picture.Object.IsActiveSelf = profile is not null;
        picture.Sprite = Parts.Picture($"{device}-{profile ?? 1}");
        picture.Rect.Around(place.X, place.Y + (isAbovePlate ? 0 : WithoutPlate), place.Size, place.Size);
    }

    private static IntroEntry Falls(UiRect part, float delay) => new(part) { FromOffset = new Vector2(0, 50), Delay = delay };
}
