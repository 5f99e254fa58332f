using System.Text.Json;
using System.Text.Json.Nodes;
using Sdk;

namespace KorvaneSDK;

/// <summary>Reads what the servers answer. What can't be read is reported and null.</summary>
internal static class ServerAnswers
{
    private const int LargestQueue = 1000;
    private const int LongestWaitSeconds = 3600;

    public static Dictionary<string, string>? ReadRemoteConfig(string body) => Read(body, "remote values", static json =>
    {
        var values = TextValues.Read(json.GetProperty("config"));
        if (FindExperiment(json) is { } name)
            values["experiment_name"] = name;

        return values;
    });

    public static Dictionary<string, string>? ReadUserTags(string body) =>
        Read(body, "user tags", static json => TextValues.Read(json.GetProperty("tags")));

    /// <param name="current">What the server doesn't name stays as it is.</param>
    public static QueueSettings? ReadQueueSettings(string body, QueueSettings current) => Read(body, "queue settings", json =>
    {
        var settings = json.GetProperty("initializationParameters");
        return new QueueSettings
        {
            Size = Math.Clamp(settings.GetProperty("queueSize").GetInt32(), 1, LargestQueue),
            Seconds = Math.Clamp(settings.GetProperty("windowTime").GetInt32(), 1, LongestWaitSeconds),
            PlaytimeSeconds = settings.TryGetProperty("playtimeInterval", out var interval)
                ? Math.Clamp(interval.GetInt32(), 0, LongestWaitSeconds)
                : current.PlaytimeSeconds,
            Endpoint = settings.TryGetProperty("baseAPI", out var name) && Enum.TryParse(name.ToString(), out KorvaneEndpointType endpoint) && Enum.IsDefined(endpoint)
                ? endpoint
                : current.Endpoint,
        };
    });

    /// <summary>Whether the server says that it has the events which it was sent.</summary>
    public static bool IsConfirmation(string body)
    {
        try
        {
            return JsonNode.Parse(body) is JsonObject answer && answer["received"]?.GetValueKind() == JsonValueKind.True;
        }
        catch (Exception exception) when (exception is JsonException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Two letters, such as "DE".</summary>
    public static string? ReadCountry(string body) => Read(body, "country", static json =>
        json.GetProperty("country").GetString() is [>= 'A' and <= 'Z', >= 'A' and <= 'Z'] country ? country : throw new FormatException("That is no country."));

    /// <summary>Most players take part in none, which servers say in several ways.</summary>
    private static string? FindExperiment(JsonElement json) =>
        json.TryGetProperty("experiments", out var experiments) && experiments.ValueKind == JsonValueKind.Array
        && experiments.EnumerateArray().FirstOrDefault() is { ValueKind: JsonValueKind.Object } first
        && first.TryGetProperty("experiment_key", out var key) && key.ValueKind == JsonValueKind.String
            ? key.GetString()
            : null;

    private static T? Read<T>(string body, string what, Func<JsonElement, T> read) where T : class
    {
        try
        {
            using var json = JsonDocument.Parse(body);
            return read(json.RootElement);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            Log.Warning($"The {what} of the server can't be read. The game goes on without them.", exception);
            return null;
        }
    }
}
