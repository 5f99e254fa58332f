using Engine.Platform;
using Sdk;

namespace BrenvicV3;

/// <summary>
/// The maker's services for the whole game. Everything may be called at any time: before the start, and in tests without
/// services, values are empty and events go nowhere.
/// </summary>
public static partial class BrenvicAPI
{
    static BrenvicAPI() => StaticState.OnReset(static () =>
    {
        (Mono, GetParametersForEvent) = (null, null);
        (OnEventTrack, OnMeasurementEventTrack, OnRemoteConfigFetched) = (null, null, null);
        (OnAnyAdRevenuePaidGlobal, OnBannerRevenuePaidGlobal) = (null, null);
        (OnInterstitialRevenuePaidGlobal, OnRewardedRevenuePaidGlobal) = (null, null);
    });

    internal static BrenvicMono? Mono { private get => field.OrNull(); set; }

    /// <summary>An event on its way to the analytics, for those who show events.</summary>
    public static event Action<string, IReadOnlyDictionary<string, string>>? OnEventTrack;

    /// <summary>The game answers what an event carries at this moment.</summary>
    public static Func<string, IReadOnlyDictionary<string, string>>? GetParametersForEvent { get; set; }

    /// <summary>All platforms that the game waits for have started, or are given up. The boot goes on from here.</summary>
    public static bool IsInitialized => Mono is { IsInitialized: true };

    /// <summary>Whether the log tells what the services do.</summary>
    public static bool IsDevModeEnabled => Mono is { IsDevMode: true };

    public static DebugEntries? Debug => Mono?.Debug;

    /// <summary>Sends an event with the parameters that the game lists for it.</summary>
    public static void TrackEvent(string name)
    {
        if (GetParametersForEvent is { } ask)
            TrackCustomEvent(name, ask(name));
        else if (Mono is not null)
            Log.Error($"[Brenvic] ERROR: Parameter dictionary is null on event request: {name}");
    }

    public static void TrackCustomEvent(string name, IReadOnlyDictionary<string, string> parameters)
    {
        Mono?.Track(name, parameters);
        RaiseOnEventTrack(name, parameters);
    }

    /// <summary>See <see cref="ICloudPlatform.RenewAuthToken"/>. Empty without services.</summary>
    public static async Task<string> RenewAuthToken() => Mono is { } mono ? await mono.Platforms.CloudPlatform.RenewAuthToken() : "";

    /// <summary>A line in the log that only developers see.</summary>
    public static void WriteLine(string message)
    {
        if (IsDevModeEnabled)
            Log.Info($"[Brenvic]: {message}");
    }

    /// <summary>The same, once the condition is met.</summary>
    public static void WriteLinePredicate(string message, Func<bool> condition)
    {
        if (Mono is { } mono)
            WriteLater(mono, message, condition).Forget("A line that waits for something");
    }

    public static void AddDebugMethod(string name, Action method, string category = "") => Mono?.Debug.Add(new DebugMethod(name, category, method));

    public static void AddDebugInfo(string name, Func<string> value, string title = "") => Mono?.Debug.Add(new DebugInfo(name, title, value));

    internal static void RaiseOnEventTrack(string name, IReadOnlyDictionary<string, string> parameters) => OnEventTrack.Raise(name, parameters);

    private static async Task WriteLater(BrenvicMono mono, string message, Func<bool> condition)
    {
        await mono.World.Tasks.Until(condition, mono.DestroyToken);
        WriteLine(message);
    }
}
