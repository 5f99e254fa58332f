using Engine.UI;
using Game.UI;
using UI.Screens;

namespace Game.Economy;

/// <summary>The player's wrenches and upgrade currency, below the large pills.</summary>
public sealed class SmallBalances
{
    public SmallBalances(UiRect screen)
    {
        Root = screen.NewChild("SmallBalances").Fill();
        Wrenches = CurrencyPill.AddSmall(Root, "wrench", "0");
        Wrenches.Rect.At(52, 146, 148, 56);
        Upgrades = CurrencyPill.AddSmall(Root, "bolt", "0");
        Upgrades.Rect.At(52, 214, 148, 56);
    }

    /// <summary>Switches both off, as during a run.</summary>
    public UiRect Root { get; }

    public CurrencyPill Wrenches { get; }

    public CurrencyPill Upgrades { get; }

    /// <summary>Keeps both at what the player owns. On the idle screen the wrenches can be explained.</summary>
    /// <param name="screen">Where they are, so that icons fly to them.</param>
    public SmallBalances Follow(ScreenType screen = ScreenType.None)
    {
        Follow(Wrenches, RewardType.Wrench, screen);
        Follow(Upgrades, RewardType.UpgradeCurrency, screen);
        Root.Object.Add(new ShownFromLevel { Level = 3, Shown = Upgrades.Object });
        if (screen == ScreenType.Idle)
            Wrenches.Rect.AddButton(top: 18, bottom: 26).OpensInfo("Info/WrenchesTitle", "Info/Wrenches", "wrench");

        return this;
    }

    private static void Follow(CurrencyPill pill, RewardType currency, ScreenType screen) => pill.Object.Add(
        new CurrencyCounter { Pill = pill, Currency = currency, ScreenType = screen, HiddenWhileEmpty = pill.Object.Add<CanvasGroup>() });
}
