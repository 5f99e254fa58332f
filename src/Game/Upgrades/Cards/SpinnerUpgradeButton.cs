using Engine.Localization;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Localization;

namespace UI.Screens;

/// <summary>The card of one upgrade: shows what it gives and what the next level costs, and sells that.</summary>
public sealed class SpinnerUpgradeButton : Component
{
    private Texts texts = null!;
    private IncomeUpgradeFeedbackPresenter? income;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    [Inject]
    public ILevelSettingsProvider LevelSettings { get; set; } = null!;

    [Inject]
    public IWhirlixLaunchDisplayProvider Launch { get; set; } = null!;

    [Inject]
    public IWhirlixSpinDisplayProvider Spin { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    /// <summary>Buys the next level for coins, if the player can have it.</summary>
    /// <param name="isFirstTap">False for the repeats of a held card, which don't wait for a scene.</param>
    public void Upgrade(bool isFirstTap)
    {
        if (Sales.TryBuy(Type) && isFirstTap)
            income?.ShowMilestone(Sales.LevelOf(Type));
    }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        income = Object.Get<IncomeUpgradeFeedbackPresenter>();
        Card.DiamondButton.Clicked += UpgradeForDiamonds;
    }

    protected override void OnEnabled()
    {
        Sales.Changed += Refresh;
        texts.LanguageChanged += Refresh;
        SpeedUnit.Changed += Refresh;
        if (income is not null)
            income.Revealed += Refresh;

        Refresh();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Refresh;
        texts.LanguageChanged -= Refresh;
        SpeedUnit.Changed -= Refresh;
        if (income is not null)
            income.Revealed -= Refresh;
    }

    private void UpgradeForDiamonds()
    {
        if (Sales.TryBuyForDiamonds(Type))
            income?.ShowMilestone(Sales.LevelOf(Type));
    }

    private void Refresh()
    {
        // A scene hides the cards. They keep their figures meanwhile, so that these are seen to rise when the cards are back.
        if (Sales.IsLocked && Card.IsLocked)
            return;

        Card.IsLocked = Sales.IsLocked;
        var level = Sales.LevelOf(Type);
        Card.Level.Text = texts.Get("Generic/LevelShort", ("Level", level.ToString(CultureInfo.CurrentCulture)));
        if (income is not { IsHoldingBack: true })
            Card.ShowValue(ValueAt(level));

        if (Sales.IsComplete(Type))
        {
            Card.ShowMaximum(texts.Get("Generic/Max").ToUpperLocalized());
            return;
        }

        Card.ShowPrice(RoundedNumberFormatter.Format(Sales.PriceOf(Type)), Sales.CanPay(Type));
        Card.ShowDiamondPrice(NumberFormatter.Format(Sales.DiamondPriceOf(Type)), Sales.CanPayDiamonds(Type));
    }

    private string ValueAt(int level) => Type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => Launch.FormatLaunchPowerWithSpeed(level),
        ThreeButtonUpgradeType.SPINNER => Spin.FormatSpinStats(level),
        _ => IncomeFormulas.FormatMultiplier(LevelSettings.CurrentIncomeMultiplier()),
    };
}
