using BrenvicV3;
using Engine.Platform;

namespace Managers.Ads;

/// <summary>Where screens ask for adverts. Each show ends exactly once, whatever becomes of the advert.</summary>
public static class AdService
{
    private static bool isShowing;

    static AdService() => StaticState.OnReset(static () => (AutoRewarded, isShowing) = (false, false));

    /// <summary>For developers: every reward is earned at once, without an advert.</summary>
    public static bool AutoRewarded { get; set; }

    /// <summary>Whether it is time for an advert that nobody asked for.</summary>
    public static bool CanShowInterstitial() => !isShowing && BrenvicAPI.IsInterstitialReady();

    /// <summary>Ask this before offering something for an advert. The next one has to wait until the last is over.</summary>
    public static bool IsRewardedReady() => !isShowing && (AutoRewarded || BrenvicAPI.IsRewardedReady());

    /// <summary>Ends when the game may go on, whether there was an advert or not.</summary>
    public static async Task ShowInterstitial(string name)
    {
        if (!CanShowInterstitial())
            return;

        await Show(static end => BrenvicAPI.ShowInterstitialAd(new AdvertCallbacks { DisplayFailed = end, Dismiss = end, Hidden = end }));
    }

    /// <summary>True when the player has earned the reward; false when there was no advert, it failed or was closed early.</summary>
    /// <param name="name">The offer, as the analytics name it.</param>
    /// <param name="place">The screen where it stands, likewise.</param>
    public static async Task<bool> ShowRewarded(string name, string place = "idle")
    {
        if (!IsRewardedReady())
            return false;

        var isEarned = AutoRewarded;
        if (!isEarned)
        {
            await Show(end => BrenvicAPI.ShowRewardedAd(new AdvertCallbacks
            {
                RewardReceived = () => isEarned = true,
                DisplayFailed = end,
                Dismiss = end,
                Hidden = end,
            }));
        }

        return isEarned;
    }

    private static async Task Show(Action<Action> start)
    {
        var end = new TaskCompletionSource();
        isShowing = true;
        start(() => end.TrySetResult());
        await end.Task;
        isShowing = false;
    }
}
