using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>
/// Holds the player's four balances and answers for them on the hub. It spends what it is told to, so whoever sells something
/// asks for the balance first.
/// </summary>
public sealed class CurrencyWallet : Component
{
    /// <summary>Nobody earns so many diamonds; who has them has changed the saved data.</summary>
    private const double MostGold = 1_000_000;

    [Inject("SoftCurrency")]
    public GenericParameter<double> Money { get; set; } = null!;

    [Inject("HardCurrency")]
    public GenericParameter<double> Gold { get; set; } = null!;

    [Inject("WrenchCount")]
    public GenericParameter<double> Wrenches { get; set; } = null!;

    [Inject("UpgradeCurrency")]
    public GenericParameter<double> UpgradeCurrency { get; set; } = null!;

    [Inject]
    public ILevelDatabaseProvider Levels { get; set; } = null!;

    protected override void OnEnabled()
    {
        GameEvents.AddMoney += AddMoney;
        GameEvents.SpendMoney += SpendMoney;
        GameEvents.GetMoney += GetMoney;
        GameEvents.AddGold += AddGold;
        GameEvents.SpendGold += SpendGold;
        GameEvents.GetGold += GetGold;
        GameEvents.AddWrenches += AddWrenches;
        GameEvents.SpendWrenches += SpendWrenches;
        GameEvents.GetWrenches += GetWrenches;
        GameEvents.AddUpgradeCurrency += AddUpgradeCurrency;
        GameEvents.SpendUpgradeCurrency += SpendUpgradeCurrency;
        GameEvents.GetUpgradeCurrency += GetUpgradeCurrency;
        GameEvents.IdleSceneReady += RefreshAll;
    }

    protected override void OnDisabled()
    {
        GameEvents.AddMoney -= AddMoney;
        GameEvents.SpendMoney -= SpendMoney;
        GameEvents.GetMoney -= GetMoney;
        GameEvents.AddGold -= AddGold;
        GameEvents.SpendGold -= SpendGold;
        GameEvents.GetGold -= GetGold;
        GameEvents.AddWrenches -= AddWrenches;
        GameEvents.SpendWrenches -= SpendWrenches;
        GameEvents.GetWrenches -= GetWrenches;
        GameEvents.AddUpgradeCurrency -= AddUpgradeCurrency;
        GameEvents.SpendUpgradeCurrency -= SpendUpgradeCurrency;
        GameEvents.GetUpgradeCurrency -= GetUpgradeCurrency;
        GameEvents.IdleSceneReady -= RefreshAll;
    }

    private double GetMoney() => Money.Value;

    private double GetGold() => Gold.Value;

    private double GetWrenches() => Wrenches.Value;

    private double GetUpgradeCurrency() => UpgradeCurrency.Value;

    private void AddMoney(double amount)
    {
        Money.Value += amount;
        GameEvents.MoneyChanged.Raise();
        Levels.SaveCurrentLevelProgress();
    }

    private void SpendMoney(double amount) => AddMoney(-amount);

    private void AddGold(double amount)
    {
        Gold.Value += amount;
        GameEvents.GoldChanged.Raise();
        SaveStore.SaveParameters();
        RefuseImpossibleGold();
    }

    private void SpendGold(double amount) => AddGold(-amount);

    private void AddWrenches(double amount) => ChangeWrenches(Math.Max(0, amount));

    private void SpendWrenches(double amount) => ChangeWrenches(-amount);

    private void ChangeWrenches(double change)
    {
        Wrenches.Value += change;
        GameEvents.WrenchesChanged.Raise();
        Levels.SaveCurrentLevelProgress();
    }

    private void AddUpgradeCurrency(double amount)
    {
        UpgradeCurrency.Value += amount;
        GameEvents.UpgradeCurrencyChanged.Raise();
        SaveStore.SaveParameters();
    }

    private void SpendUpgradeCurrency(double amount) => AddUpgradeCurrency(-amount);

    /// <summary>Lets every display read its balance again.</summary>
    private void RefreshAll()
    {
        GameEvents.MoneyChanged.Raise();
        GameEvents.GoldChanged.Raise();
        GameEvents.WrenchesChanged.Raise();
        GameEvents.UpgradeCurrencyChanged.Raise();
        RefuseImpossibleGold();
    }

    private void RefuseImpossibleGold()
    {
        if (Gold.Value < MostGold)
            return;

        Gold.Value = 0;
        SaveStore.SaveParameters();
    }
}
