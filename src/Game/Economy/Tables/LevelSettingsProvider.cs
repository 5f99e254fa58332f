using GameData;
using Kestrun.Whirlix;
using Scriptables;

namespace Game.Economy;

/// <summary>Prices and multipliers of the level that is played, in the player's economy variant.</summary>
public interface ILevelSettingsProvider
{
    LauncherSettings? CurrentLauncherSettings { get; }

    SpinnerSettings? CurrentSpinnerSettings { get; }

    IncomeSettings? CurrentIncomeSettings { get; }

    /// <summary>Chooses the rows of a level; called when the level changes and when the idle world is built.</summary>
    void UseLevel(int level);

    double UpgradeCost(ThreeButtonUpgradeType type, int level);

    float CurrentIncomeMultiplier();

    float IncomeMultiplierAt(int incomeLevel);

    /// <summary>One number for how far everything is upgraded.</summary>
    int GetPowerRating();
}

public sealed class LevelSettingsProvider(
    LevelSettingsSO levelSettings,
    IWhirlixStatsProvider stats,
    IEconomyVariantResolver? variants = null) : ILevelSettingsProvider
{
    public LauncherSettings? CurrentLauncherSettings { get; private set; }

    public SpinnerSettings? CurrentSpinnerSettings { get; private set; }

    public IncomeSettings? CurrentIncomeSettings { get; private set; }

    public void UseLevel(int level)
    {
        var variant = variants.VariantOrDefault();
        CurrentLauncherSettings = UpgradeTables.RowForLevel(levelSettings.GetLauncherTable(variant), level);
        CurrentSpinnerSettings = UpgradeTables.RowForLevel(levelSettings.GetSpinnerTable(variant), level);
        CurrentIncomeSettings = UpgradeTables.RowForLevel(levelSettings.GetIncomeTable(variant), level);
    }

    public double UpgradeCost(ThreeButtonUpgradeType type, int level)
    {
        var variant = variants.VariantOrDefault();
        return UpgradeTables.CostAtLevel(
            type switch
            {
                ThreeButtonUpgradeType.LAUNCHER => levelSettings.GetLauncherTable(variant),
                ThreeButtonUpgradeType.SPINNER => levelSettings.GetSpinnerTable(variant),
                ThreeButtonUpgradeType.INCOME => levelSettings.GetIncomeTable(variant),
                _ => throw new ArgumentOutOfRangeException(nameof(type), type, "No table holds such an upgrade."),
            },
            level);
    }

    public float CurrentIncomeMultiplier() => IncomeMultiplierAt(stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Income));

    public float IncomeMultiplierAt(int incomeLevel) =>
        IncomeFormulas.IncomeMultiplier(levelSettings.GetIncomeTable(variants.VariantOrDefault()), stats.GetCurrentStats(), incomeLevel);

    public int GetPowerRating() => Enum.GetValues<WhirlixUpgradeChannel>().Sum(stats.GetCurrentUpgradeLevel);
}
