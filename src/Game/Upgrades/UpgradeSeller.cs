/*
 * Turns a click on the card's button into the purchase of one upgrade's next level, and keeps the
 * card's contents current. Level, price and affordability are computed whenever they are read, so
 * there is no copy to keep in step. Refresh runs on enabling and on each change of money, level or
 * language, which is why Buy doesn't touch the card itself.
 */
using Engine.Localization;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using Localization;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace UI.Screens;

/// <summary>Sells the next level of one upgrade on its card, for the coins that the tables ask.</summary>
public sealed class UpgradeSeller : Component
{
    private Texts texts = null!;

    [Inject]
    public ILevelSettingsProvider Prices { get; set; } = null!;

    [Inject]
    public IWhirlixStatsProvider Stats { get; set; } = null!;

    [Inject]
    public ILevelDatabaseProvider Levels { get; set; } = null!;

    [Inject("SlingUpgradeLevel")]
    public GenericParameter<int> LauncherLevel { get; set; } = null!;

    [Inject("CarUpgradeLevel")]
    public GenericParameter<int> SpinnerLevel { get; set; } = null!;

    [Inject("IncomeUpgradeLevel")]
    public GenericParameter<int> IncomeLevel { get; set; } = null!;

    public required ThreeButtonUpgradeType Type { get; init; }

    public required UpgradeCard Card { get; init; }

    private GenericParameter<int> Level => Type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => LauncherLevel,
        ThreeButtonUpgradeType.SPINNER => SpinnerLevel,
        _ => IncomeLevel,
    };

    /// <summary>A level below 0 can only be damage.</summary>
    private int Bought => Math.Max(0, Level.Value);

    /// <summary>
    /// The cost of the next level, not of the present one: with 3 bought it asks for level 4.
    /// </summary>
    private double Price => Prices.UpgradeCost(Type, Bought + 1);

    /// <summary>
    /// Without current stats the maximum counts as 0, so even level 0 is complete and nothing can
    /// be bought.
    /// </summary>
    private bool IsComplete => Bought >= (Stats.GetCurrentStats()?.GetMaxUpgradeLevel() ?? 0);

    private bool CanPay => !IsComplete && (GameEvents.GetMoney?.Invoke() ?? 0) >= Price;

    protected override void OnCreated()
    {
        texts = World.Get<Texts>();
        Card.Button.Clicked += Buy;
    }

    protected override void OnEnabled()
    {
        GameEvents.MoneyChanged += Refresh;
        Level.Changed += Refresh;
        texts.LanguageChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        GameEvents.MoneyChanged -= Refresh;
        Level.Changed -= Refresh;
        texts.LanguageChanged -= Refresh;
    }

    private void Buy()
    {
        if (!CanPay)
            return;

        // Must be read before the level rises, because Price follows Bought: going from 3 to 4
        // would otherwise cost what level 5 does.
        var price = Price;
        Level.Value = Bought + 1;
        // The wallet saves the level's values together with the upgrade.
        GameEvents.SpendMoney.Raise(price);
        Levels.SaveCurrentLevelProgress();
        GameEvents.UpgradePurchased.Raise(Type);
        GameEvents.PowerChanged.Raise();
    }

    private void Refresh()
    {
        Card.Level.Text = texts.Get("Generic/LevelShort", ("Level", Bought.ToString(CultureInfo.CurrentCulture)));
        // Runs from 0 to 4 and starts again: level 4 gives 4, level 5 gives 0, level 7 gives 2.
        Card.Steps = Bought % 5;
        Card.Price.Text = IsComplete ? texts.Get("Generic/Max").ToUpperLocalized() : NumberFormatter.Format(Price);
        Card.CanPay = CanPay;
    }
}
