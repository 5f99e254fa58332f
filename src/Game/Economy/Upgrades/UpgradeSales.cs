using Engine.Content;
using Game.Levels;
using Kestrun.Whirlix;
using RemoteConfig;
using Scriptables;

namespace Game.Economy;

/// <summary>An upgrade that the player has just got.</summary>
/// <param name="Diamonds">What it cost in diamonds, if it was paid with them.</param>
/// <param name="IsPresent">It cost nothing but the time for an advert.</param>
public readonly record struct UpgradeStep(ThreeButtonUpgradeType Type, int OldLevel, int NewLevel, int Diamonds = 0, bool IsPresent = false);

/// <summary>Sells the three upgrades of a level: what the next one costs, whether it can be had, and what having it changes.</summary>
public sealed class UpgradeSales : IDisposable
{
    private readonly UpgradeLevels levels;
    private readonly ILevelSettingsProvider prices;
    private readonly IWhirlixStatsProvider stats;
    private readonly LevelUpgradeSettingsSO limits;
    private readonly ILevelDatabaseProvider database;
    private readonly ThreeButtonDiamondCounter diamondPrices;
    private readonly Currency coins;
    private readonly Currency diamonds;
    private readonly CurrencyWallet wallet;
    private readonly UpgradeRewardsSO rewards;
    private readonly IRemoteConfig? remote;
    private readonly SettingsStore? files;

    public UpgradeSales(
        UpgradeLevels levels,
        ILevelSettingsProvider prices,
        IWhirlixStatsProvider stats,
        LevelUpgradeSettingsSO limits,
        ILevelDatabaseProvider database,
        ThreeButtonDiamondCounter diamondPrices,
        CurrencyWallet wallet,
        IRemoteConfig? remote = null,
        SettingsStore? files = null,
        UpgradeRewardsSO? rewards = null)
    {
        (this.levels, this.prices, this.stats, this.limits, this.database) = (levels, prices, stats, limits, database);
        (this.diamondPrices, this.wallet, coins, diamonds) = (diamondPrices, wallet, wallet.Coins, wallet.Diamonds);
        this.rewards = rewards ?? new UpgradeRewardsSO();
        levels.Changed += TellChange;
        coins.Changed += TellChange;
        diamonds.Changed += TellChange;
        diamondPrices.CountChanged += TellChange;
        GameEvents.UpgradePresentationBusyChanged += Lock;
        this.remote = remote;
        remote?.AddFetchedListener(TellChange);
        this.files = files;
        files?.Changed += TellChange;
    }

    /// <summary>Levels or prices may have changed, or what can be had.</summary>
    public event Action? Changed;

    /// <summary>An upgrade is paid; its level is about to rise.</summary>
    public event Action<UpgradeStep>? Upgrading;

    /// <summary>Once an upgrade, when it is paid and saved.</summary>
    public event Action<UpgradeStep>? Upgraded;

    /// <summary>The player has seen enough of the upgrade that is being shown.</summary>
    public event Action? Hurried;

    /// <summary>The player asks for the next upgrade while one is being shown.</summary>
    public event Action? Awaited;

    /// <summary>While an upgrade is being shown, the next has to wait.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The player waits for that, and sees the prices again meanwhile.</summary>
    public bool IsAwaited { get; private set; }

    /// <summary>The same for all three.</summary>
    public int MaxLevel => LevelSettingsSO.GetMaxUpgradeAmount(Limits, stats.GetCurrentStats());

    /// <summary>Coins buy nothing any more on this level.</summary>
    public bool IsSoldOut =>
        IsComplete(ThreeButtonUpgradeType.LAUNCHER) && IsComplete(ThreeButtonUpgradeType.SPINNER) && IsComplete(ThreeButtonUpgradeType.INCOME);

    /// <summary>Every so many levels earn a wrench; 0 when none does.</summary>
    public int LevelsPerWrench => Math.Max(0, Limits.RequiredUpgradeForWrench);

    private LevelUpgradeData Limits => limits.GetLevelUpgradeData(database.GetCurrentLevelPosition());

    public bool IsMilestone(int level) => LevelsPerWrench > 0 && level % LevelsPerWrench == 0;

    /// <summary>Whoever reaches the level owns one of each from then on; cards only show that.</summary>
    public IReadOnlyList<RewardType> RewardsAt(ThreeButtonUpgradeType type, int level) => IsMilestone(level) ? [.. rewards.Of(type)] : [];

