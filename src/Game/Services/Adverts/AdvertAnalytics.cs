using BrenvicV3;
using QuarletSDK.ParameterSystem;

namespace Managers.Ads;

/// <summary>The adverts of a format, as the analytics know them.</summary>
/// <param name="Token">Advertisers hear under it of each that was seen to its end. Blank, they hear nothing.</param>
public sealed record AdvertStory(string StartEvent, string EndEvent, GenericParameter<int> SessionCount, GenericParameter<int> TotalCount, string Token);

/// <summary>Counts adverts and what they earn, and reports them with the offer and the place that they belong to.</summary>
public sealed class AdvertAnalytics(
    GenericParameter<string> advertName,
    GenericParameter<string> advertPlace,
    GenericParameter<string> network,
    GenericParameter<double> revenue,
    GenericParameter<double> totalRevenue)
{
    private const string Unnamed = "default";

    public required AdvertStory Interstitials { get; init; }

    public required AdvertStory Rewarded { get; init; }

    /// <summary>What the next events are about. An offer without a name of its own goes on under the last one.</summary>
    public void SetContext(string name, string place)
    {
        advertPlace.Value = place;
        if (name != Unnamed || string.IsNullOrWhiteSpace(advertName.Value))
            advertName.Value = name;
    }

    public void Start(AdvertStory adverts) => BrenvicAPI.TrackEvent(adverts.StartEvent);

    public void Pay(AdRevenue paid)
    {
        (revenue.Value, network.Value) = (paid.Revenue, paid.NetworkName);
        totalRevenue.Value += paid.Revenue;
        SaveStore.SaveParameters();
    }

    /// <param name="isReal">False when a developer has left the advert out.</param>
    public void End(AdvertStory adverts, bool isReal)
    {
        adverts.SessionCount.Value++;
        adverts.TotalCount.Value++;
        SaveStore.SaveParameters();
        BrenvicAPI.TrackEvent(adverts.EndEvent);
        if (isReal && adverts.Token.Length > 0)
            BrenvicAPI.TrackMeasurementEvent(adverts.Token);
    }
}
