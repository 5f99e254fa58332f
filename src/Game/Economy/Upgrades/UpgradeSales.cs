using Kestrun.Whirlix;
using Scriptables;

namespace Game.Economy;

/// <summary>An upgrade that the player has just got.</summary>
public readonly record struct UpgradeStep(ThreeButtonUpgradeType Type, int OldLevel, int NewLevel);

/// <summary>Sells the three upgrades of a level: what the next one costs, whether it can be had, and what having it changes.</summary>
public sealed class UpgradeSales : IDisposable
{
    private readonly UpgradeLevels levels;
    private readonly ILevelSettingsProvider prices;
    private readonly IWhirlixStatsProvider stats;
    private readonly LevelUpgradeSettingsSO limits;
    private readonly ILevelDatabaseProvider database;
    private readonly Currency money;

    public UpgradeSales(
        UpgradeLevels levels,
        ILevelSettingsProvider prices,
        IWhirlixStatsProvider stats,
        LevelUpgradeSettingsSO limits,
        ILevelDatabaseProvider database,
        CurrencyWallet wallet)
    {
        (this.levels, this.prices, this.stats, this.limits, this.database, money) = (levels, prices, stats, limits, database, wallet.Money);
        levels.Changed += TellChange;
        money.Changed += TellChange;
        GameEvents.UpgradePresentationBusyChanged += Lock;
    }

    /// <summary>Something may cost or be worth another sum now, or can be had no more.</summary>
    public event Action? Changed;

    /// <summary>Once an upgrade, when it is paid and saved.</summary>
    public event Action<UpgradeStep>? Upgraded;

    /// <summary>While an upgrade is being shown, the next has to wait.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The same for all three.</summary>
    public int MaxLevel => stats.GetCurrentStats()?.GetMaxUpgradeLevel() is > 0 and var ofLevel
        ? ofLevel
        : limits.FindUpgradeRow(database.GetCurrentLevelPosition()).MaxUpgradeAmount;

    public int LevelOf(ThreeButtonUpgradeType type) => levels[Channel(type)];

    public bool IsComplete(ThreeButtonUpgradeType type) => LevelOf(type) >= MaxLevel;

    /// <summary>In coins, for the way from the present level to the next.</summary>
    public double PriceOf(ThreeButtonUpgradeType type) => prices.UpgradeCost(type, LevelOf(type));

    public bool CanBuy(ThreeButtonUpgradeType type) => !IsLocked && !IsComplete(type) && money.Balance >= PriceOf(type);

    public bool TryBuy(ThreeButtonUpgradeType type)
    {
        var step = default(UpgradeStep);
        if (IsLocked || IsComplete(type) || !money.TryPay(PriceOf(type), () => step = Raise(type)))
            return false;

        Tell(step);
        return true;
    }

    /// <summary>A present costs nothing and may go beyond the highest level that is for sale.</summary>
    public bool TryGive(ThreeButtonUpgradeType type)
    {
        if (IsLocked)
            return false;

        var step = Raise(type);
        database.SaveCurrentLevelProgress();
        Tell(step);
        return true;
    }

    public void Dispose() => GameEvents.UpgradePresentationBusyChanged -= Lock;

    private static WhirlixUpgradeChannel Channel(ThreeButtonUpgradeType type) => type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => WhirlixUpgradeChannel.Launcher,
        ThreeButtonUpgradeType.SPINNER => WhirlixUpgradeChannel.Spinner,
        ThreeButtonUpgradeType.INCOME => WhirlixUpgradeChannel.Income,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such upgrade."),
    };

    private UpgradeStep Raise(ThreeButtonUpgradeType type)
    {
        var old = LevelOf(type);
        levels[Channel(type)] = old + 1;
        return new UpgradeStep(type, old, old + 1);
    }

    private void Tell(UpgradeStep step)
    {
        GameEvents.PowerChanged.Raise();
        Upgraded.Raise(step);
        GameEvents.UpgradePurchased.Raise(step.Type);
    }

    private void TellChange() => Changed?.Invoke();

    private void Lock(bool isBusy)
    {
        IsLocked = isBusy;
        TellChange();
    }
}
