using Game.Economy;
using Game.Levels;
using Scriptables;

namespace Kestrun.Whirlix;

/// <inheritdoc cref="ILaunchPowerEvaluator"/>
public sealed class LaunchPowerEvaluator(LevelSettingsSO levelSettings, IEconomyVariantResolver? variants = null, LevelRounds? rounds = null)
    : ILaunchPowerEvaluator
{
    public LaunchPowerBreakdown Evaluate(int launcherLevel, int whirlixLevel, WhirlixStatsSO? stats = null) =>
        new(levelSettings.GetBasePower(stats) + (rounds?.ExtraPower ?? 0), LauncherPower(launcherLevel), WhirlixPower(whirlixLevel));

    private float LauncherPower(int level) => UpgradeTables.PowerAtLevel(levelSettings.GetLauncherTable(variants.VariantOrDefault()), level);

    private float WhirlixPower(int level) => UpgradeTables.PowerAtLevel(levelSettings.GetSpinnerTable(variants.VariantOrDefault()), level);
}
