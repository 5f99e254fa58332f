using System.Text.Json;
using Engine.Platform;
using Engine.Preferences;
using OstrandSDK;
using Sdk;

namespace Tickwell;

/// <summary>Named countdowns that outlive the program and follow the server's time, such as that of the free chest.</summary>
public static class Stopwatch
{
    private const string SaveKey = "Quarlet-Stopwatch";

    /// <summary>The end of the year 9999.</summary>
    private const long LatestDate = 253_402_300_799_999;

    private static PreferenceStore? preferences;
    private static Dictionary<string, Watch> watches = [];

    static Stopwatch() => StaticState.OnReset(static () => (preferences, watches) = (null, []));

    /// <summary>Ask this first: before, there are no countdowns.</summary>
    public static bool IsInitialized => preferences is not null;

    public static bool TimeFetchedFromServer => Ostrand.TimeFetchedFromServer;

    /// <summary>Milliseconds since 1970, also when developers are in tomorrow.</summary>
    public static long Now => (long)(Ostrand.GetTime() - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Once <see cref="Ostrand"/> knows the time.</summary>
    public static void Start(PreferenceStore store)
    {
        preferences = store;
        if (TimeFetchedFromServer)
            Log.Info($"[Stopwatch] Synced server time: {Now}");

        watches = (StoredJson.Load<Dictionary<string, Watch?>>(store, SaveKey, "The countdowns") ?? [])
            .Where(static entry => IsSound(entry.Value)).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
        // Where the clock was set back since, a countdown would last for that much longer. It starts afresh instead.
        foreach (var (key, watch) in watches.Where(static entry => entry.Value.CreationDate > Now).ToList())
            Create(key, TimeSpan.FromMilliseconds(watch.EndDate - watch.CreationDate));
    }

    /// <summary>Replaces a countdown of the same name.</summary>
    public static Watch Create(string key, TimeSpan duration)
    {
        var now = Now;
        var watch = new Watch(key, now, now + (long)duration.TotalMilliseconds);
        watches[key] = watch;
        Save();
        return watch;
    }

    public static Watch Get(string key) => watches[key];

    public static bool TryGet(string key, [NotNullWhen(true)] out Watch? watch) => watches.TryGetValue(key, out watch);

    public static bool Has(string key) => watches.ContainsKey(key);

    public static void Delete(string key)
    {
        if (!TryDelete(key))
            throw new KeyNotFoundException($"Watch {key} not found.");
    }

    /// <summary>False where there is none.</summary>
    public static bool TryDelete(string key)
    {
        if (!watches.Remove(key))
            return false;

        Save();
        return true;
    }

    public static void DeleteAll()
    {
        watches.Clear();
        Save();
    }

    /// <summary>What is damaged may hold no date, or one that no time span reaches.</summary>
    private static bool IsSound(Watch? watch) => watch is { CreationDate: >= 0 and <= LatestDate, EndDate: >= 0 and <= LatestDate };

    private static void Save() => preferences?.SetString(SaveKey, JsonSerializer.Serialize(watches));
}
