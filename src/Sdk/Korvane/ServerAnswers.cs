using System.Text.Json;
using System.Text.Json.Nodes;
using BrenvicV3;
using Sdk;

namespace KorvaneSDK;

/// <param name="Values">They also name the experiment.</param>
internal sealed record RemoteAnswer(IReadOnlyDictionary<string, string> Values, AssignedExperiment? Experiment);

/// <summary>Reads what the servers answer. What can't be read is reported and null.</summary>
internal static class ServerAnswers
{
    private const int LargestQueue = 1000;
    private const int LongestWaitSeconds = 3600;

    /// <summary>In letters. They are kept for ever, in a file that is often written.</summary>
    private const int LongestTags = 10_000;

    /// <summary>An experiment that can't be read costs none of the values.</summary>
    public static RemoteAnswer? ReadRemoteConfig(string body)
    {
        if (Read(body, "remote values", static json => TextValues.Read(json.GetProperty("config"))) is not { } values)
            return null;

        var experiment = Read(body, "experiments", FindExperiment);
        if (experiment is not null)
            values[RemoteValues.ExperimentKey] = experiment.Key;

        return new RemoteAnswer(values, experiment);
    }

    public static Dictionary<string, string>? ReadUserTags(string body) =>
        Read(body, "user tags", json => body.Length <= LongestTags
            ? TextValues.Read(json.GetProperty("tags"))
            : throw new FormatException("They are too long."));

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
            Endpoint = settings.TryGetProperty("baseAPI", out var name)
                && Enum.TryParse(name.ToString(), out KorvaneEndpointType endpoint) && Enum.IsDefined(endpoint)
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
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Two letters, such as "DE".</summary>
    public static string? ReadCountry(string body) => Read(body, "country", static json =>
        json.GetProperty("country").GetString() is [>= 'A' and <= 'Z', >= 'A' and <= 'Z'] country
            ? country
            : throw new FormatException("That is no country."));

    /// <summary>Most players take part in none, which servers say in several ways.</summary>
    private static AssignedExperiment? FindExperiment(JsonElement json)
    {
        if (!json.TryGetProperty("experiments", out var experiments) || experiments.ValueKind != JsonValueKind.Array
            || experiments.EnumerateArray().FirstOrDefault() is not { ValueKind: JsonValueKind.Object } first)
            return null;

        var texts = TextValues.Read(first);
        return Find("experiment_key") is { Length: > 0 } key
            ? new AssignedExperiment(key, Find("experiment_variant"), Find("experiment_id"), Find("experiment_type"))
            : null;

        string Find(string name) => texts.GetValueOrDefault(name, "");
    }

    private static T? Read<T>(string body, string what, Func<JsonElement, T?> read) where T : class
    {
        try
        {
            using var json = JsonDocument.Parse(body);
            return read(json.RootElement);
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or KeyNotFoundException or FormatException)
        {
            Log.Warning($"The {what} of the server can't be read. The game goes on without them. {Secrets.Explain(exception)}");
            return null;
        }
    }
}
