using Engine.Platform;

namespace BrenvicV3;

/// <summary>
/// The maker's services behind one face: analytics events, remote values, experiments, adverts, debug entries. Everything
/// may be called at any time; before the start, and in tests without services, values are empty and events go nowhere.
/// </summary>
public static class BrenvicAPI
{
    private static BrenvicMono? mono;

    static BrenvicAPI() => StaticState.OnReset(static () => mono = null);

    /// <summary>All platforms that the game waits for have started, or are given up. The boot goes on from here.</summary>
    public static bool IsInitialized => mono is { IsInitialized: true };

    internal static void Use(BrenvicMono started) => mono = started;
}
