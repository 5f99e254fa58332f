using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>Older files of levels have side by side what stands in records of its own today.</summary>
[FormerField("winZDistanceMeters", nameof(Goals), nameof(WhirlixLevelGoals.WinDistanceMeters))]
[FormerField("winWorldPathDistanceMeters", nameof(Goals), nameof(WhirlixLevelGoals.WinDistanceMeters))]
[FormerField("maxUpgradeLevel", nameof(Goals), nameof(WhirlixLevelGoals.MaxUpgradeLevel), Unset = 0)]
[FormerField("maxSpeedKmhMin", nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.MaxSpeedKmh), nameof(UpgradeFloatCurve.AtMin))]
[FormerField("maxSpeedKmhMax", nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.MaxSpeedKmh), nameof(UpgradeFloatCurve.AtMax))]
[FormerField(
    "maxSpeedCapDecelerationMps2Min",
    nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.MaxSpeedCapDecelerationMps2), nameof(UpgradeFloatCurve.AtMin))]
[FormerField(
    "maxSpeedCapDecelerationMps2Max",
    nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.MaxSpeedCapDecelerationMps2), nameof(UpgradeFloatCurve.AtMax))]
[FormerField(
    "linearDampingBonusAtUpgrade0",
    nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.LinearDampingBonus), nameof(UpgradeFloatCurve.AtMin))]
[FormerField(
    "linearDampingBonusAtMaxUpgrade",
    nameof(SpinnerCurves), nameof(WhirlixSpinnerLevelCurves.LinearDampingBonus), nameof(UpgradeFloatCurve.AtMax))]
[FormerField("incomeMultiplierMin", nameof(IncomeMultiplier), nameof(UpgradeFloatCurve.AtMin))]
[FormerField("incomeMultiplierMax", nameof(IncomeMultiplier), nameof(UpgradeFloatCurve.AtMax))]
[FormerField("testLevelActive", nameof(EditorTestOverrides), nameof(WhirlixEditorTestOverrides.TestLevelActive))]
[FormerField("testLevelSling", nameof(EditorTestOverrides), nameof(WhirlixEditorTestOverrides.TestLevelLauncher))]
[FormerField("testLevelCar", nameof(EditorTestOverrides), nameof(WhirlixEditorTestOverrides.TestLevelSpinner))]
[FormerField("testLevelIncome", nameof(EditorTestOverrides), nameof(WhirlixEditorTestOverrides.TestLevelIncome))]
[FormerFieldsMoved("legacyFlatFieldsMigrated")]
public sealed partial record WhirlixStatsSO;
