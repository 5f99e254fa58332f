namespace Game.Debug.Commands;

/// <summary>How a developer has left the debug console. It looks the same at the next start.</summary>
[SavedRecord("DebugConsoleHabits")]
public sealed record DebugConsoleHabits
{
    private const string Key = "DebugConsoleHabits";
    private const int MostUsedCount = 6;

    /// <summary>In pixels, as is <see cref="Size"/>. Zero before the console was first open.</summary>
    public Vector2 Place { get; set; }

    public Vector2 Size { get; set; }

    /// <summary>All others are folded.</summary>
    public HashSet<string> OpenGroups { get; init; } = [DebugConsoleWindow.MostUsedGroup, DebugConsole.MainGroup];

    /// <summary>How often each method was pressed.</summary>
    public Dictionary<string, int> Presses { get; init; } = [];

    public static DebugConsoleHabits Load() => SaveStore.LoadOrNew<DebugConsoleHabits>(Key);

    /// <summary>The methods that are pressed most.</summary>
    public IEnumerable<string> FindMostUsed() =>
        Presses.OrderByDescending(static entry => entry.Value).Take(MostUsedCount).Select(static entry => entry.Key);

    public void Save() => SaveStore.Save(Key, this);
}
