using BrenvicV3;
using Engine.Platform;

namespace Managers.Ads;

/// <summary>Where screens ask for adverts. Each show ends exactly once, whatever becomes of the advert.</summary>
public static class AdService
{
    private static AdvertAnalytics? analytics;
    private static IAdIntervalResolver? interval;

    static AdService() => StaticState.OnReset(static () =>
    {
        (analytics, interval, IsShowing, AutoRewarded, AutoInterstitial, AdsEnabled) = (null, null, false, false, false, true);
        (InterstitialStarting, InterstitialClosed, RewardedStarting, RewardedClosed) = (null, null, null, null);
    });

    /// <summary>An advert that nobody asked for is on its way. One <see cref="InterstitialClosed"/> follows, whatever becomes of it.</summary>
    public static event Action? InterstitialStarting;

    public static event Action? InterstitialClosed;

    /// <summary>An advert for a reward is on its way. One <see cref="RewardedClosed"/> follows, whatever becomes of it.</summary>
    public static event Action? RewardedStarting;

    public static event Action? RewardedClosed;

    /// <summary>For developers: every reward is earned at once, without an advert.</summary>
    public static bool AutoRewarded { get; set; }

    /// <summary>For developers: adverts that nobody asked for are over at once, and may come at any time.</summary>
    public static bool AutoInterstitial { get; set; }

    /// <summary>Whether adverts may come that nobody asked for.</summary>
    public static bool AdsEnabled { get; private set; } = true;

    /// <summary>From the request for an advert until the game may go on. Meanwhile there is no other.</summary>
    public static bool IsShowing { get; private set; }

    /// <summary>Called once the game's services stand. Before that no advert is counted.</summary>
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

    /// <summary>The last advert is long enough ago.</summary>
    public static bool IsIntervalElapsed() => BrenvicAPI.SecondsAfterLastAd > GetIntervalSeconds();

    /// <summary>How long after any advert the next one may come by itself.</summary>
    public static float GetIntervalSeconds() => interval?.GetIntervalSeconds() ?? AdIntervalResolver.DefaultSeconds;

    /// <summary>Whether it is time for an advert that nobody asked for.</summary>
    public static bool CanShowInterstitial() =>
        AdsEnabled && !IsShowing && (AutoInterstitial || (IsIntervalElapsed() && BrenvicAPI.IsInterstitialReady()));

    /// <summary>Ask this before offering something for an advert. The next one has to wait until the last is over.</summary>
    public static bool IsRewardedReady() => !IsShowing && (AutoRewarded || BrenvicAPI.IsRewardedReady());

    /// <summary>Ends when the game may go on, whether there was an advert or not.</summary>
    /// <param name="place">The screen that the player leaves, as the analytics name it.</param>
    public static async Task ShowInterstitial(Advert advert, string place)
    {
        if (!CanShowInterstitial())
        {
            if (AdsEnabled && IsIntervalElapsed())
                BrenvicAPI.WriteLine("Interstitial not ready!.");

            return;
        }

        analytics?.SetContext(advert, place);
        InterstitialStarting.Raise();
        try
        {
            analytics?.Interstitials.Start();
            if (AutoInterstitial)
                analytics?.Interstitials.End(isReal: false);
            else
                await Show(BrenvicAPI.ShowInterstitialAd, success: static () => analytics?.Interstitials.End(isReal: true));
        }
        finally
        {
            InterstitialClosed.Raise();
        }
    }

    /// <summary>True when the player has earned the reward; false when there was no advert, it failed or was closed early.</summary>
    /// <param name="place">The screen where it is offered, as the analytics name it.</param>
    /// <param name="give">
    /// Gives the reward, and saves it. That happens as soon as it is earned, while the advert may still cover the game, so that whoever ends
    /// the game there keeps it. Whatever is to be seen has to wait until the advert is gone.
    /// </param>
    public static async Task<bool> ShowRewarded(Advert advert, string place = "idle", Action? give = null)
    {
        if (!IsRewardedReady())
            return false;

        analytics?.SetContext(advert, place);
        var isEarned = false;
        RewardedStarting.Raise();
        try
        {
            if (AutoRewarded)
                Complete(isReal: false);
            else
            {
                analytics?.Rewarded.Start();
                await Show(BrenvicAPI.ShowRewardedAd, reward: () => Complete(isReal: true));
            }
        }
        finally
        {
            RewardedClosed.Raise();
        }

        return isEarned;

        void Complete(bool isReal)
        {
            give?.Invoke();
            isEarned = true;
            analytics?.Rewarded.End(isReal);
            GameEvents.RewardedAdCompleted.Raise(advert);
        }
    }

    private static async Task Show(Action<AdvertCallbacks> show, Action? success = null, Action? reward = null)
    {
        var isOver = new TaskCompletionSource();
        IsShowing = true;
        try
        {
            show(new AdvertCallbacks
            {
                Paid = static revenue => analytics?.Pay(revenue),
                Success = success,
                RewardReceived = reward,
                DisplayFailed = End,
                Dismiss = End,
                Hidden = End,
            });
            await isOver.Task;
        }
        finally
        {
            IsShowing = false;
        }

        void End() => isOver.TrySetResult();
    }
}
