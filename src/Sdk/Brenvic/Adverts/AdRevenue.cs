/*
 * Carries the earnings of one advert from the network's report to those who count them. From
 * flattens a report into this record, and ToDictionary turns it into text for events. Revenue is
 * written in the invariant culture, so 0.0125 keeps its point on a device that writes decimal
 * commas.
 */
using Sdk;

namespace BrenvicV3;

/// <summary>What one advert has earned, and where it came from.</summary>
/// <param name="Revenue">In dollars.</param>
public sealed record AdRevenue(
    AdvertFormat Format,
    string AdPlatform,
    string AdUnitIdentifier,
    string NetworkName,
    string NetworkPlacement,
    string CreativeIdentifier,
    double Revenue,
    string RevenuePrecision,
    string WaterfallInfo)
{
    /// <summary>As events carry it.</summary>
    public IReadOnlyDictionary<string, string> ToDictionary() => new Dictionary<string, string>
    {
        ["adPlatform"] = AdPlatform,
        ["adUnitIdentifier"] = AdUnitIdentifier,
        ["adFormat"] = Format.ToString(),
        ["networkName"] = NetworkName,
        ["networkPlacement"] = NetworkPlacement,
        ["placement"] = "",
        ["creativeIdentifier"] = CreativeIdentifier,
        ["revenue"] = Revenue.ToString(CultureInfo.InvariantCulture),
        ["revenuePrecision"] = RevenuePrecision,
        ["waterfallInfo"] = WaterfallInfo,
    };

    internal static AdRevenue From(AdvertReport report, string platform)
    {
        // A report without details still gives a record: its texts are empty and its revenue is 0,
        // while format, platform and ad unit come from the report itself.
        var info = report.Info ?? new AdvertInfo("", "", "", 0, "", "");
        return new AdRevenue(
            report.Format, platform, report.AdUnit, info.Network, info.Placement, info.Creative, info.Revenue, info.RevenuePrecision, info.Waterfall);
    }
}
