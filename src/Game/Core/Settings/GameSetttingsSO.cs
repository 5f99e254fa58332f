using System.Text.Json.Serialization;
using Engine.Content;
using Kestrun.Whirlix.Surface;
using RemoteConfig;
using Utilities;

namespace Scriptables;

/// <summary>
/// The game's global switches and rates. Test tools change the switches while the game runs; nothing of that is kept. A few rates
/// can be changed by the maker's servers.
/// </summary>
[SettingsFile("GameSettings/GameSettings")]
[UnusedFields(
    "logToggle", "qualityLevel", "levelMoneyMultiplier", "investorMoneyMultiplier", "spinnerIdleCurrencyTickInterval",
    "performanceBoostMultiplier", "staminaBoostMultiplier", "needHelpMinMilestoneIdExclusive", "needHelpStagnantRunStreak",
    "sessionOfferShowDelaySeconds", "sessionOfferShowIntervalSessions")]
public sealed record GameSetttingsSO
{
    private const float ShortestChestMinutes = 0.1f;
    private const float LongestChestMinutes = 60 * 24 * 30;
    private const float LongestExtraBoostSeconds = 60 * 60 * 24;

    /// <summary>For whoever tests the balance: there are no tutorials, and the log tells each new price of an upgrade.</summary>
    public bool TestMode { get; init; }

    public bool SkipTutorial { get; set; }

    public bool ShouldSkipTutorials => TestMode || SkipTutorial;

    public bool ShouldSkipUpgradePresentation { get; set; }

    /// <summary>Each of the three shows its window for developers from the start.</summary>
    public bool ShowSurfaceDebugOverlay { get; init; }

    public bool ShowQualityDebugOverlay { get; init; }

    public bool ShowHandlingSteerDebugOverlay { get; init; }

    /// <summary>A win leads to the same level again, played from its start.</summary>
    public bool IsLevelTestLoopForced { get; set; }

    public bool EnableLevelSegmentCulling { get; init; } = true;

    /// <summary>Puts the launcher there on the ground, x and z in metres, instead of at the start of the course.</summary>
    public Vector2? TestLauncherPosition { get; set; }

    /// <summary>Runs try a place. They bring what runs bring, but neither bests nor another level.</summary>
    public bool IsTrial => TestLauncherPosition is not null;

    /// <summary>With what the game begins.</summary>
    public GameMode DefaultMode { get; init; } = GameMode.Idle;

    /// <summary>How much of its length the loading bar fills in a second once all is loaded. Everybody only waits for it then.</summary>
    [From(0)]
    public float CompletedDisplaySpeedPerSecond { get; init; } = 0.55f;

    /// <summary>In this order one taps the hidden buttons of the settings, 0 to 3 from left to right, to be asked for the password.</summary>
    public IReadOnlyList<int> DebugButtonSequence { get; init; } = [2, 0, 3, 0];

    public float JoystickAreaSizeMultiplier { get; init; } = 1.5f;

    /// <summary>
    /// Every level begins with the offers, also one whose whirlix starts ready to be pulled. Otherwise its offers, messages and the guide wait until
    /// the player presses Back. After a run the offers come either way.
    /// </summary>
    public bool ShowUpgradeButtonsOnIdleOpen { get; init; } = true;

    /// <summary>Coins at the end of a run.</summary>
    public float SpinnerStopSoftCurrencyPerPathMeter { get; init; } = 0.01f;

    /// <summary>Shorter flights don't count.</summary>
    public float SpinnerAirBonusThresholdSeconds { get; init; } = 1;

    public float SpinnerAirBonusSoftCurrencyPerSecond { get; init; } = 1;

    public float SpinnerSurfaceFxMinSpeedKmh { get; init; } = 3;

    public float SpinnerSurfaceFxFullIntensitySpeedKmh { get; init; } = 100;

    /// <summary>Asphalt stays clean up to here.</summary>
    public float SpinnerAsphaltSurfaceFxMinSpeedKmh { get; init; } = 120;

    /// <summary>From this share of the ground on, 0 to 1, asphalt is what the whirlix runs on.</summary>
    public float SpinnerAsphaltSurfaceDominanceThreshold { get; init; } = 0.25f;

    /// <summary>The stars of a jump point along the take-off. Otherwise they keep the direction of the ramp.</summary>
    public bool AlignRampJumpParticlesToSpinner { get; init; }

    public bool EnableRampStunt { get; init; } = true;

    public bool EnableSimpleSpinnerCollider { get; init; }

    public QualityLevels SpinnerSpinBlurEnabledTiers { get; init; } = QualityLevels.All;

    public QualityLevels AForceEnabledTiers { get; init; } = QualityLevels.All & ~QualityLevels.Low;

    /// <summary>
    /// Players read a metre, and a percent of the way, only once it is complete, so that the finish stands for those who reach it. Otherwise they
    /// read the nearest.
    /// </summary>
    public bool CountsOnlyWholeMetres { get; init; }

    /// <summary>
    /// Players read the farthest metre of a run that had land, a rail or a bridge below it, and are paid for that. Otherwise it is the place of the
    /// whirlix, which a rail may lead back, and a fall or a lake takes some metres away.
    /// </summary>
    public bool CountsFarthestMetre { get; init; }

    /// <summary>Players read smaller speeds than physics counts, everywhere: on the gauge, on cards, in quests.</summary>
    public float DisplaySpeedVisualScale { get; init; } = 0.5f;

