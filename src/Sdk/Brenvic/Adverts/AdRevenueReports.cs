/*
 * Passes one advert's revenue to each service in turn, then raises it as an event of the API. Only
 * attribution can be switched off; the others are told each time.
 */
using Sdk;

namespace BrenvicV3;

/// <summary>Tells everybody who counts money what an advert has earned.</summary>
internal sealed class AdRevenueReports(PlatformSet platforms, bool sendsToAttribution)
{
    public const string EventName = "ad_impression";

    /// <summary>Whether those who brought the player hear of it too.</summary>
    public bool SendsToAttribution { get; set; } = sendsToAttribution;

    /// <summary>
    /// The switch is read at each call, so a change counts from the next advert on.
    /// </summary>
    public void Report(AdRevenue revenue)
    {
        if (SendsToAttribution)
            platforms.Attribution.Tell(EventName, attribution => attribution.TrackAdRevenue(revenue));

        platforms.SecondaryAnalytics.Tell(EventName, analytics => analytics.TrackAdvert(revenue));
        // This one gets a plain event with its own key names, and the currency beside the value
        // because the amount is in dollars.
        platforms.CloudPlatform.Tell(EventName, analytics => analytics.Track(EventName, new Dictionary<string, string>
        {
            ["ad_platform"] = revenue.AdPlatform,
            ["ad_source"] = revenue.NetworkName,
            ["ad_unit_name"] = revenue.AdUnitIdentifier,
            ["ad_format"] = revenue.Format.ToString(),
            ["value"] = revenue.Revenue.ToString(CultureInfo.InvariantCulture),
            ["currency"] = "USD",
        }));
        platforms.Korvane.Tell(EventName, analytics => analytics.TrackAdvert(revenue));
        BrenvicAPI.RaiseOnEventTrack(EventName, revenue.ToDictionary());
    }
}
