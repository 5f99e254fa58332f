using Engine.UI;
using Game.UI;
using UI.Screens;

namespace Game.Upgrades;

/// <summary>The three cards at the bottom of the idle screen that sell upgrades.</summary>
public sealed class UpgradePanel
{
    /// <param name="screen">As large as the canvas; the cards stand at its bottom.</param>
    public UpgradePanel(UiRect screen)
    {
        Launcher = AddCard(screen, "Launcher", Tone.Blue, "launcher", 36);
        Whirlix = AddCard(screen, "Whirlix", Tone.Red, "spinner", 382);
        Income = AddCard(screen, "Income", Tone.Purple, "income", 728);
    }

    public UpgradeCard Launcher { get; }

    public UpgradeCard Whirlix { get; }

    public UpgradeCard Income { get; }

    /// <summary>Lets the cards show and sell what the player can have.</summary>
    public UpgradePanel Sell()
    {
        Sell(ThreeButtonUpgradeType.LAUNCHER, Launcher, "Generic/Launcher");
        Sell(ThreeButtonUpgradeType.SPINNER, Whirlix, "Generic/Spinner");
        Sell(ThreeButtonUpgradeType.INCOME, Income, "Generic/Income");
        return this;
    }

    private static void Sell(ThreeButtonUpgradeType type, UpgradeCard card, string title)
    {
        card.Title.Says(title, isUpperCase: true);
        card.Object.Add(new SpinnerUpgradeButton { Type = type, Card = card });
    }

    private static UpgradeCard AddCard(UiRect screen, string name, Tone tone, string icon, float x)
    {
        var card = UpgradeCard.Add(screen, name, tone, icon);
        card.Rect.At(x, 1462, 316, 392);
        return card;
    }
}
