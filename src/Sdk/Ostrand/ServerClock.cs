using System.Text.Json;
using Sdk;

namespace OstrandSDK;

/// <summary>
/// The time of the maker's server, which the player can't change. It is asked for once and counts on by itself; without
/// an answer it starts with the time of this machine.
/// </summary>
/// <param name="start">In UTC.</param>
public sealed class ServerClock(DateTime start, bool isFromServer = false)
{
    private const double LimitSeconds = 3;

    private readonly TimeSpan startedAt = SteadyTime.Now;

    public bool IsFromServer { get; } = isFromServer;

    public DateTime Now => start + (SteadyTime.Now - startedAt);

    public static async Task<ServerClock> Fetch(MakerServer server)
    {
        if (server.IsSet && await server.Get("general/time", LimitSeconds) is { IsSuccess: true } answer && TryRead(answer.Body, out var time))
            return new ServerClock(time, isFromServer: true);

        return new ServerClock(DateTime.UtcNow);
    }

    /// <summary>The milliseconds since 1970 come as a number or as text.</summary>
    private static bool TryRead(string body, out DateTime time)
    {
        time = default;
        try
        {
            using var json = JsonDocument.Parse(body);
            if (!long.TryParse(json.RootElement.GetProperty("timestamp").ToString(), CultureInfo.InvariantCulture, out var milliseconds))
                return false;

            time = DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime;
            return time.Year is >= 2020 and < 2100;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or KeyNotFoundException or ArgumentOutOfRangeException)
        {
            Log.Warning($"The server's time can't be read: {exception.Message}");
            return false;
        }
    }
}
