using System.Diagnostics;
using System.Text.Json;
using BrenvicV3;
using Sdk;

namespace KorvaneSDK;

/// <summary>The maker's own analytics. Its server also decides remote values and tags for this player.</summary>
/// <param name="generalServer">Says how long events wait in their queue.</param>
public sealed class Korvane(LocalAnalytics events, MakerServer server, MakerServer generalServer, Installation installation) : IAnalytics
{
    private const double LimitSeconds = 5;

    /// <summary>Of those who brought the player, as their platform names it.</summary>
    private static readonly string[] AttributionNames = ["TrackerToken", "TrackerName", "Network", "Campaign", "Adgroup", "Creative"];

    private readonly long madeAt = Stopwatch.GetTimestamp();
    private readonly KorvaneMetadata metadata = new(events, installation);

    /// <summary>Only raised when the server answered with values.</summary>
    public event Action<IReadOnlyDictionary<string, string>>? RemoteConfigFetched;

    public string Name => "Korvane";

    /// <summary>Null without an answer, and for players who take part in none.</summary>
    internal AssignedExperiment? Experiment { get; private set; }

    internal QueueTuning QueueTuning { get; } = new(events, generalServer, installation);

    public int SessionPlaytime => events.SessionPlaytime;

    /// <summary>Somebody outside who tells from which country this player asks. Null for nobody.</summary>
    public MakerServer? CountryLookup { get; init; }

    /// <summary>Whether the start also asks for remote values.</summary>
    public bool UsesRemoteConfig { get; init; }

    public async Task Start()
    {
        metadata.Tell();
        // Before any server is asked: a player may leave while one is silent.
        Report("KorvaneOpen", new Dictionary<string, string>
        {
            ["OpenTimeSeconds"] = Stopwatch.GetElapsedTime(madeAt).TotalSeconds.ToString("0.000", CultureInfo.InvariantCulture),
        });
        metadata.FindCountry(CountryLookup).Forget("Asking for this player's country");
        if (server.IsSet && UsesRemoteConfig)
            await FetchRemoteConfig();
    }

    public void Track(string name, IReadOnlyDictionary<string, string> parameters) => events.Track(name, parameters);

    /// <summary>The variants that this player has, so that events can be compared by them.</summary>
    public void SetAbGroups(string? first, string? second) => metadata.SetAbGroups(first, second);

    /// <summary>The country that the network of adverts sees this player in; empty when it doesn't tell.</summary>
    public void SetMediationCountry(string country) => metadata.SetMediationCountry(country);

    /// <summary>An advert was paid.</summary>
    public void TrackAdvert(AdRevenue revenue) => events.Track(AdRevenueReports.EventName, isUrgent: true, parameters: new Dictionary<string, string>
    {
        ["ADSource"] = revenue.AdPlatform,
        ["AdUnitIdentifier"] = revenue.AdUnitIdentifier,
        ["AdFormat"] = revenue.Format.ToString(),
        ["NetworkName"] = revenue.NetworkName,
        ["NetworkPlacement"] = revenue.NetworkPlacement,
        ["CreativeIdentifier"] = revenue.CreativeIdentifier,
        ["Placement"] = "",
        ["Revenue"] = revenue.Revenue.ToString(CultureInfo.InvariantCulture),
        ["RevenuePrecision"] = revenue.RevenuePrecision,
        ["DeviceID"] = installation.Id,
        ["Currency"] = "USD",
    });

    /// <summary>How this player came to the game. What isn't known is left out.</summary>
    public void TrackAttribution(IReadOnlyDictionary<string, string> attribution, AttributionIds ids)
    {
        var record = new Dictionary<string, string> { ["deviceId"] = installation.Id, ["platform"] = "desktop", ["appId"] = installation.AppName };
        Add("adId", ids.MeasurementPartnerId);
        foreach (var name in AttributionNames)
            Add(name, attribution.GetValueOrDefault(name));

        Add("idfa", ids.Idfa);
        Add("idfv", ids.Idfv);
        Add("mmpSdkVersion", ids.SdkVersion);
        Add("mediationCountry", metadata.MediationCountry);
        Report("KorvaneMmpInformation", record);

        void Add(string name, string? value)
        {
            if (!string.IsNullOrEmpty(value))
                record[name] = value;
        }
    }

    /// <summary>Asks which player this is, judging by what a thousand adverts like their first would earn. Null without an answer.</summary>
    public async Task<IReadOnlyDictionary<string, string>?> FetchUserTags(double cpm)
    {
        if (!server.IsSet)
            return null;

        var request = new { metadata = DescribePlayer(), tags = new[] { new { type = "cpm", value = cpm } } };
        var answer = await server.Post("config/tags", JsonSerializer.Serialize(request), LimitSeconds);
        return answer.IsSuccess ? ServerAnswers.ReadUserTags(answer.Body) : null;
    }

    /// <summary>An event of Korvane's own. It doesn't wait, and only developers hear of it besides the maker.</summary>
    private void Report(string name, Dictionary<string, string> parameters)
    {
        events.Track(name, parameters, isUrgent: true);
        BrenvicAPI.RaiseOnEventTrack(name, parameters);
    }

    private async Task FetchRemoteConfig()
    {
        var answer = await server.Post("config/parameters", JsonSerializer.Serialize(new { metadata = DescribePlayer() }), LimitSeconds);
        var decided = answer.IsSuccess ? ServerAnswers.ReadRemoteConfig(answer.Body) : null;
        var shown = decided?.Values.ToDictionary(entry => entry.Key, entry => Secrets.Hide(entry.Key, entry.Value));
        Report(shown is null ? "korvane_remote_config_failed" : "korvane_remote_config_fetched", new Dictionary<string, string>
        {
            ["body"] = shown is null ? "" : JsonSerializer.Serialize(shown),
            ["message"] = answer.Status.ToString(CultureInfo.InvariantCulture),
        });
        if (decided is null)
            return;

        Experiment = decided.Experiment;
        RemoteConfigFetched?.Invoke(decided.Values);
    }

    private object DescribePlayer() => new
    {
        platform = "desktop",
        appId = installation.AppName,
        deviceId = installation.Id,
        countryCode = metadata.MediationCountry is { Length: > 0 } country ? country : installation.System.Region,
        korvaneFirstBootBuildNumber = installation.FirstVersion,
        korvaneCurrentBootBuildNumber = installation.Version,
    };
}