    /// <summary>As players read it; it fills the gauge.</summary>
    public float MaxDisplaySpeedKmh { get; init; } = 200;

    /// <summary>Diamonds for a level that is won.</summary>
    [From(0)]
    public int WinDiamonds { get; init; } = 3;

    /// <summary>Worth of the coin bundles in the shop, by the dearest next upgrade. 0 would sell nothing.</summary>
    [From(0.01)]
    public float ShopMoneyMultiplier { get; init; } = 1;

    /// <summary>Worth of a free chest, by the next upgrades of all kinds together.</summary>
    [From(0)]
    public double ChestMoneyMultiplier { get; init; } = 0.8;

    /// <summary>Worth of a quest that brings coins, by the cheapest next upgrade.</summary>
    [From(0)]
    public double QuestMoneyMultiplier { get; init; } = 1.05;

    /// <summary>No chest and no quest brings fewer coins.</summary>
    [From(0)]
    public double LeastRewardMoney { get; init; } = 20;

    /// <summary>Players see their wrenches and upgrade currency only once they have some.</summary>
    public bool HideEmptyCounters { get; init; }

    /// <summary>Of what runs earn, after an advert.</summary>
    [From(1.1)]
    public float SpinnerIncomeBoostMultiplier { get; init; } = 2;

    /// <summary>Of the income boost that follows an advert.</summary>
    [From(1)]
    public float IncomeBoostMinutes { get; init; } = 60;

    /// <summary>On top of that.</summary>
    public float RwAdDurationTimeSeconds { get; init; } = 60;

    /// <summary>
    /// The income boost has as much time left when its button is back as it had when the button went. So its hour only passes on the idle screen,
    /// and one advert counts for many runs. Otherwise the time passes at all times.
    /// </summary>
    public bool IncomeBoostRestsWhileHidden { get; init; } = true;

    /// <summary>Upgrades on the first level after which the boost is offered. Before that, players learn what coins and upgrades are.</summary>
    public int IncomeBoostMinLevel1UpgradeTotal { get; init; } = 7;

    /// <summary>
    /// What is left of a boost is added to the time that is bought or won. Otherwise that time takes its place, and the shop doesn't sell what would
    /// bring little more.
    /// </summary>
    public bool BoostTimesAddUp { get; init; }

    public float IdleChestCooldownMinutes { get; init; } = 15;

    /// <summary>Upgrades on the first level after which adverts may follow a run.</summary>
    public int StopScreenInterstitialMinLevel1UpgradeTotal { get; init; } = 30;

    /// <summary>Set when the services are there.</summary>
    [JsonIgnore]
    public IRemoteConfig? Remote { get; set; }

    public float GetAirBonusThresholdSeconds() => MathF.Max(0, SpinnerAirBonusThresholdSeconds);

    /// <summary>How players read the way of a run, on all screens and in the record.</summary>
    public int ToMetres(float distance) => Count(distance);

    /// <param name="part">Of the way to the finish, 0 to 1.</param>
    public int ToPercent(float part) => Count(part * 100);

    public float ToDisplaySpeed(float speed) => speed * MathF.Max(0, DisplaySpeedVisualScale);

    public float GetAirBonusSoftCurrencyPerSecond() => MathF.Max(0, SpinnerAirBonusSoftCurrencyPerSecond);

    public float GetAsphaltSurfaceDominanceThreshold() => Numbers.Clamp01(SpinnerAsphaltSurfaceDominanceThreshold);

    public float GetSurfaceFxMinSpeedKmh() => MathF.Max(0, SpinnerSurfaceFxMinSpeedKmh);

    public float GetSurfaceFxIntensity(float speedKmh) =>
        Numbers.RisingShare(GetSurfaceFxMinSpeedKmh(), MathF.Max(0, SpinnerSurfaceFxFullIntensitySpeedKmh), speedKmh);

    public float GetSurfaceFxIntensity(float speedKmh, WhirlixSurfaceType surface) =>
        surface.IsAsphaltFamily() && speedKmh < SpinnerAsphaltSurfaceFxMinSpeedKmh ? 0 : GetSurfaceFxIntensity(speedKmh);

    public (float DurationMinutes, float Multiplier) GetIncomeBoostSettings()
    {
        var extraSeconds = Math.Clamp(Read("rwAdDurationTime", RwAdDurationTimeSeconds), 0, LongestExtraBoostSeconds);
        return (IncomeBoostMinutes + (extraSeconds / 60), SpinnerIncomeBoostMultiplier);
    }

    public TimeSpan GetIdleChestCooldown() =>
        TimeSpan.FromMinutes(Math.Clamp(Read("idleChestCooldownMinutes", IdleChestCooldownMinutes), ShortestChestMinutes, LongestChestMinutes));

    public int GetStopScreenInterstitialMinLevel1UpgradeTotal()
    {
        var own = StopScreenInterstitialMinLevel1UpgradeTotal;
        return Math.Max(0, Remote?.GetValue("stopScreenInterstitialMinLevel1UpgradeTotal", own) ?? own);
    }

    private int Count(float amount) => (int)(CountsOnlyWholeMetres ? amount : MathF.Round(amount));

    /// <summary>The maker's servers may say otherwise.</summary>
    private float Read(string key, float own)
    {
        var value = Remote?.GetValue(key, own) ?? own;
        return float.IsFinite(value) ? value : own;
    }
}
