using BrenvicV3;
using Engine.Platform;

namespace Managers.Ads;

/// <summary>Where screens ask for adverts. Each show ends exactly once, whatever becomes of the advert.</summary>
public static class AdService
{
    private static AdvertAnalytics? analytics;
    private static IAdIntervalResolver? interval;

    static AdService() => StaticState.OnReset(static () =>
        (analytics, interval, IsShowing, AutoRewarded, AutoInterstitial, AdsEnabled) = (null, null, false, false, false, true));

    /// <summary>For developers: every reward is earned at once, without an advert.</summary>
    public static bool AutoRewarded { get; set; }

    /// <summary>For developers: adverts that nobody asked for are over at once, and may come at any time.</summary>
    public static bool AutoInterstitial { get; set; }

    /// <summary>Whether adverts may come that nobody asked for.</summary>
    public static bool AdsEnabled { get; private set; } = true;

    /// <summary>From the request for an advert until the game may go on. Meanwhile there is no other.</summary>
    public static bool IsShowing { get; private set; }

    /// <summary>Called once the game's services stand. Before that no advert comes by itself, and none is counted.</summary>
    public static void Start(AdvertAnalytics advertAnalytics, IAdIntervalResolver intervalResolver)
    {
        (analytics, interval) = (advertAnalytics, intervalResolver);
        AdvertCommands.Register();
    }

    /// <summary>Until the game ends.</summary>
    public static void SetAdsEnabledOverride(bool enabled)
    {
        AdsEnabled = enabled;
        BrenvicAPI.HideBannerAd();
    }

    /// <summary>Whether it is time for an advert that nobody asked for.</summary>
    public static bool CanShowInterstitial() =>
        AdsEnabled && !IsShowing && (AutoInterstitial || (IsIntervalElapsed() && BrenvicAPI.IsInterstitialReady()));

    /// <summary>Ask this before offering something for an advert. The next one has to wait until the last is over.</summary>
    public static bool IsRewardedReady() => !IsShowing && (AutoRewarded || BrenvicAPI.IsRewardedReady());

    /// <summary>Ends when the game may go on, whether there was an advert or not.</summary>
    /// <param name="name">The advert, as the analytics name it.</param>
    /// <param name="place">The screen that the player leaves, likewise.</param>
    public static async Task ShowInterstitial(string name, string place)
    {
        if (!CanShowInterstitial())
            return;

        analytics?.SetContext(name, place);
        analytics?.Start(analytics.Interstitials);
        if (AutoInterstitial)
            Complete(isReal: false);
        else
        {
            await Show(BrenvicAPI.ShowInterstitialAd, end => new AdvertCallbacks
            {
                Paid = Pay,
                Success = () => Complete(isReal: true),
                DisplayFailed = end,
                Dismiss = end,
                Hidden = end,
            });
        }

        void Complete(bool isReal) => analytics?.End(analytics.Interstitials, isReal);
    }

    /// <summary>True when the player has earned the reward; false when there was no advert, it failed or was closed early.</summary>
    /// <param name="name">The offer, as the analytics name it.</param>
    /// <param name="place">The screen where it stands, likewise.</param>
    /// <param name="give">
    /// Gives the reward, and saves it. That happens as soon as it is earned, while the advert may still cover the game, so that nobody loses it
    /// who ends the game there. Whatever is to be seen has to wait until the advert is gone.
    /// </param>
    public static async Task<bool> ShowRewarded(string name, string place = "idle", Action? give = null)
    {
        if (!IsRewardedReady())
            return false;

        analytics?.SetContext(name, place);
        var isEarned = false;
        if (AutoRewarded)
            Complete(isReal: false);
        else
        {
            analytics?.Start(analytics.Rewarded);
            await Show(BrenvicAPI.ShowRewardedAd, end => new AdvertCallbacks
            {
                Paid = Pay,
                RewardReceived = () => Complete(isReal: true),
                DisplayFailed = end,
                Dismiss = end,
                Hidden = end,
            });
        }

        return isEarned;

        void Complete(bool isReal)
        {
            isEarned = true;
            give?.Invoke();
            analytics?.End(analytics.Rewarded, isReal);
            GameEvents.RewardedAdCompleted.Raise();
        }
    }

    private static void Pay(AdRevenue revenue) => analytics?.Pay(revenue);

    private static bool IsIntervalElapsed() => BrenvicAPI.AdvertCounters?.SecondsAfterLastAd > interval?.GetIntervalSeconds();

    private static async Task Show(Action<AdvertCallbacks> show, Func<Action, AdvertCallbacks> listen)
    {
        var end = new TaskCompletionSource();
        IsShowing = true;
        try
        {
            show(listen(() => end.TrySetResult()));
            await end.Task;
        }
        finally
        {
            IsShowing = false;
        }
    }
}
