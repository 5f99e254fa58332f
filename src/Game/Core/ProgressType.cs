namespace QuestSystem;

/// <summary>What a quest counts, for one day. Saved by number: never renumber. Each has its title in the texts, as "Quest/UseLauncher".</summary>
public enum ProgressType
{
    None = 0,
    SpendMoney = 1,
    SpendGold = 2,
    UpgradeLauncher = 3,
    UpgradeSpinner = 4,
    UpgradeIncome = 5,

    /// <summary>Upgrades of all three kinds.</summary>
    UpgradeTotal = 6,

    Chest = 7,

    /// <summary>1 as soon as the player is there.</summary>
    DailyLogin = 8,

    /// <summary>In metres.</summary>
    DistanceTraveled = 9,

    /// <summary>The highest, in km/h as physics counts them. Players read less.</summary>
    ReachSpeed = 10,

    CompleteLevel = 11,
    RampJump = 12,
    UseLauncher = 13,

    /// <summary>In metres.</summary>
    FlyMeters = 14,

    /// <summary>How many, whatever they are worth.</summary>
    CollectCoin = 15,

    /// <summary>Adverts for the diamonds of the shop.</summary>
    GemAds = 16,

    /// <summary>Adverts that triple a reward.</summary>
    x3Ads = 17,

    /// <summary>Best distances that were beaten.</summary>
    HighScore = 18,

    /// <summary>In seconds.</summary>
    AirSecond = 19,
}
