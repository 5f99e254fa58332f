using Engine.Input;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Game.Upgrades;
using SpinnerEnergySystem;
using UI.Boost;

namespace Game.Idle;

/// <summary>What the idle screen always shows at its top, and over the waiting launcher: level, side buttons, a hint and the upgrade cards.</summary>
public sealed class IdleHud
{
    private const float FiguresY = 274;
    private const float FigureHeight = 58;

    private readonly KeyCap launchKey;
    private readonly UiRect belowRound;

    public IdleHud(UiRect screen)
    {
        Offers = screen.NewChild("Offers").Fill();
        LeftButtons = WindowSide.Left(Offers).NewChild("Buttons").Fill();
        RightButtons = WindowSide.Right(Offers).NewChild("Buttons").Fill();
        belowRound = Offers.NewChild("BelowRound").Fill();
        Level = belowRound.AddText("Level", "", Theme.Display(86));
        Level.SmallestSize = 48;
        // Between the sum of boosts and the time to the next energy.
        Level.Rect.At(350, 170, 380, 100);
        Round = Offers.AddText("Round", "", Theme.Text(38));
        Round.SmallestSize = 30;
        Round.Rect.At(330, 137, 420, 46);
        Best = AddFigure(belowRound, "finish", 303, 308);
        Power = AddFigure(belowRound, "upgrade", 631, 166);
        PowerButton = Power.Rect.ParentRect!.AddButton(top: 20, bottom: 22);
        // On snow in the sun white words need a plate.
        NewsPlate = belowRound.AddImage("News", new BoxSprite(Theme.Ink with { A = 0.55f }, radius: 40));
        NewsPlate.Rect.At(250, 350, 580, 104);
        News = NewsPlate.Rect.AddText("Text", "", Theme.Text(40));
        (News.Wraps, News.SmallestSize) = (true, 28);
        News.Rect.Fill(12, 0, 12, 0);
        SmallBalances = new SmallBalances(WindowSide.Left(Offers));
        Quests = AddButton("Quests", Tone.Purple, "quest", 44, 400);
        Chest = AddButton("Chest", Tone.Yellow, "chest", 44, 602);
        Booster = BoosterCard.Add(RightButtons, "Booster");
        Booster.Rect.At(878, 400, 160, 204);
        IncomeBoost = IncomeBoostBlock.Add(RightButtons);
        IncomeBoost.Rect.At(878, 710, 160, 160);
        BoostTotal = BoostIndicator.Add(WindowSide.Left(Offers));
        BoostTotal.Rect.At(212, 142, 116, 64);
        Hint = Offers.AddText("Hint", "", Theme.Display(62));
        Hint.SmallestSize = 36;
        Hint.Rect.At(50, 1334, 980, 80);
        launchKey = KeyCap.AddSpace(Hint.Rect, 240, Key.None);
        launchKey.Rect.Hang(new Vector2(0.5f, 1), 0, 34, 240, 60);
        PullingStick.Add(Hint.Rect, 130).Rect.Hang(new Vector2(0.5f, 1), 0, 70, 130, 130);
        Bottom = Offers.NewChild("BottomPanel").Fill();
        Upgrades = new UpgradePanel(Bottom);

        var top = screen.NewChild("Top").Fill();
        var right = WindowSide.Right(top);
        Balances = new Balances(top);
        EnergyPlace = right.NewChild("EnergyPlace").Fill();
        Energy = EnergyPill.Add(EnergyPlace);
        Settings = IconButton.Add(right, "Settings", Tone.Blue, "gear", size: 100);
        Settings.Rect.At(938, 42, 100, 100);
        PartName = screen.AddText("PartName", "", Theme.Display(96));
        PartName.SmallestSize = 60;
        PartName.Rect.Around(540, 410, 980, 130);
    }

    public Balances Balances { get; }

    public SmallBalances SmallBalances { get; }

    /// <summary>Holds the energy; a run has no use for it.</summary>
    public UiRect EnergyPlace { get; }

    public EnergyPill Energy { get; }

    public IconButton Settings { get; }

    /// <summary>Holds what is there while the launcher is on show, and only then.</summary>
    public UiRect Offers { get; }

    /// <summary>Each side's buttons come in together.</summary>
    public UiRect LeftButtons { get; }

    public UiRect RightButtons { get; }

    public Label Level { get; }

    /// <summary>Its name stands above the level.</summary>
    public Label Round { get; }

    /// <summary>The level and what is below it make room for the name, or that would lie on letters such as Ö.</summary>
    public bool HasRound
    {
        set => belowRound.Fill(top: value ? 14 : 0, bottom: value ? -14 : 0);
    }

    public Label Best { get; }

    public Label Power { get; }

    /// <summary>What one should know about this level now.</summary>
    public Label News { get; }

    public Image NewsPlate { get; }

    /// <summary>The plate around it.</summary>
    public QLButton PowerButton { get; }

    /// <summary>Before there is a best distance, the power stands in the middle alone.</summary>
    public bool HasBest
    {
        set
        {
            // Who has never launched may have a mouse or not, and sees both ways.
            launchKey.IsForAll = !value;
            Best.Rect.ParentRect!.Object.IsActiveSelf = value;
            Power.Rect.ParentRect!.At(value ? 631 : 457, FiguresY, 166, FigureHeight);
        }
    }

    public IconButton Quests { get; }

    public IconButton Chest { get; }

    public BoosterCard Booster { get; }

    public IncomeBoostBlock IncomeBoost { get; }

    public BoostIndicator BoostTotal { get; }

    /// <summary>Of a part that an upgrade has just brought. It shows while the <see cref="Offers"/> make room for that.</summary>
    public Label PartName { get; }

    public Label Hint { get; }

    /// <summary>Holds the upgrade cards.</summary>
    public UiRect Bottom { get; }

    public UpgradePanel Upgrades { get; }

    /// <summary>A large button among the <see cref="Offers"/>, with room for a caption below. It comes in with the others of its side.</summary>
    public IconButton AddButton(string name, Tone tone, string icon, float x, float y)
    {
        var button = IconButton.Add(x < CanvasSpace.Width / 2 ? LeftButtons : RightButtons, name, tone, icon, size: 144, hasCaption: true);
        button.Rect.At(x, y, 144, 144);
        return button;
    }

    private static Label AddFigure(UiRect parent, string icon, float x, float width)
    {
        var plate = parent.AddImage(icon, new PillSprite());
        plate.Rect.At(x, FiguresY, width, FigureHeight);
        plate.Rect.AddIcon(icon).Rect.Hang(new Vector2(0, 0.5f), 38, 3, 70, 70);
        var figure = plate.Rect.AddText("Figure", "", Theme.Text(38));
        figure.SmallestSize = 30;
        figure.Rect.Fill(left: 72, right: 16);
        return figure;
    }
}
