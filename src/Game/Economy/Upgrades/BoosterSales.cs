using Engine.Content;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Economy;

/// <summary>Sells the booster of a run for diamonds. The first purchase unlocks it on a level, each further one makes it stronger there.</summary>
public sealed class BoosterSales : IDisposable
{
    private readonly GenericParameter<int> level;
    private readonly ILevelSettingsProvider settings;
    private readonly ILevelDatabaseProvider database;
    private readonly BoosterUpgradeCounter prices;
    private readonly Currency diamonds;
    private readonly SettingsStore? files;

    /// <param name="level">Each level keeps its own.</param>
    public BoosterSales(
        [Inject("BoosterUpgradeLevel")] GenericParameter<int> level,
        ILevelSettingsProvider settings,
        ILevelDatabaseProvider database,
        BoosterUpgradeCounter prices,
        CurrencyWallet wallet,
        SettingsStore? files = null)
    {
        (this.level, this.settings, this.database, this.prices, diamonds) = (level, settings, database, prices, wallet.Diamonds);
        this.files = files;
        level.Changed += TellChange;
        diamonds.Changed += TellChange;
        prices.CountChanged += TellChange;
        GameEvents.UpgradePresentationBusyChanged += Lock;
        files?.Changed += TellChange;
    }

    /// <summary>Its level or price may have changed, or whether it can be had.</summary>
    public event Action? Changed;

    /// <summary>Once a purchase, when it is paid and saved, with its price.</summary>
    public event Action<int>? Upgraded;

    /// <summary>0 before the first purchase.</summary>
    public int Level => level.Value;

    public bool IsComplete => Level >= settings.MaxBoosterLevel();

    /// <summary>In diamonds. Each purchase makes the next one dearer, until the next run.</summary>
    public int Price => prices.DiamondCost;

    /// <summary>While an upgrade is being shown, the booster has to wait.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The player has the diamonds for it. It may still have to wait; see <see cref="IsLocked"/>.</summary>
    public bool CanPay => !IsComplete && diamonds.CanPay(Price);

    public bool CanBuy => !IsLocked && CanPay;

    public bool TryBuy()
    {
        var price = Price;
        if (!CanBuy || !diamonds.TryPay(price, RaiseAndSave))
            return false;

        prices.Increment();
        Upgraded.Raise(price);
        return true;
    }

    public void Dispose()
    {
        GameEvents.UpgradePresentationBusyChanged -= Lock;
        files?.Changed -= TellChange;
    }

    private void RaiseAndSave()
    {
        level.Value++;
        database.SaveCurrentLevelProgress();
    }

    private void Lock(bool isBusy)
    {
        IsLocked = isBusy;
        TellChange();
    }

    private void TellChange() => Changed.Raise();
}
