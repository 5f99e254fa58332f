using Engine.Content;
using Engine.UI;
using Game.Economy;
using Game.Levels;
using Game.UI;
using Kestrun.Whirlix;
using Scriptables;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards;

/// <summary>
/// The result of a win: its diamonds, how whirlix and launcher look on the next level, and what the player takes along. After the last level
/// a <see cref="GameWonPicture"/> takes the place of all but the diamonds, and the button shows the whirlix that comes next.
/// </summary>
public sealed class LevelCompleteResult
{
    private const float DiamondsY = 672;

    /// <summary>Beside the whole game, three of them are a small thing.</summary>
    private const float EndDiamondsScale = 0.42f;
    private const float EndDiamondsY = 1282;

    /// <summary>Of the only picture: its middle and size.</summary>
    private static readonly (float X, float Y, float Size) Alone = (450, 168, 560);

    /// <summary>How much lower the pictures stand when no plate covers the ground below them.</summary>
    private const float WithoutPlate = 44;

    private static readonly BoxSprite Sky = new(Tone.Blue.Top, Color.FromHex("BDEBFF"), radius: 36);

    private readonly GameSetttingsSO game;
    private readonly IconNumber distance;
    private readonly IconNumber amount;
    private readonly Image whirlixPicture;
    private readonly Image launcherPicture;
    private readonly Block plate;
    private readonly LocalizedLabel word;
    private readonly Image next;
    private readonly ScreenRectIntroAnimator intro;
    private readonly WonResultSettings settings;
    private readonly UiRect usual;
    private readonly UiRect end;
    private readonly UiRect diamonds;
    private GameWonPicture? gameWon;

    public LevelCompleteResult(UiRect screen)
    {
        game = screen.World.Settings<GameSetttingsSO>();
        settings = screen.World.Settings<RewardX3PresentationSettingsSO>().Won;
        ResultBackdrop.Add(screen, DiamondsY, raysSize: 1700).Color = ResultBackdrop.GoldenLight with { A = 0.5f };
        end = screen.NewChild("End").Fill();
        Balances = new Balances(screen);
        usual = screen.NewChild("Usual").Fill();
        var title = Ribbon.Add(usual, "");
        title.Title.Says("LevelComplete/Title", isUpperCase: true);
        title.Rect.Around(540, 250, 800, Ribbon.Height);
        distance = IconNumber.Add(usual.NewChild("Distance").Around(540, 392, 900, 130), "finish", 116, Theme.Display(124));

        diamonds = screen.NewChild("Diamonds").Around(540, DiamondsY, 1000, 380);
        diamonds.AddImage("Glow", new GlowSprite(Color.FromHex("FF6FE3") with { A = 0.5f })).Rect.Hang(new Vector2(0.5f), 0, 0, 700, 700);
        amount = IconNumber.Add(diamonds, "diamonds", 400, Theme.Display(250, Color.FromHex("FFB5F0")));
        Diamonds = new CountedAmount(amount.Number, () => settings.GemRewardFormat, amount);

        var devices = usual.AddPanel("Devices").Rect.At(90, 970, 900, 480);
        var ground = devices.AddImage("Ground", Sky);
        ground.Rect.At(28, 28, 844, 424);
        ground.Rect.AddImage("Rays", new RaysSprite(Color.White with { A = 0.5f })).Rect.Fill();
        launcherPicture = devices.AddIcon("launcher-1");
        whirlixPicture = devices.AddIcon("whirlix-1");
        plate = Block.Add(devices, "Plate", Tone.Red, radius: 30);
        plate.Rect.Around(450, 452, 700, 100);
        var name = plate.Face.AddText("Text", "", Theme.Text(58));
        name.SmallestSize = 30;
        name.Rect.Fill(left: 24, right: 24);
        word = name.Says("LevelComplete/NewWhirlix", isUpperCase: true);
        intro = screen.Object.Add(new ScreenRectIntroAnimator());

        Continue = RewardRevealContinueActionView.Add(screen, Tone.Green, "LevelComplete/NextLevel", textSize: 96, radius: 64, lip: 22);
        Continue.Rect.At(170, 1668, 740, 190);
        next = Continue.Look.Face.AddIcon("whirlix-1");
        next.Rect.Around(100, 78, 230, 230);
        LoadingPicture.AddNews(usual, y: 1530);
    }

