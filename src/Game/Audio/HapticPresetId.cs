namespace QL.Haptic;

/// <summary>The keys of the haptic catalogue: never renumber.</summary>
public enum HapticPresetId
{
    CardFlip = 0,
    UpgradeTap = 1,
    ChestOpen = 2,
    ContinuousLight2s = 3,
    LaunchPullContinuous = 4,
    GrassMovementContinuous = 5,
    LevelEndMoneyContinuous = 6,
    DeathHeavy = 7,
    CollectMedium = 8,
    StoppedLight = 9,
    UpgradeMilestoneMedium = 10,
    UpgradePartSnapHeavy = 11,
    IncomeUpgradeImpactMedium = 12,
    SandMovementContinuous = 13,
    CrateBreakMedium = 14,
    RampJumpMedium = 15,
    BloomIntroLight = 16,
    BloomPartChangeMedium = 17,
    LauncherMountMedium = 18,
    RewardX3CoinImpactMedium = 19,
    SnowHardMovementContinuous = 20,
    GrassCuttingContinuous = 21,
}
