using Game.Levels;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Economy;

/// <summary>Prices and multipliers of the level that is played, in the player's economy variant.</summary>
public partial interface ILevelSettingsProvider
{
    /// <summary>Whatever earns or costs coins does so many times what its settings say, which are those of the first level.</summary>
    double CoinFactor { get; }

    double UpgradeCost(ThreeButtonUpgradeType type, int level);

    float CurrentIncomeMultiplier();

    float IncomeMultiplierAt(int incomeLevel);

    /// <summary>One number for how far everything is upgraded.</summary>
    int GetPowerRating();

    /// <summary>The booster of a run has upgrades of its own; 0 where the table holds none.</summary>
    int MaxBoosterLevel();
}

public sealed partial class LevelSettingsProvider(
    LevelSettingsSO levelSettings,
    IWhirlixStatsProvider stats,
    IEconomyVariantResolver? variants = null,
    ILevelDatabaseProvider? database = null,
    ISpinnerFunnelService? funnel = null,
    ILevelAbEnvironmentResolver? environments = null,
    LevelRounds? rounds = null) : ILevelSettingsProvider
{
    /// <summary>Of the player's own level: a test with another order of landscapes leaves prices growing.</summary>
    public double CoinFactor => (stats.GetOwnStats()?.CoinFactor ?? 1) * (rounds?.CoinFactor ?? 1);

    public double UpgradeCost(ThreeButtonUpgradeType type, int level)
    {
        var variant = EconomyVariant();
        var cost = UpgradeTables.CostAtLevel(
            type switch
            {
                ThreeButtonUpgradeType.LAUNCHER => levelSettings.GetLauncherTable(variant),
                ThreeButtonUpgradeType.SPINNER => levelSettings.GetSpinnerTable(variant),
                ThreeButtonUpgradeType.INCOME => levelSettings.GetIncomeTable(variant),
                _ => throw new ArgumentOutOfRangeException(nameof(type), type, "No table holds such an upgrade."),
            },
            level);
        return UpgradeTables.Grown(cost, CoinFactor * (rounds?.PriceFactor ?? 1));
    }

    public float CurrentIncomeMultiplier() => IncomeMultiplierAt(stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Income));

    public float IncomeMultiplierAt(int incomeLevel) =>
        IncomeFormulas.IncomeMultiplier(levelSettings.GetIncomeTable(EconomyVariant()), stats.GetCurrentStats(), incomeLevel);

    public int GetPowerRating() =>
        (stats.GetOwnStats()?.Goals.BaseCarRating ?? 0) + (rounds?.CarRating ?? 0)
        + Enum.GetValues<WhirlixUpgradeChannel>().Sum(stats.GetCurrentUpgradeLevel);

    public int MaxBoosterLevel() => levelSettings.GetMaxBoosterLevel();
}
