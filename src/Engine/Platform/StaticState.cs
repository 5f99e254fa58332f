namespace Engine.Platform;

/// <summary>
/// Gives the few static facades their first values back, so that a second game can start in the same process. A class
/// with static state registers its reset in its static constructor.
/// </summary>
public static class StaticState
{
    private static readonly List<Action> Resets = [];

    public static void OnReset(Action reset)
    {
        lock (Resets)
            Resets.Add(reset);
    }

    /// <summary>Each host calls this before its first start-up hook.</summary>
    public static void Reset()
    {
        Action[] resets;
        lock (Resets)
            resets = [.. Resets];

        foreach (var reset in resets)
            reset();
    }
}
