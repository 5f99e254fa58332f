using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>The player's four balances.</summary>
public sealed partial class CurrencyWallet : IDisposable
{
    private const double MostDiamonds = 999_999;

    public CurrencyWallet(
        [Inject("SoftCurrency")] GenericParameter<double> coins,
        [Inject("HardCurrency")] GenericParameter<double> diamonds,
        [Inject("WrenchCount")] GenericParameter<double> wrenches,
        [Inject("UpgradeCurrency")] GenericParameter<double> upgradeCurrency,
        ILevelDatabaseProvider levels)
    {
        Coins = new Currency(coins, levels.SaveCurrentLevelProgress);
        Diamonds = new Currency(diamonds, SaveStore.SaveParameters, MostDiamonds);
        Wrenches = new Currency(wrenches, levels.SaveCurrentLevelProgress);
        UpgradeCurrency = new Currency(upgradeCurrency, SaveStore.SaveParameters);
        JoinHub();
    }

    public Currency Coins { get; }

    public Currency Diamonds { get; }

    public Currency Wrenches { get; }

    /// <summary>Nothing in the game gives or takes it yet; the gallery does, on its pages COUNTERS and REWARDS.</summary>
    public Currency UpgradeCurrency { get; }

    /// <summary>Null for rewards that are no currency.</summary>
    public Currency? Find(RewardType reward) => reward switch
    {
        RewardType.Money => Coins,
        RewardType.Gold => Diamonds,
        RewardType.Wrench => Wrenches,
        RewardType.UpgradeCurrency => UpgradeCurrency,
        _ => null,
    };

    public void Dispose() => LeaveHub();
}
