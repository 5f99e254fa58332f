using Sdk;

namespace BrenvicV3;

/// <summary>
/// How many adverts this player has seen, and how many whole seconds ago; before the first one, since the services have started. All of it is 0
/// without services.
/// </summary>
public static partial class BrenvicAPI
{
    /// <summary>Of either format that covers the game.</summary>
    public static double SecondsAfterLastAd => Mono?.AdvertCounters.SecondsAfterLastAd ?? 0;

    public static double SecondsAfterLastInterstitialAd => Mono?.AdvertCounters.SecondsAfterLast(AdvertFormat.Interstitial) ?? 0;

    public static double SecondsAfterLastRewardedAd => Mono?.AdvertCounters.SecondsAfterLast(AdvertFormat.Rewarded) ?? 0;

    public static int SessionInterstitialCount => Mono?.AdvertCounters.SessionCount(AdvertFormat.Interstitial) ?? 0;

    public static int SessionRewardedCount => Mono?.AdvertCounters.SessionCount(AdvertFormat.Rewarded) ?? 0;

    /// <summary>Over all sessions.</summary>
    public static int TotalInterstitialCount => Mono?.AdvertCounters.TotalCount(AdvertFormat.Interstitial) ?? 0;

    /// <inheritdoc cref="TotalInterstitialCount"/>
    public static int TotalRewardedCount => Mono?.AdvertCounters.TotalCount(AdvertFormat.Rewarded) ?? 0;
}
