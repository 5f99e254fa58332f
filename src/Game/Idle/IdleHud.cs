using Engine.UI;
using Game.Economy;
using Game.UI;
using Game.Upgrades;

namespace Game.Idle;

/// <summary>The interface over the waiting launcher: currencies, level, side buttons, a hint and the three upgrade cards.</summary>
public sealed class IdleHud
{
    public IdleHud(UiRect screen)
    {
        var top = screen.NewChild("Top").Fill();
        Balances = new Balances(top);
        Energy = CurrencyPill.Add(top, "energy", "0/30", hasMore: true);
        Energy.Rect.At(634, 52, 286, CurrencyPill.Height);
        Settings = IconButton.Add(top, "Settings", Tone.Blue, "gear", size: 100);
        Settings.Rect.Around(988, 92, 100, 100);

        Back = IconButton.Add(screen, "Back", Tone.Blue, "arrow-left", size: 100);
        Back.Rect.Around(92, 206, 100, 100);
        Back.Object.IsActiveSelf = false;
        Offers = screen.NewChild("Offers").Fill();
        Level = Offers.AddText("Level", "", Theme.Display(86));
        Level.Rect.Around(540, 206, 600, 100);
        Best = AddFigure(Offers, "finish", 457, 308);
        Power = AddFigure(Offers, "rocket", 714, 166);

        Quests = AddButton("Quests", Tone.Purple, "quest", 112, 470);
        Chest = AddButton("Chest", Tone.Yellow, "chest", 112, 672);
        Boost = AddButton("Boost", Tone.Red, "rocket", 968, 470);

        PartName = Offers.AddText("PartName", "", Theme.Display(78));
        PartName.SmallestSize = 40;
        PartName.Rect.Around(540, 420, 700, 110);

        Hint = screen.AddText("Hint", "", Theme.Display(62));
        Hint.SmallestSize = 36;
        Hint.Rect.Around(540, 1400, 980, 80);

        Bottom = Offers.NewChild("BottomPanel").Fill();
        Upgrades = new UpgradePanel(Bottom);
    }

    public Balances Balances { get; }

    public CurrencyPill Energy { get; }

    public IconButton Settings { get; }

    /// <summary>From the launcher to the upgrades.</summary>
    public IconButton Back { get; }

    /// <summary>Holds what is there while the launcher is on show, and only then.</summary>
    public UiRect Offers { get; }

    public Label Level { get; }

    public Label Best { get; }

    public Label Power { get; }

    public IconButton Quests { get; }

    public IconButton Chest { get; }

    public IconButton Boost { get; }

    /// <summary>Of a part that an upgrade has just brought.</summary>
    public Label PartName { get; }

    public Label Hint { get; }

    /// <summary>Holds the upgrade cards.</summary>
    public UiRect Bottom { get; }

    public UpgradePanel Upgrades { get; }

    /// <summary>A large button among the <see cref="Offers"/>, with room for a caption below.</summary>
    public IconButton AddButton(string name, Tone tone, string icon, float x, float y)
    {
        var button = IconButton.Add(Offers, name, tone, icon, hasCaption: true);
        button.Rect.Around(x, y, 136, 136);
        return button;
    }

    private static Label AddFigure(UiRect screen, string icon, float x, float width)
    {
        var plate = screen.AddImage(icon, new PillSprite());
        plate.Rect.Around(x, 291, width, 58);
        plate.Rect.AddIcon(icon).Rect.Hang(new Vector2(0, 0.5f), 38, 3, 70, 70);
        var figure = plate.Rect.AddText("Figure", "", Theme.Text(38));
        figure.SmallestSize = 30;
        figure.Rect.Fill(left: 72, right: 16);
        return figure;
    }
}
