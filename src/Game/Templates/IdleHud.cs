/*
 * Lays out the interface of the idle screen in fixed canvas positions and hands its pieces out
 * through read-only properties. The constructor does all the work from top to bottom: currencies
 * and settings, level and best distance, side buttons, part name and hint, then the upgrade cards.
 * It binds no behaviour; IdleScreen adds the texts, sellers and visibility rules afterwards.
 * IdleScreen also reaches some groups through a piece's parent, so the nesting made here matters
 * as much as the positions.
 */
using Engine.UI;
using Game.UI;

namespace Game.Templates;

/// <summary>The interface over the waiting launcher: currencies, level, side buttons, a hint and the three upgrade cards.</summary>
public sealed class IdleHud
{
    public IdleHud(UiRect screen)
    {
        var top = screen.NewChild("Top").Fill();
        Coins = CurrencyPill.Add(top, "coin", "0");
        Coins.Rect.At(Theme.Margin, 52, 270, CurrencyPill.Height);
        Gems = CurrencyPill.Add(top, "diamond", "0", hasMore: true);
        Gems.Rect.At(348, 52, 252, CurrencyPill.Height);
        Energy = CurrencyPill.Add(top, "energy", "0/30", hasMore: true);
        Energy.Rect.At(634, 52, 286, CurrencyPill.Height);
        Settings = IconButton.Add(top, "Settings", Tone.Blue, "gear", size: 100);
        Settings.Rect.Around(988, 92, 100, 100);

        Level = screen.AddText("Level", "", Theme.Display(86));
        Level.Rect.Around(540, 206, 600, 100);
        // The pill is the parent of the label that Best exposes. IdleScreen lists that parent
        // among what shows between runs, so plate, icon and text come and go together.
        var best = screen.AddImage("Best", new PillSprite());
        best.Rect.Around(540, 291, 308, 58);
        best.Rect.AddIcon("finish").Rect.Hang(new Vector2(0, 0.5f), 38, 3, 70, 70);
        Best = best.Rect.AddText("Distance", "", Theme.Text(38));
        Best.SmallestSize = 30;
        // The left inset of 72 keeps the distance clear of the finish icon; of the pill's 308
        // units, 220 are left for the text.
        Best.Rect.Fill(left: 72, right: 16);

        Quests = AddSideButton(screen, "Quests", Tone.Purple, "quest", 112, 470, "QUESTS");
        Chest = AddSideButton(screen, "Chest", Tone.Yellow, "chest", 112, 672, "OPEN");
        Boost = AddSideButton(screen, "Boost", Tone.Red, "rocket", 968, 470, "BOOST");

        PartName = screen.AddText("PartName", "", Theme.Display(78));
        PartName.SmallestSize = 40;
        PartName.Rect.Around(540, 420, 700, 110);

        Hint = screen.AddText("Hint", "", Theme.Display(62));
        Hint.SmallestSize = 36;
        Hint.Rect.Around(540, 1400, 980, 80);

        // The cards share this parent so that they can be switched as one: IdleScreen takes the
        // parent of the Launcher card. A card added elsewhere would not follow.
        var bottom = screen.NewChild("BottomPanel").Fill();
        Launcher = AddCard(bottom, "Launcher", Tone.Blue, "launcher", 36);
        Whirlix = AddCard(bottom, "Whirlix", Tone.Red, "spinner", 382);
        Income = AddCard(bottom, "Income", Tone.Purple, "income", 728);
    }

    public CurrencyPill Coins { get; }

    public CurrencyPill Gems { get; }

    public CurrencyPill Energy { get; }

    public IconButton Settings { get; }

    public Label Level { get; }

    public Label Best { get; }

    public IconButton Quests { get; }

    public IconButton Chest { get; }

    public IconButton Boost { get; }

    /// <summary>Of a part that an upgrade has just brought.</summary>
    public Label PartName { get; }

    public Label Hint { get; }

    public UpgradeCard Launcher { get; }

    public UpgradeCard Whirlix { get; }

    public UpgradeCard Income { get; }

    /// <summary>
    /// Places by the centre: x 112 and x 968 both lie 112 from their edge of the 1080 wide canvas.
    /// </summary>
    private static IconButton AddSideButton(UiRect screen, string name, Tone tone, string icon, float x, float y, string caption)
    {
        var button = IconButton.Add(screen, name, tone, icon, caption: caption);
        button.Rect.Around(x, y, 136, 136);
        return button;
    }

    /// <summary>
    /// Places by the corner: cards 316 wide at 36, 382 and 728 leave gaps of 30 and end at 1044, 36
    /// before the right edge.
    /// </summary>
    private static UpgradeCard AddCard(UiRect bottom, string name, Tone tone, string icon, float x)
    {
        var card = UpgradeCard.Add(bottom, name, tone, icon, name.ToUpperInvariant());
        card.Rect.At(x, 1462, 316, 392);
        return card;
    }
}
