using System.Text.Json;
using Engine.Preferences;
using Sdk;

namespace OstrandSDK;

/// <summary>
/// The time of the maker's server, which the player can't change. It is asked for once and counts on by itself. Without an answer the
/// clock of the last start goes on, and only after a restart of the machine is the machine's own time believed.
/// </summary>
/// <param name="start">In UTC.</param>
public sealed class ServerClock(DateTime start, bool isFromServer = false)
{
    private const double LimitSeconds = 3;
    private const string SaveKey = "Ostrand_Clock";

    private readonly TimeSpan startedAt = SteadyTime.Now;

    public bool IsFromServer { get; } = isFromServer;

    public DateTime Now => start + (SteadyTime.Now - startedAt);

    /// <param name="machine">Tells the machine's own time.</param>
    public static async Task<ServerClock> Fetch(MakerServer server, PreferenceStore store, TimeProvider? machine = null)
    {
        var clock = server.IsSet && await server.Get("general/time", LimitSeconds) is { IsSuccess: true } answer && TryRead(answer.Body, out var time)
            ? new ServerClock(time, isFromServer: true)
            : new ServerClock(FindLast(store) ?? (machine ?? TimeProvider.System).GetUtcNow().UtcDateTime);
        clock.Keep(store);
        return clock;
    }

    private static DateTime? FindLast(PreferenceStore store) =>
        SteadyTime.MachineStart is { Length: > 0 } machineStart
        && StoredJson.Load<LastClock>(store, SaveKey, "The last clock") is { TimeAtZero.Year: >= 1970 and < 2100 } last
        && last.MachineStart == machineStart
            ? last.TimeAtZero + SteadyTime.Now
            : null;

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

    private void Keep(PreferenceStore store) =>
        store.SetString(SaveKey, JsonSerializer.Serialize(new LastClock(SteadyTime.MachineStart, start - startedAt)));

    /// <param name="TimeAtZero">When the steady time was 0.</param>
    private sealed record LastClock(string MachineStart, DateTime TimeAtZero);
}