    public Balances Balances { get; }

    public CountedAmount Diamonds { get; }

    /// <summary>The diamonds fly from here.</summary>
    public UiRect DiamondIcon => amount.Icon.Rect;

    public RewardRevealContinueActionView Continue { get; }

    /// <param name="whirlix">Its picture; null leaves it out.</param>
    /// <param name="launcher">The same for the launcher.</param>
    /// <param name="areNew">They wear parts that the player has not seen on them yet.</param>
    /// <param name="newPart">The name of one of them. Nobody finds it by himself: all else looks as before.</param>
    public void Show(RunResult run, string? whirlix, string? launcher, bool areNew = true, string? newPart = null)
    {
        ShowDevices(run, whirlix, launcher, hasPlate: areNew);
        if (newPart is not null)
            word.Show("LevelComplete/NewPart", ("Part", newPart));
        else
            word.Show(launcher is null ? "LevelComplete/NewWhirlix" : "LevelComplete/NewParts");

        ShowOccasion(isEnd: false);
    }

    /// <summary>After the last level.</summary>
    /// <param name="round">What comes now; null when the levels only begin again.</param>
    /// <param name="nextWhirlix">The picture of the whirlix that it begins with.</param>
    public void ShowEnd(GameWonStory story, LevelRound? round, string nextWhirlix)
    {
        gameWon ??= GameWonPicture.Add(end);
        gameWon.Show(story, round);
        next.Sprite = Parts.Picture(nextWhirlix);
        ShowOccasion(isEnd: true);
        Continue.Text.Term = round?.Name ?? "LevelComplete/NextWhirlix";
    }

    private static void Show(Image picture, string? icon, (float X, float Y, float Size) place, bool isAbovePlate)
    {
        picture.Object.IsActiveSelf = icon is not null;
        if (icon is not null)
            picture.Sprite = Parts.Picture(icon);

        picture.Rect.Around(place.X, place.Y + (isAbovePlate ? 0 : WithoutPlate), place.Size, place.Size);
    }

    private void ShowDevices(RunResult run, string? whirlix, string? launcher, bool hasPlate)
    {
        distance.Show(StoppedResult.Metres(game.ToMetres(run.Distance), unitSize: 55));
        var isAlone = whirlix is null || launcher is null;
        Show(whirlixPicture, whirlix, isAlone ? Alone : (256, 180, 460), hasPlate);
        Show(launcherPicture, launcher, isAlone ? Alone : (644, 196, 410), hasPlate);
        plate.Object.IsActiveSelf = hasPlate;
        PrepareIntro();
    }

    /// <summary>It plays with the screen.</summary>
    private void PrepareIntro()
    {
        var motion = settings.Rows;
        (intro.Duration, intro.Ease) = (motion.RowIntroDuration, motion.RowIntroEase);
        intro.Entries = [.. new[] { whirlixPicture.Rect, launcherPicture.Rect, plate.Rect }.Select((part, place) =>
            new IntroEntry(part) { FromOffset = motion.RowIntroFromOffset, Delay = place * motion.RowIntroStagger })];
    }

    private void ShowOccasion(bool isEnd)
    {
        usual.Object.IsActiveSelf = !isEnd;
        end.Object.IsActiveSelf = next.Object.IsActiveSelf = isEnd;
        diamonds.Around(540, isEnd ? EndDiamondsY : DiamondsY, 1000, 380);
        diamonds.Transform.LocalScale = new Vector3(isEnd ? EndDiamondsScale : 1);
        Continue.Text.Term = "LevelComplete/NextLevel";
        Continue.Text.Object.Require<UiRect>().Fill(isEnd ? 196 : 30, 0, 30);
    }
}
