using System.Text.Json;
using Sdk;

namespace KorvaneSDK;

/// <summary>The maker's own analytics. Its server also decides remote values and tags for this player.</summary>
/// <param name="generalServer">Says how long events wait in their queue.</param>
public sealed class Korvane(INativeAnalytics native, MakerServer server, MakerServer generalServer, Installation installation) : IAnalytics
{
    private const double LimitSeconds = 5;
    private const double QueueLimitSeconds = 10;
    private const string Unassigned = "unassigned";

    private string? queueSettings;

    /// <summary>Only raised when the server answered with values.</summary>
    public event Action<IReadOnlyDictionary<string, string>>? RemoteConfigFetched;

    public string Name => "Korvane";

    public int SessionPlaytime => native.SessionPlaytime;

    public bool HasRemoteQueueSettings => generalServer.IsSet;

    public async Task Start()
    {
        SetAbGroups(null, null);
        if (!server.IsSet)
            return;

        var answer = await server.Post("config/parameters", JsonSerializer.Serialize(new { metadata = Metadata() }), LimitSeconds);
        var values = answer.IsSuccess ? ServerAnswers.ReadRemoteConfig(answer.Body) : null;
        TrackFetch(answer.Status, values);
        if (values is not null)
            RemoteConfigFetched?.Invoke(values);
    }

    public void Track(string name, IReadOnlyDictionary<string, string> parameters) => native.Track(name, parameters);

    /// <summary>The variants that this player has, so that events can be compared by them.</summary>
    public void SetAbGroups(string? first, string? second) => native.SetMetadata(new Dictionary<string, string>
    {
        ["deviceId"] = installation.Id,
        ["os"] = installation.System.OperatingSystem,
        ["deviceModel"] = installation.System.DeviceModel,
        ["isFirstBoot"] = installation.SessionCount == 1 ? "True" : "False",
        ["appIdentifier"] = installation.AppName,
        ["currentBootBuildNumber"] = installation.Version,
        ["korvaneFirstBootBuildNumber"] = installation.FirstVersion,
        ["countryCode"] = installation.System.Region,
        ["abgroup"] = first ?? Unassigned,
        ["abgroup_02"] = second ?? Unassigned,
    });

    /// <summary>Asks which player this is, judging by what a thousand adverts like their first would earn. Null without an answer.</summary>
    public async Task<IReadOnlyDictionary<string, string>?> FetchUserTags(double cpm)
    {
        if (!server.IsSet)
            return null;

        var request = new { metadata = Metadata(), tags = new[] { new { type = "cpm", value = cpm } } };
        var answer = await server.Post("config/tags", JsonSerializer.Serialize(request), LimitSeconds);
        return answer.IsSuccess ? ServerAnswers.ReadUserTags(answer.Body) : null;
    }

    /// <summary>Without an answer, or with the same one again, events go on waiting as they did.</summary>
    public async Task FetchQueueSettings()
    {
        var answer = await generalServer.Get($"general/batchConfig?appId={Uri.EscapeDataString(installation.AppName)}&version=2", QueueLimitSeconds);
        if (answer.IsSuccess && answer.Body != queueSettings && ServerAnswers.ReadQueueSettings(queueSettings = answer.Body) is { } settings)
            native.Use(settings);
    }

    private void TrackFetch(int status, Dictionary<string, string>? values)
    {
        var shown = values?.ToDictionary(entry => entry.Key, entry => Secrets.Hide(entry.Key, entry.Value));
        Track(shown is null ? "korvane_remote_config_failed" : "korvane_remote_config_fetched", new Dictionary<string, string>
        {
            ["body"] = shown is null ? "" : JsonSerializer.Serialize(shown),
            ["message"] = status.ToString(CultureInfo.InvariantCulture),
        });
    }

    private object Metadata() => new
    {
        platform = "desktop",
        appId = installation.AppName,
        deviceId = installation.Id,
        countryCode = installation.System.Region,
        korvaneFirstBootBuildNumber = installation.FirstVersion,
        korvaneCurrentBootBuildNumber = installation.Version,
    };
}
