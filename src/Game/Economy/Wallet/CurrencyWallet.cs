using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>The player's four balances. It also answers for coins and diamonds on the hub, where they are money and gold.</summary>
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
        Money = new Currency(money, levels.SaveCurrentLevelProgress);
        Gold = new Currency(gold, SaveStore.SaveParameters, MostGold);
        Wrenches = new Currency(wrenches, levels.SaveCurrentLevelProgress);
        UpgradeCurrency = new Currency(upgradeCurrency, SaveStore.SaveParameters);
        GameEvents.AddMoney += Money.Add;
        GameEvents.GetMoney += Money.GetBalance;
        GameEvents.MoneyDisplayHeld += Money.HoldDisplay;
        GameEvents.AddGold += Gold.Add;
        GameEvents.GetGold += Gold.GetBalance;
        GameEvents.GoldDisplayHeldChanged += Gold.HoldDisplay;
        GameEvents.IdleSceneReady += Gold.DropForged;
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
        GameEvents.GetMoney -= Money.GetBalance;
        GameEvents.MoneyDisplayHeld -= Money.HoldDisplay;
        GameEvents.AddGold -= Gold.Add;
        GameEvents.GetGold -= Gold.GetBalance;
        GameEvents.GoldDisplayHeldChanged -= Gold.HoldDisplay;
        GameEvents.IdleSceneReady -= Gold.DropForged;
    }
}