    public int LevelOf(ThreeButtonUpgradeType type) => levels[Channel(type)];

    public bool IsComplete(ThreeButtonUpgradeType type) => LevelOf(type) >= MaxLevel;

    /// <summary>In coins, for the way from the present level to the next.</summary>
    public double PriceOf(ThreeButtonUpgradeType type) => prices.UpgradeCost(type, LevelOf(type));

    /// <summary>The same step paid with diamonds. Each purchase makes the next one dearer, until the next run.</summary>
    public int DiamondPriceOf(ThreeButtonUpgradeType type) => diamondPrices.DiamondCost(type);

    /// <summary>The player has the coins for it. It may still have to wait; see <see cref="IsLocked"/>.</summary>
    public bool CanPay(ThreeButtonUpgradeType type) => !IsComplete(type) && coins.CanPay(PriceOf(type));

    /// <inheritdoc cref="CanPay"/>
    public bool CanPayDiamonds(ThreeButtonUpgradeType type) => !IsComplete(type) && diamonds.CanPay(DiamondPriceOf(type));

    public bool CanBuy(ThreeButtonUpgradeType type) => !IsLocked && CanPay(type);

    public bool CanBuyForDiamonds(ThreeButtonUpgradeType type) => !IsLocked && CanPayDiamonds(type);

    public bool TryBuy(ThreeButtonUpgradeType type)
    {
        var step = default(UpgradeStep);
        if (!IsForSale(type) || !coins.TryPay(PriceOf(type), () => step = Raise(type)))
            return false;

        Tell(step);
        return true;
    }

    public bool TryBuyForDiamonds(ThreeButtonUpgradeType type)
    {
        var (step, price) = (default(UpgradeStep), DiamondPriceOf(type));
        if (!IsForSale(type) || !diamonds.TryPay(price, () => step = RaiseAndSave(type)))
            return false;

        diamondPrices.Increment(type);
        Tell(step with { Diamonds = price });
        return true;
    }

    /// <summary>Lets what is being shown come to its end soon.</summary>
    public void Hurry()
    {
        if (IsLocked)
            Hurried.Raise();
    }

    /// <summary>The same, and shows the prices at once.</summary>
    public void Await()
    {
        if (!IsLocked || IsAwaited)
            return;

        IsAwaited = true;
        Hurry();
        Awaited.Raise();
        TellChange();
    }

    /// <summary>A present costs nothing, waits for no scene, and may go beyond the highest level that is for sale.</summary>
    public void Give(ThreeButtonUpgradeType type)
    {
        UpgradeStep step;
        using (SaveStore.ChangeTogether())
            step = RaiseAndSave(type);

        SaveStore.WriteNow();
        Tell(step with { IsPresent = true });
    }

    public void Dispose()
    {
        GameEvents.UpgradePresentationBusyChanged -= Lock;
        remote?.RemoveFetchedListener(TellChange);
        files?.Changed -= TellChange;
    }

    private static WhirlixUpgradeChannel Channel(ThreeButtonUpgradeType type) => type switch
    {
        ThreeButtonUpgradeType.LAUNCHER => WhirlixUpgradeChannel.Launcher,
        ThreeButtonUpgradeType.SPINNER => WhirlixUpgradeChannel.Spinner,
        ThreeButtonUpgradeType.INCOME => WhirlixUpgradeChannel.Income,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There is no such upgrade."),
    };

    private bool IsForSale(ThreeButtonUpgradeType type) => !IsLocked && !IsComplete(type);

    private UpgradeStep RaiseAndSave(ThreeButtonUpgradeType type)
    {
        var step = Raise(type);
        database.SaveCurrentLevelProgress();
        return step;
    }

    private UpgradeStep Raise(ThreeButtonUpgradeType type)
    {
        var old = LevelOf(type);
        var step = new UpgradeStep(type, old, old + 1);
        Upgrading.Raise(step);
        levels[Channel(type)] = step.NewLevel;
        foreach (var reward in RewardsAt(type, step.NewLevel))
            wallet.Find(reward)!.Add(1);

        return step;
    }

    private void Tell(UpgradeStep step)
    {
        GameEvents.PowerChanged.Raise();
        Upgraded.Raise(step);
        GameEvents.UpgradePurchased.Raise(step.Type);
    }

    private void TellChange() => Changed.Raise();

    private void Lock(bool isBusy)
    {
        (IsLocked, IsAwaited) = (isBusy, false);
        TellChange();
    }
}
