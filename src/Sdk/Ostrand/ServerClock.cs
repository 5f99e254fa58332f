using System.Text.Json;
using Engine.Preferences;
using Sdk;

namespace OstrandSDK;

/// <summary>
/// The time of the maker's server, which the player can't change. It is asked for once and counts on by itself. Without an answer the
/// clock of the last start goes on, and only after a restart of the machine is the machine's own time believed.
/// </summary>
/// <param name="start">In UTC.</param>
/// <param name="machine">Counts on in place of the steady time of this machine.</param>
public sealed class ServerClock(DateTime start, bool isFromServer = false, TimeProvider? machine = null)
{
    private const double LimitSeconds = 3;
    private const string SaveKey = "Ostrand_Clock";

    private readonly TimeSpan startedAt = Count(machine);

    public bool IsFromServer { get; } = isFromServer;

    public DateTime Now => start + (Count(machine) - startedAt);

    /// <param name="machine">Tells the machine's own time, and counts on.</param>
    public static async Task<ServerClock> Fetch(MakerServer server, PreferenceStore store, TimeProvider? machine = null)
    {
        var told = server.IsSet && await server.Get("general/time", LimitSeconds) is { IsSuccess: true } answer ? Read(answer.Body) : null;
        var start = told ?? FindLast(store) ?? (machine ?? TimeProvider.System).GetUtcNow().UtcDateTime;
        var clock = new ServerClock(start, isFromServer: told is not null, machine);
        clock.Keep(store);
        return clock;
    }

    private static TimeSpan Count(TimeProvider? machine) => machine?.GetElapsedTime(0) ?? SteadyTime.Now;

    private static DateTime? FindLast(PreferenceStore store) =>
        SteadyTime.MachineStart is { Length: > 0 } machineStart
        && StoredJson.Load<LastClock>(store, SaveKey, "The last clock") is { } last
        && last.MachineStart == machineStart && IsBelievable(last.TimeAtZero)
            ? last.TimeAtZero + SteadyTime.Now
            : null;

    /// <summary>The milliseconds since 1970 come as a number or as text.</summary>
    private static DateTime? Read(string body)
    {
        try
        {
            using var json = JsonDocument.Parse(body);
            var milliseconds = long.Parse(json.RootElement.GetProperty("timestamp").ToString(), CultureInfo.InvariantCulture);
            if (DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime is var time && IsBelievable(time))
                return time;
        }
        catch (Exception exception) when (exception
            is JsonException or InvalidOperationException or KeyNotFoundException
                or FormatException or OverflowException or ArgumentOutOfRangeException)
        {
            // It is as useless as a time in the wrong century.
        }

        Log.Warning("The server answers, but with no time that can be believed.");
        return null;
    }

    /// <summary>A clock that was never set shows a year long before the game.</summary>
    private static bool IsBelievable(DateTime time) => time.Year is >= 2020 and < 2100;

    private void Keep(PreferenceStore store) =>
        store.SetString(SaveKey, JsonSerializer.Serialize(new LastClock(SteadyTime.MachineStart, Now - SteadyTime.Now)));

    /// <param name="TimeAtZero">When the steady time was 0.</param>
    private sealed record LastClock(string MachineStart, DateTime TimeAtZero);
}
