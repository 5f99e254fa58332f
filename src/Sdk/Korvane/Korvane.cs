using System.Text.Json;
using Sdk;

namespace KorvaneSDK;

/// <summary>The maker's own analytics. Its server also decides remote values for this player.</summary>
public sealed class Korvane(INativeAnalytics native, MakerServer server, Installation installation) : IPlatform, IAnalytics
{
    private const double LimitSeconds = 5;
    private const string Unassigned = "unassigned";

    /// <summary>Only raised when the server answered with values.</summary>
    public event Action<IReadOnlyDictionary<string, string>>? RemoteConfigFetched;

    public string Name => "Korvane";

    public int SessionCount => native.SessionCount;

    public int SessionPlaytime => native.SessionPlaytime;

    public async Task Start()
    {
        SetAbGroups(null, null);
        if (!server.IsSet)
            return;

        var answer = await server.Post("config/parameters", Request(), LimitSeconds);
        if (answer.IsSuccess && TryRead(answer.Body, out var values))
            RemoteConfigFetched?.Invoke(values);
    }

    public void Track(string name, IReadOnlyDictionary<string, string> parameters) => native.Track(name, parameters);

    /// <summary>The variants that this player has, so that events can be compared by them.</summary>
    public void SetAbGroups(string? first, string? second) => native.SetMetadata(new Dictionary<string, string>
    {
        ["deviceId"] = installation.Id,
        ["os"] = installation.System.OperatingSystem,
        ["deviceModel"] = installation.System.DeviceModel,
        ["isFirstBoot"] = native.SessionCount == 1 ? "True" : "False",
        ["appIdentifier"] = installation.AppName,
        ["currentBootBuildNumber"] = installation.Version,
        ["korvaneFirstBootBuildNumber"] = installation.FirstVersion,
        ["countryCode"] = installation.System.Region,
        ["abgroup"] = first ?? Unassigned,
        ["abgroup_02"] = second ?? Unassigned,
    });

    private static bool TryRead(string body, out Dictionary<string, string> values)
    {
        values = [];
        try
        {
            using var json = JsonDocument.Parse(body);
            values = TextValues.Read(json.RootElement.GetProperty("config"));
            if (json.RootElement.TryGetProperty("experiments", out var experiments) && experiments.EnumerateArray().FirstOrDefault() is { ValueKind: JsonValueKind.Object } first)
                values["experiment_name"] = first.GetProperty("experiment_key").ToString();

            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or KeyNotFoundException)
        {
            Log.Error("The remote values can't be read. The game goes on without them.", exception);
            return false;
        }
    }

    private string Request() => JsonSerializer.Serialize(new
    {
        metadata = new
        {
            platform = "desktop",
            appId = installation.AppName,
            deviceId = installation.Id,
            countryCode = installation.System.Region,
            korvaneFirstBootBuildNumber = installation.FirstVersion,
            korvaneCurrentBootBuildNumber = installation.Version,
        },
    });
}
