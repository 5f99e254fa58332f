namespace Game.Core;

/// <summary>
/// The game's diagnostics. Messages begin with their component in brackets, as in "[IdleBuild] spinner spawn failed.".
/// Warnings and errors always reach the engine's log; information only in development, since much of it comes every second.
/// </summary>
public static class GameLog
{
#if DEBUG
    private static bool enabled = true;
#else
    private static bool enabled;
#endif

    /// <summary>Ask this before building the text of frequent messages.</summary>
    public static bool IsEnabled => enabled;

    public static void SetEnabled(bool value) => enabled = value;

    public static void Info(string message)
    {
        if (enabled)
            Log.Info(message);
    }

    public static void Warning(string message) => Log.Warning(message);

    public static void Error(string message) => Log.Error(message);

    public static void Exception(Exception exception, string message = "Unexpected failure.") => Log.Error(message, exception);
}
