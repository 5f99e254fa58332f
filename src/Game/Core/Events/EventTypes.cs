/*
 * Shared vocabulary for scenes, screens, upgrades and rewards, which GameEvents passes to
 * listeners and partly keeps as current state. GameEvents.Reset zeroes its public value fields, so
 * the member numbered 0 is what such a field then holds, unless Reset assigns another.
 */
namespace Game.Core;

// The values are stored in players' data and in the screen table: never renumber.

public enum SceneType
{
    PreInit = 0,
    Init = 1,
    Main = 2,
    Garage = 3,
    RaceMechanics = 8,
}

/// <summary>
/// With None at 0, CurrentScreen and CurrentPopup name no screen after a reset, and
/// IsIdleScreenFree stays false until CurrentScreen becomes Idle.
/// </summary>
public enum ScreenType
{
    None = 0,
    Loading = 1,
    Idle = 2,
    Shop = 3,
    TutorialScreen = 15,
    Transition = 16,
    Settings = 18,
    PurchaseConfirm = 21,
    Booster = 22,
    Connection = 23,
    Chest = 27,
    EnergyEmergencyBoostOffer = 72,
    OutOfEnergyScreen = 73,
    StopedScreen = 77,
    LevelCompleteScreen = 78,
    QuestList = 79,
    EnergyScreen = 80,
    Info = 81,
    ShopLoading = 82,
    BugReport = 83,
    Rating = 84,
}

public enum PanelType
{
    Upgrade = 0,
    Tuning = 1,
    Quest = 2,
    Customization = 3,
    PlayerUpgrade = 4,
    ChestUpgrade = 5,
}

/// <summary>
/// No member is 0, so Reset has to set ShopSectionToShow to None explicitly after zeroing the
/// fields.
/// </summary>
public enum ShopSectionType
{
    None = 1,
    NoAds = 2,
    Daily = 3,
    Soft = 4,
    Hard = 5,
    Driver = 6,
    Customization = 7,
    Bolt = 8,
}

/// <summary>
/// The numbers are also the ranking: SpinnerChestManager compares, sorts and saves by them. A saved
/// queue of 1,3,2 reads as COMMON, EPIC, RARE, and its highest is EPIC.
/// </summary>
public enum SpinnerChestType
{
    COMMON = 1,
    RARE = 2,
    EPIC = 3,
    LEGENDARY = 4,
    MYTHICAL = 5,
}

public enum ThreeButtonUpgradeType
{
    LAUNCHER = 0,
    SPINNER = 1,
    INCOME = 2,
}

/// <summary>The upgrades, as test tools call them.</summary>
public enum TestUpgradeTypes
{
    None = 0,
    Sling = 4,
    TopSpeed = 5,
    Acceleration = 6,
    Tuning = 7,
}

public enum TutorialType
{
    FirstTuning = 0,
    FirstUpgrade = 1,
    CompleteCar = 5,
    TabDependentTuning = 9,
    RaceButton = 23,
    RaceInsideInfo = 25,
    CompleteCar_B = 34,
    RivalRaceButton = 35,
    InventoryButtonForce = 36,
    InventoryInside = 37,
    SevenDayChallenge = 41,
    DungeonButton = 42,
    DungeonInsideInfo = 43,
    AutoPilotButton = 44,
    EnergySystem = 45,
    EnergySystemActivated = 46,
}

/// <summary>What the shop, quests and chests give.</summary>
public enum RewardType
{
    Gold = 0,
    Money = 1,
    X2Timer = 2,
    X5Timer = 3,
    X2AllProfit = 4,
    ChestCommon = 5,
    ChestRare = 6,
    ChestEpic = 7,
    ChestLegendary = 8,
    ChestMythic = 9,
    Wrench = 10,
    UpgradeCurrency = 11,
    PitStopCurrency = 12,
    RaceEventCurrency = 13,
    CommonItem = 26,
    RareItem = 27,
    EpicItem = 28,
    LegendaryItem = 29,
    PremiumMembership = 30,
    ChallengeXp = 32,
    PremiumPlusMembership = 33,
    NoAds = 34,
    AutoCoinX3 = 35,
    Energy = 36,
    DoubleBoost = 37,
    /// <summary>
    /// An unset RewardType is Gold, not None, so the absence of a reward must be assigned.
    /// </summary>
    None = 99,
}
