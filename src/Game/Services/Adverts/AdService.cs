using Engine.Platform;

namespace Managers.Ads;

/// <summary>Where screens ask for adverts. There is no platform for them yet, so players never see one.</summary>
public static class AdService
{
    private static bool isShowing;

    static AdService() => StaticState.OnReset(static () => (Rewarded, isShowing) = (null, false));

    /// <summary>Shows the advert of a name and tells whether the player has earned the reward. Null while there is none.</summary>
    public static Func<string, Task<bool>>? Rewarded { get; set; }

    /// <summary>Whether it is time for an advert that nobody asked for.</summary>
    public static bool CanShowInterstitial() => false;

    /// <summary>Ask this before offering something for an advert. The next one has to wait until the last is over.</summary>
    public static bool IsRewardedReady() => Rewarded is not null && !isShowing;

    /// <summary>Ends when the game may go on, whether there was an advert or not.</summary>
    public static Task ShowInterstitial(string name)
    {
        ReportNone(name);
        return Task.CompletedTask;
    }

    /// <summary>True when the player has earned the reward; false when there was no advert, it failed or was closed early.</summary>
    /// <param name="name">The offer, as the analytics name it.</param>
    /// <param name="place">The screen where it stands, likewise.</param>
    public static async Task<bool> ShowRewarded(string name, string place = "idle")
    {
        if (Rewarded is not { } show || isShowing)
        {
            ReportNone(name);
            return false;
        }

        isShowing = true;
        try
        {
            return await show(name);
        }
        finally
        {
            isShowing = false;
        }
    }

    private static void ReportNone(string name) => GameLog.Info($"[AdService] There is no advert for '{name}'.");
}
