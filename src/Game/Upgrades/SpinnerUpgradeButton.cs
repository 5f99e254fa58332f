using Engine.Localization;
using Game.Economy;
using Game.UI;
using Localization;

namespace UI.Screens;

/// <summary>The card of one upgrade: shows its level and what the next one costs, and buys it.</summary>
public sealed class SpinnerUpgradeButton : Component
{
    /// <summary>So many levels fill the row of lamps, and bring new parts.</summary>
    private const int Steps = 5;

    private Texts texts = null!;

    [Inject]
    public UpgradeSales Sales { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        Card.Button.Clicked += () => Sales.TryBuy(Type);
    }

    protected override void OnEnabled()
    {
        Sales.Changed += Refresh;
        texts.LanguageChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Sales.Changed -= Refresh;
        texts.LanguageChanged -= Refresh;
    }

    private void Refresh()
    {
        var level = Sales.LevelOf(Type);
        Card.Level.Text = texts.Get("Generic/LevelShort", ("Level", level.ToString(CultureInfo.CurrentCulture)));
        Card.Steps = level % Steps;
        Card.Price.Text = Sales.IsComplete(Type) ? texts.Get("Generic/Max").ToUpperLocalized() : NumberFormatter.Format(Sales.PriceOf(Type));
        Card.CanPay = Sales.CanBuy(Type);
    }
}
