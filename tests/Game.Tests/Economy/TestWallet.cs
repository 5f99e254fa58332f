/*
 * Builds a wallet and the upgrade sales by hand, without a running game, on top of a real save
 * store, so tests can read saved values back from Preferences. The parameters are created first,
 * then registered and loaded, and only then handed to the wallet and the sales. SaveStore and
 * GameEvents are static, so two instances must not be in use at once.
 */
using Engine.Preferences;
using Game.Core;
using Game.Economy;
using Game.Levels;
using GameData;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Tests.Economy;

/// <summary>The balances and upgrades of a player on level 3, saved as in the game.</summary>
internal sealed class TestWallet : IDisposable
{
    private readonly DoubleParameter coins = new();
    private readonly DoubleParameter diamonds = new();
    private readonly Dictionary<string, IntParameter> upgrades = [];

    public TestWallet()
    {
        GameEvents.Reset();
        // The callback fills the dictionary while the levels are built, so this has to come before
        // the registration below, which lists its entries. Upgrades start at level 1.
        var levels = new UpgradeLevels(name => upgrades[name] = new IntParameter(1));
        SaveStore.Use(Preferences);
        SaveStore.RegisterParameters(
        [
            new ParameterAsset("SoftCurrency", coins) { IsSaved = true, SaveByLevel = true },
            new ParameterAsset("HardCurrency", diamonds) { IsSaved = true },
            .. upgrades.Select(entry => new ParameterAsset(entry.Key, entry.Value) { IsSaved = true, SaveByLevel = true }),
        ]);
        SaveStore.LoadParameters();
        SaveStore.LoadLevelParameters(3, "3");
        var level = new IntParameter(3);
        var database = new LevelDatabaseSO([new LevelData(1), new LevelData(2), new LevelData(3)], level, level, null, []);
        Wallet = new CurrencyWallet(coins, diamonds, new DoubleParameter(), new DoubleParameter(), database);
        var tables = new LevelSettingsSO
        {
            LauncherSettings = [new LauncherSettings(1, 12, 0, 1.25f)],
            WhirlixStatsByLevelId = new Dictionary<int, WhirlixStatsSO> { [1] = Stats },
        };
        var stats = new WhirlixStatsProvider(tables, new SpinnerFunnelService(tables, new IntParameter(1)), levels);
        Sales = new UpgradeSales(
            levels, new LevelSettingsProvider(tables, stats), stats, new LevelUpgradeSettingsSO(), database, new ThreeButtonDiamondCounter(), Wallet);
    }

    public PreferenceStore Preferences { get; } = new();

    public CurrencyWallet Wallet { get; }

    public UpgradeSales Sales { get; }

    /// <summary>
    /// Buying the launcher stops at level 3, but Give goes beyond it. The initializer runs before
    /// the constructor body, which already uses this object.
    /// </summary>
    public WhirlixStatsSO Stats { get; } = new() { Goals = new WhirlixLevelGoals { MaxUpgradeLevel = 3 } };

    public void Dispose()
    {
        Sales.Dispose();
        Wallet.Dispose();
        GameEvents.Reset();
    }
}
