using BrenvicV3;
using QuarletSDK.ParameterSystem;

namespace Managers.Ads;

/// <summary>Reports adverts with the offer and the place that they belong to, and what they earn.</summary>
public sealed class AdvertAnalytics(
    GenericParameter<string> advertName,
    GenericParameter<string> advertPlace,
    GenericParameter<string> network,
    GenericParameter<double> revenue,
    GenericParameter<double> totalRevenue)
{
    public required AdvertStory Interstitials { get; init; }

    public required AdvertStory Rewarded { get; init; }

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
