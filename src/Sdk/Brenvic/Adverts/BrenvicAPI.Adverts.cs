namespace BrenvicV3;

public static partial class BrenvicAPI
{
    /// <summary>Null without services.</summary>
    public static AdvertCounters? AdvertCounters => Mono?.AdvertCounters;

    /// <summary>Asks for the next one. It happens by itself after the start and after each advert.</summary>
    public static void LoadInterstitialAd() => Mono?.Adverts.Interstitial.Load();

    /// <inheritdoc cref="LoadInterstitialAd"/>
    public static void LoadRewardedAd() => Mono?.Adverts.Rewarded.Load();

    public static bool IsInterstitialReady() => Mono is { Adverts.Interstitial.IsReady: true };

    public static bool IsRewardedReady() => Mono is { Adverts.Rewarded.IsReady: true };

    public static void ShowInterstitialAd(AdvertCallbacks callbacks) => Show(Mono?.Adverts.Interstitial, callbacks);

    public static void ShowRewardedAd(AdvertCallbacks callbacks) => Show(Mono?.Adverts.Rewarded, callbacks);

    private static void Show(FullScreenAdverts? adverts, AdvertCallbacks callbacks)
    {
        if (adverts is null)
            callbacks.Dismiss?.Invoke();
        else
            adverts.Show(callbacks);
    }
}
