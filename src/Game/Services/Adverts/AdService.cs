namespace Managers.Ads;

/// <summary>Where screens ask for adverts. There is no platform for them yet, so the answer is always "no advert".</summary>
public static class AdService
{
    /// <summary>Whether it is time for an advert that nobody asked for.</summary>
    public static bool CanShowInterstitial() => false;

    /// <summary>Ask this before offering something for an advert.</summary>
    public static bool IsRewardedReady() => false;

    /// <summary>Ends when the game may go on, whether there was an advert or not.</summary>
    public static Task ShowInterstitial(string name) => NoAdvert(name);

    /// <summary>True when the player has earned the reward; false when there was no advert, it failed or was closed early.</summary>
    public static Task<bool> ShowRewarded(string name) => NoAdvert(name);

    private static Task<bool> NoAdvert(string name)
    {
        GameLog.Info($"[AdService] There is no advert for '{name}'.");
        return Task.FromResult(false);
    }
}
