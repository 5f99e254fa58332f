using Engine.UI;
using Game.UI;
using UI.Screens;

namespace Game.Upgrades;

/// <summary>The three cards at the bottom of the idle screen that sell upgrades.</summary>
public sealed class UpgradePanel
{
    private readonly UiRect screen;

    /// <param name="screen">As large as the canvas; the cards stand at its bottom.</param>
    public UpgradePanel(UiRect screen)
    {
        this.screen = screen;
        Launcher = AddCard("Launcher", Tone.Blue, "launcher", 36);
        Whirlix = AddCard("Whirlix", Tone.Red, "spinner", 379);
        Income = AddCard("Income", Tone.Purple, "income", 722);
    }

    public UpgradeCard Launcher { get; }

    public UpgradeCard Whirlix { get; }

    public UpgradeCard Income { get; }

    public IReadOnlyList<(ThreeButtonUpgradeType Type, UpgradeCard Card)> Cards =>
        [(ThreeButtonUpgradeType.LAUNCHER, Launcher), (ThreeButtonUpgradeType.SPINNER, Whirlix), (ThreeButtonUpgradeType.INCOME, Income)];

    /// <summary>Lets the cards show and sell what the player can have.</summary>
    public void Sell()
    {
        Income.Object.Add(new IncomeUpgradeFeedbackPresenter { Card = Income });
        Sell(ThreeButtonUpgradeType.LAUNCHER, Launcher, "Generic/Launcher", "Info/Launcher");
        Sell(ThreeButtonUpgradeType.SPINNER, Whirlix, "Generic/Spinner", "Info/Whirlix");
        Sell(ThreeButtonUpgradeType.INCOME, Income, "Generic/Income", "Info/Income");
        screen.Object.Add(new ProposedUpgrade { Panel = this });
        screen.Object.Add<CurrencyTextAnimator>();
    }

    private static void Sell(ThreeButtonUpgradeType type, UpgradeCard card, string title, string explanation)
    {
        card.Title.Says(title, isUpperCase: true);
        card.ValueButton.OpensInfo(() => new InfoText(explanation, title, card.Icon, HasDiamondPrice: true));
        // The upgrades are heard themselves.
        card.Button.Sound = card.DiamondButton.Sound = null;
        var button = card.Object.Add(new SpinnerUpgradeButton { Type = type, Card = card });
        card.Object.Add(new SpinnerUpgradeButtonHandler { Upgrades = button });
        card.Object.Add(new BuyingHaste { ValueButton = card.ValueButton });
        card.Object.Add(new RewardedFreeUpgradeController
        {
            Upgrades = button,
            FreePlusOneView = RewardedFreeUpgradeButtonView.Add(card),
            VisualView = RewardedUpgradeInstantButtonView.Add(card),
        });
        card.Object.Add(new UpgradeCardFeedback { Type = type, Card = card });
    }

    private UpgradeCard AddCard(string name, Tone tone, string icon, float x)
    {
        var card = UpgradeCard.Add(screen, name, tone, icon);
        card.Rect.At(x, 1430, UpgradeCard.Width, UpgradeCard.Height);
        return card;
    }
}
