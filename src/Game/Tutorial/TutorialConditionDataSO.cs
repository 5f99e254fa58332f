using Engine.Content;

namespace Tutorial.Scriptables;

/// <summary>What the player reads of features that are still to come, and of those that have just arrived.</summary>
public interface ITutorialConditions
{
    /// <summary>The level at which the feature that a tutorial explains unlocks; 0 for one that has none.</summary>
    int GetConditionValue(TutorialType type);

    /// <summary>The tutorial before which this one isn't shown.</summary>
    TutorialType GetDisplayDependency(TutorialType type);

    /// <summary>What a level brings, without what is introduced in its own way.</summary>
    List<TutorialType> GetTypesUnlockedAt(int value);

    TutorialVisualMapping? GetVisualMapping(TutorialType type);
}

/// <summary>How a newly unlocked feature is shown.</summary>
/// <param name="Sprite">One of content/icons.</param>
/// <param name="Description">The term of its caption.</param>
/// <param name="Position">From the middle of its place.</param>
public sealed record TutorialVisualMapping(string Sprite, string Description, Vector2 Position, Vector2 Size);

[SettingsFile("TutorialConditions")]
public sealed record TutorialConditionDataSO : ITutorialConditions
{
    public IReadOnlyDictionary<TutorialType, int> ConditionValues { get; init; } = new Dictionary<TutorialType, int>();

    public IReadOnlyDictionary<TutorialType, TutorialType> DisplayDependencies { get; init; } = new Dictionary<TutorialType, TutorialType>();

    public IReadOnlyDictionary<TutorialType, TutorialVisualMapping> TutorialSprites { get; init; } = new Dictionary<TutorialType, TutorialVisualMapping>();

    public int GetConditionValue(TutorialType type) => Find(ConditionValues, type, $"Tutorial condition for {type} not found.", 0);

    public TutorialType GetDisplayDependency(TutorialType type) =>
        Find(DisplayDependencies, type, $"Dependency for display not found for {type}.", TutorialType.FirstTuning);

    public List<TutorialType> GetTypesUnlockedAt(int value) =>
        [.. ConditionValues.Where(row => row.Value == value && row.Key is not (TutorialType.AutoPilotButton or TutorialType.EnergySystem)).Select(row => row.Key)];

    public TutorialVisualMapping? GetVisualMapping(TutorialType type) =>
        Find<TutorialVisualMapping?>(TutorialSprites!, type, $"Tutorial sprite for {type} not found.", null);

    private static T Find<T>(IReadOnlyDictionary<TutorialType, T> rows, TutorialType type, string complaint, T otherwise)
    {
        if (rows.TryGetValue(type, out var found))
            return found;

        GameLog.Warning(complaint);
        return otherwise;
    }
}
