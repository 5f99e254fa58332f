namespace Game.Core;

public static partial class GameEvents
{
    // A run

    public static Action? WhirlixLaunched;
    public static Action? RampJumped;
    public static Action<double>? RunCoinCollected;

    /// <summary>With the id of the diamond.</summary>
    public static Action<string>? CollectableCollected;

    /// <summary>In metres, since the last report.</summary>
    public static Action<float>? RunDistanceAdvanced;

    /// <summary>In km/h.</summary>
    public static Action<float>? RunSpeedReported;

    /// <summary>In metres, since the last report.</summary>
    public static Action<float>? RunFlightDistanceAdvanced;

    /// <summary>In seconds, since the last report.</summary>
    public static Action<float>? RunAirTimeAdvanced;

    public static Action? HighScoreReached;
    public static Action? LevelCompleted;

    /// <summary>A run has ended, and its result isn't open yet.</summary>
    public static Action? RunEndFlowStarted;

    // Chests

    public static Action? ChestAreaEntered;
    public static Action? ChestOpening;
    public static Action? ChestAreaLeft;
    public static Action<SpinnerChestType>? ChestClaimed;

    // Boosts, upgrades, quests

    public static Action? AutoCoinX3Activated;

    /// <summary>The timer of a boost was started or got longer by what the player has won or bought.</summary>
    public static Action? TimedBoostGranted;

    /// <summary>Lets the button for more income look anew at what it can give.</summary>
    public static Action? IncomeBoostSetup;

    public static Action? IncomeBoostActivated;

    /// <summary>By how much it multiplies the coins of runs just now.</summary>
    public static float IncomeBoostMultiplier = 1;

    /// <summary>With the product of all running boosts.</summary>
    public static Action<float>? BoostMultiplierChanged;

    /// <summary>A text floats from one place to another: whether the income is boosted, and whether it overtakes those before it.</summary>
    public static Action<string, Transform, Transform, bool, bool>? IncomeTextRequested;

    public static Action<ThreeButtonUpgradeType>? UpgradePurchased;
    public static Action? PowerChanged;

    /// <summary>True while an upgrade is being shown on the model; buying waits.</summary>
    public static Action<bool>? UpgradePresentationBusyChanged;

    public static Action<Advert>? RewardedAdCompleted;

    /// <summary>False from the start of the main scene until the quests of the day are there.</summary>
    public static bool AreQuestsInitialized = true;

    public static float LauncherUpgradeFactor;
    public static float WhirlixUpgradeFactor;
    public static float IncomeUpgradeFactor;

    /// <summary>The product of the three factors. One that nobody has set counts as 1 from now on.</summary>
    public static float GetUpgradeFactorProduct()
    {
        LauncherUpgradeFactor = OneIfUnset(LauncherUpgradeFactor);
        WhirlixUpgradeFactor = OneIfUnset(WhirlixUpgradeFactor);
        IncomeUpgradeFactor = OneIfUnset(IncomeUpgradeFactor);
        return LauncherUpgradeFactor * WhirlixUpgradeFactor * IncomeUpgradeFactor;
    }

    private static float OneIfUnset(float factor) => factor == 0 ? 1 : factor;
}
