using Engine.Platform;

namespace BrenvicV3;

/// <summary>
/// The maker's services for the whole game. Everything may be called at any time: before the start, and in tests without
/// services, values are empty and events go nowhere.
/// </summary>
public static class BrenvicAPI
{
    private static BrenvicMono? mono;

    static BrenvicAPI() => StaticState.OnReset(static () => (mono, GetParametersForEvent, EventTracked) = (null, null, null));

    /// <summary>An event on its way to the analytics, for those who show events.</summary>
    public static event Action<string, IReadOnlyDictionary<string, string>>? EventTracked;

    /// <summary>The game answers what an event carries at this moment.</summary>
    public static Func<string, IReadOnlyDictionary<string, string>>? GetParametersForEvent { get; set; }

    /// <summary>All platforms that the game waits for have started, or are given up. The boot goes on from here.</summary>
    public static bool IsInitialized => mono is { IsInitialized: true };

    public static RemoteValues Remote => mono?.Remote ?? RemoteValues.None;

    /// <summary>Tells players apart, and nothing else about them.</summary>
    public static string InstallationId => mono?.Installation.Id ?? "";

    /// <summary>Seconds of this session.</summary>
    public static int SessionPlaytime => mono?.Korvane.SessionPlaytime ?? 0;

    public static int SessionCount => mono?.Korvane.SessionCount ?? 0;

    /// <summary>Null without services.</summary>
    public static AdvertCounters? Adverts => mono?.Adverts;

    public static DebugEntries? Debug => mono?.Debug;

    /// <summary>Sends an event with the parameters that the game lists for it.</summary>
    public static void TrackEvent(string name)
    {
        if (GetParametersForEvent is { } ask)
            TrackCustomEvent(name, ask(name));
        else if (mono is not null)
            Log.Error($"Event '{name}' is lost, because nobody knows its parameters yet.");
    }

    public static void TrackCustomEvent(string name, IReadOnlyDictionary<string, string> parameters)
    {
        mono?.Track(name, parameters);
        EventTracked?.Invoke(name, parameters);
    }

    public static void AddDebugMethod(string name, Action method, string category = "") => mono?.Debug.Add(new DebugMethod(name, category, method));

    public static void AddDebugInfo(string name, Func<string> value, string title = "") => mono?.Debug.Add(new DebugInfo(name, title, value));

    internal static void Use(BrenvicMono started) => mono = started;
}
