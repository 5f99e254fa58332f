using BrenvicV3;
using Game.Services;
using QuarletSDK.ParameterSystem;

namespace Managers.Ads;

/// <summary>Reports adverts with the offer and the place that they belong to, and what they earn.</summary>
public sealed class AdvertAnalytics(
    ServiceAddresses installation,
    [Inject("adName")] GenericParameter<string> advertName,
    [Inject("adPlace")] GenericParameter<string> advertPlace,
    [Inject("adNetwork")] GenericParameter<string> network,
    [Inject("adRevenue")] GenericParameter<double> revenue,
    [Inject("cumulativeAdRevenue")] GenericParameter<double> totalRevenue,
    [Inject("sessionInterstitialCount")] GenericParameter<int> sessionInterstitials,
    [Inject("totalInterstitialCount")] GenericParameter<int> totalInterstitials,
    [Inject("sessionRewardedCount")] GenericParameter<int> sessionRewarded,
    [Inject("totalRewardedCount")] GenericParameter<int> totalRewarded)
{
    public AdvertStory Interstitials { get; } =
        new("intAdStart", "intAdComp", sessionInterstitials, totalInterstitials, installation.InterstitialToken);

    public AdvertStory Rewarded { get; } = new("rwAdStart", "rwAdComp", sessionRewarded, totalRewarded, installation.RewardedToken);

    /// <summary>What the next events are about.</summary>
    public void SetContext(Advert advert, string place) => (advertName.Value, advertPlace.Value) = (advert.ToString(), place);

    public void Pay(AdRevenue paid)
    {
        (revenue.Value, network.Value) = (paid.Revenue, paid.NetworkName);
        totalRevenue.Value += paid.Revenue;
        SaveStore.SaveParameters();
    }
}

/// <summary>Counts and reports the adverts of a format.</summary>
/// <param name="token">Advertisers hear under it of each that was seen to its end. Blank, they hear nothing.</param>
public sealed class AdvertStory(
    string startEvent, string endEvent, GenericParameter<int> sessionCount, GenericParameter<int> totalCount, string token)
{
    public void Start() => BrenvicAPI.TrackEvent(startEvent);

    /// <param name="isReal">False when a developer has left the advert out.</param>
    public void End(bool isReal)
    {
        sessionCount.Value++;
        totalCount.Value++;
        SaveStore.SaveParameters();
        BrenvicAPI.TrackEvent(endEvent);
        if (isReal && token.Length > 0)
            BrenvicAPI.TrackMeasurementEvent(token);
    }
}
