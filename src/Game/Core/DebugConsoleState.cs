using Engine.Platform;

namespace Game.Core;

/// <summary>Whether the console of the developers covers the game. Whoever opens and closes it says so here; the game then takes no input.</summary>
public static class DebugConsoleState
{
    static DebugConsoleState() => StaticState.OnReset(static () => IsDebugConsoleOpen = false);

    public static bool IsDebugConsoleOpen { get; set; }
}
