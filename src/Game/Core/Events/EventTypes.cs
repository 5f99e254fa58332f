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

public enum TestUpgradeTypes
{
    None = 0,
    Sling = 4,
    TopSpeed = 5,
    Acceleration = 6,
    Tuning = 7,
}
