using Engine.Platform;
using Engine.Preferences;

namespace OstrandSDK;

/// <summary>
/// The one time for daily quests, energy and shops. Developers move it with an offset that is kept, to see what the game
/// does tomorrow.
/// </summary>
public static class Ostrand
{
    private const string OffsetKey = "Ostrand_TestDifference";

    /// <summary>Seconds. More than a hundred years is damaged data, and no date could hold it.</summary>
    private const double LongestOffset = 3.2e9;

    private static PreferenceStore? preferences;
    private static ServerClock? clock;
    private static TimeSpan offset;

    static Ostrand() => StaticState.OnReset(static () => (preferences, clock, offset) = (null, null, default));

    /// <summary>Ask this first: before, there is no time.</summary>
    public static bool IsInitialized => clock is not null;

    public static bool TimeFetchedFromServer => clock is { IsFromServer: true };

    public static void Start(ServerClock started, PreferenceStore store)
    {
        (preferences, clock) = (store, started);
        offset = double.TryParse(store.GetString(OffsetKey), CultureInfo.InvariantCulture, out var seconds) && Math.Abs(seconds) < LongestOffset
            ? TimeSpan.FromSeconds(seconds)
            : TimeSpan.Zero;
    }

    /// <summary>In UTC.</summary>
    public static DateTime GetTime() => clock is null ? DateTime.MinValue : clock.Now + offset;

    /// <summary>Daily things come back then.</summary>
    public static TimeSpan GetTimeUntilMidnight() => TimeSpan.FromDays(1) - GetTime().TimeOfDay;

    /// <summary>Moves the offset, also back.</summary>
    public static void Add(TimeSpan time)
    {
        offset += time;
        preferences?.SetString(OffsetKey, offset.TotalSeconds.ToString("0.00", CultureInfo.InvariantCulture));
    }

    /// <summary>Back to today, for a game that begins anew.</summary>
    public static void DeleteOffset() => Add(-offset);
}
