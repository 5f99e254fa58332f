/*
 * Numbers each haptic preset for lookup in `HapticCatalogSO`, where the table that holds a preset,
 * not this enum, decides whether it is one impact or a train. Values begin at 2 and skip 3, so a
 * default value of 0 matches no member.
 */
namespace QL.Haptic;

/// <summary>The keys of the haptic catalogue: never renumber.</summary>
public enum HapticPresetId
{
    ChestOpen = 2,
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
    ChestLandLight = 22,
    ChestBurstHeavy = 23,
    ChestReadyMedium = 24,
    RewardCountedMedium = 25,
    EnergyBackLight = 26,
    EnergyRefusedMedium = 27,
    GuidePointLight = 28,
    RewardReceivedMedium = 29,
    QuestDoneLight = 30,
}
