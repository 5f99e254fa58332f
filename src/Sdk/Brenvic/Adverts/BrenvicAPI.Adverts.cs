using Sdk;

namespace BrenvicV3;

/// <summary>Adverts inside the game's own scenes, which don't come through the network of the others.</summary>
public enum InGameAdNetwork { Adverty, Admob }

public static partial class BrenvicAPI
{
    /// <summary>Any advert was paid. It comes before the event of its own format.</summary>
    public static event Action<AdRevenue>? OnAnyAdRevenuePaidGlobal;

    public static event Action<AdRevenue>? OnBannerRevenuePaidGlobal;

    public static event Action<AdRevenue>? OnInterstitialRevenuePaidGlobal;

    public static event Action<AdRevenue>? OnRewardedRevenuePaidGlobal;

    /// <summary>Asks for the next one. It also happens by itself, after the start and after each advert.</summary>
    public static void LoadInterstitialAd() => Mono?.Adverts.Interstitial.Load();

    /// <inheritdoc cref="LoadInterstitialAd"/>
    public static void LoadRewardedAd() => Mono?.Adverts.Rewarded.Load();

    public static void LoadBanner(Action? loadSuccess = null, Action? loadFailed = null) => Mono?.Adverts.Banner.Load(loadSuccess, loadFailed);

    public static bool IsInterstitialReady() => Mono is { Adverts.Interstitial.IsReady: true };

    public static bool IsRewardedReady() => Mono is { Adverts.Rewarded.IsReady: true };

    /// <summary>Ends with one of DisplayFailed, Hidden and Dismiss.</summary>
    public static void ShowInterstitialAd(AdvertCallbacks callbacks) => Show(callbacks, static adverts => adverts.Interstitial.Show);

    /// <inheritdoc cref="ShowInterstitialAd"/>
    public static void ShowRewardedAd(AdvertCallbacks callbacks) => Show(callbacks, static adverts => adverts.Rewarded.Show);

    public static void ShowBannerAd(AdvertCallbacks callbacks) => Show(callbacks, static adverts => adverts.Banner.Show);

    public static void HideBannerAd() => Mono?.Adverts.Banner.Hide();

    /// <summary>From now on nothing is shown while the condition is false.</summary>
    public static void AddInterstitialCondition(Func<bool> condition) => Mono?.Adverts.Interstitial.Conditions.Add(condition);

    public static void RemoveInterstitialCondition(Func<bool> condition) => Mono?.Adverts.Interstitial.Conditions.Remove(condition);

    /// <inheritdoc cref="AddInterstitialCondition"/>
    public static void AddRewardedCondition(Func<bool> condition) => Mono?.Adverts.Rewarded.Conditions.Add(condition);

    public static void RemoveRewardedCondition(Func<bool> condition) => Mono?.Adverts.Rewarded.Conditions.Remove(condition);

    /// <inheritdoc cref="AddInterstitialCondition"/>
    public static void AddBannerCondition(Func<bool> condition) => Mono?.Adverts.Banner.Conditions.Add(condition);

    public static void RemoveBannerCondition(Func<bool> condition) => Mono?.Adverts.Banner.Conditions.Remove(condition);

    /// <summary>Whether those who brought the player hear what adverts earn. Counts until the game ends.</summary>
    public static void DangerousSetAutoLogAdRevenueEvents(bool autoSendEnabled)
    {
        if (Mono is { } mono)
            mono.Adverts.Revenue.SendsToAttribution = autoSendEnabled;
    }

    /// <param name="revenue">In dollars.</param>
    public static void TrackInGameAdImpressionEvent(double revenue, InGameAdNetwork network) =>
        TrackCustomEvent(AdRevenueReports.EventName, new Dictionary<string, string>
        {
            ["AdFormat"] = "Immersive",
            ["NetworkName"] = network.ToString(),
            ["Revenue"] = revenue.ToString(CultureInfo.InvariantCulture),
            ["DeviceID"] = InstallationId,
        });

    internal static void RaiseRevenuePaid(AdRevenue revenue)
    {
        OnAnyAdRevenuePaidGlobal.Raise(revenue);
        var listeners = revenue.Format switch
        {
            AdvertFormat.Banner => OnBannerRevenuePaidGlobal,
            AdvertFormat.Interstitial => OnInterstitialRevenuePaidGlobal,
            _ => OnRewardedRevenuePaidGlobal,
        };
        listeners.Raise(revenue, $"On{revenue.Format}RevenuePaidGlobal");
    }

    private static void Show(AdvertCallbacks callbacks, Func<AdvertDesk, Action<AdvertCallbacks>> format)
    {
        if (Mono is { } mono)
            format(mono.Adverts)(callbacks);
        else
            callbacks.Dismiss?.Invoke();
    }
}
