using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>The player's four balances. It also answers for them on the hub, where money is coins and gold is diamonds.</summary>
public sealed class CurrencyWallet : IDisposable
{
    private const double MostGold = 999_999;

    public CurrencyWallet(
        GenericParameter<double> money,
        GenericParameter<double> gold,
        GenericParameter<double> wrenches,
        GenericParameter<double> upgradeCurrency,
        ILevelDatabaseProvider levels)
    {
        Money = new Currency(money, levels.SaveCurrentLevelProgress, static () => GameEvents.MoneyChanged.Raise());
        Gold = new Currency(gold, SaveStore.SaveParameters, static () => GameEvents.GoldChanged.Raise(), MostGold);
        Wrenches = new Currency(wrenches, levels.SaveCurrentLevelProgress, static () => GameEvents.WrenchesChanged.Raise());
        UpgradeCurrency = new Currency(upgradeCurrency, SaveStore.SaveParameters, static () => GameEvents.UpgradeCurrencyChanged.Raise());
        Connect();
    }

    public Currency Money { get; }

    public Currency Gold { get; }

    public Currency Wrenches { get; }

    public Currency UpgradeCurrency { get; }

    /// <summary>Null for rewards that are no currency.</summary>
    public Currency? Find(RewardType reward) => reward switch
    {
        RewardType.Money => Money,
        RewardType.Gold => Gold,
        RewardType.Wrench => Wrenches,
        RewardType.UpgradeCurrency => UpgradeCurrency,
        _ => null,
    };

    public void Dispose()
    {
        GameEvents.AddMoney -= Money.Add;
        GameEvents.SpendMoney -= Money.Spend;
        GameEvents.GetMoney -= Money.GetBalance;
        GameEvents.MoneyDisplayHeld -= Money.HoldDisplay;
        GameEvents.AddGold -= Gold.Add;
        GameEvents.SpendGold -= Gold.Spend;
        GameEvents.GetGold -= Gold.GetBalance;
        GameEvents.GoldDisplayHeldChanged -= Gold.HoldDisplay;
        GameEvents.AddWrenches -= AddWrenches;
        GameEvents.SpendWrenches -= Wrenches.Spend;
        GameEvents.GetWrenches -= Wrenches.GetBalance;
        GameEvents.WrenchDisplayHeld -= Wrenches.HoldDisplay;
        GameEvents.AddUpgradeCurrency -= UpgradeCurrency.Add;
        GameEvents.SpendUpgradeCurrency -= UpgradeCurrency.Spend;
        GameEvents.GetUpgradeCurrency -= UpgradeCurrency.GetBalance;
        GameEvents.UpgradeCurrencyDisplayHeld -= UpgradeCurrency.HoldDisplay;
        GameEvents.IdleSceneReady -= Refresh;
    }

    private void Connect()
    {
        GameEvents.AddMoney += Money.Add;
        GameEvents.SpendMoney += Money.Spend;
        GameEvents.GetMoney += Money.GetBalance;
        GameEvents.MoneyDisplayHeld += Money.HoldDisplay;
        GameEvents.AddGold += Gold.Add;
        GameEvents.SpendGold += Gold.Spend;
        GameEvents.GetGold += Gold.GetBalance;
        GameEvents.GoldDisplayHeldChanged += Gold.HoldDisplay;
        GameEvents.AddWrenches += AddWrenches;
        GameEvents.SpendWrenches += Wrenches.Spend;
        GameEvents.GetWrenches += Wrenches.GetBalance;
        GameEvents.WrenchDisplayHeld += Wrenches.HoldDisplay;
        GameEvents.AddUpgradeCurrency += UpgradeCurrency.Add;
        GameEvents.SpendUpgradeCurrency += UpgradeCurrency.Spend;
        GameEvents.GetUpgradeCurrency += UpgradeCurrency.GetBalance;
        GameEvents.UpgradeCurrencyDisplayHeld += UpgradeCurrency.HoldDisplay;
        GameEvents.IdleSceneReady += Refresh;
    }

    private void AddWrenches(double amount) => Wrenches.Add(Math.Max(0, amount));

    private void Refresh()
    {
        foreach (var currency in (Currency[])[Money, Gold, Wrenches, UpgradeCurrency])
            currency.Refresh();
    }
}
