using System.Text.Json;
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

    public static QueueSettings? ReadQueueSettings(string body) => Read(body, "queue settings", static json =>
    {
        var settings = json.GetProperty("initializationParameters");
        return new QueueSettings(
            Math.Clamp(settings.GetProperty("queueSize").GetInt32(), 1, LargestQueue),
            Math.Clamp(settings.GetProperty("windowTime").GetInt32(), 1, LongestWaitSeconds));
    });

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
