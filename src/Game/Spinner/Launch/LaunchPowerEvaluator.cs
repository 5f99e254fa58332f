/*
 * Works out launch power from the level's base power and the upgrade tables of launcher and
 * spinner. Evaluate keeps the three parts separate.
 */
using Game.Economy;
using Game.Levels;
using Scriptables;

namespace Kestrun.Whirlix;

/// <inheritdoc cref="ILaunchPowerEvaluator"/>
public sealed class LaunchPowerEvaluator(LevelSettingsSO levelSettings, IEconomyVariantResolver? variants = null) : ILaunchPowerEvaluator
{
    public float BasePower => levelSettings.GetBasePower();

    /// <summary>
    /// Leaves out the base power, unlike TotalPower.
    /// </summary>
    public float UpgradePower(int launcherLevel, int spinnerLevel) =>
        LauncherPower(launcherLevel) + SpinnerPower(spinnerLevel);

    public float TotalPower(int launcherLevel, int spinnerLevel) => Evaluate(launcherLevel, spinnerLevel).Total;

    public LaunchPowerBreakdown Evaluate(int launcherLevel, int spinnerLevel) =>
        new(BasePower, LauncherPower(launcherLevel), SpinnerPower(spinnerLevel));

    /// <summary>
    /// The variant is asked for on each call, so a change counts from the next one. The resolver
    /// may be null here.
    /// </summary>
    private float LauncherPower(int level) => UpgradeTables.PowerAtLevel(levelSettings.GetLauncherTable(variants.VariantOrDefault()), level);

    private float SpinnerPower(int level) => UpgradeTables.PowerAtLevel(levelSettings.GetSpinnerTable(variants.VariantOrDefault()), level);
}
