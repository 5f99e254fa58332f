using Engine.Content;

namespace Tutorial.Scriptables;

/// <summary>How a newly unlocked feature is shown.</summary>
/// <param name="Sprite">One of content/icons.</param>
/// <param name="Description">The term of its caption.</param>
/// <param name="Position">From the middle of its place.</param>
public sealed record TutorialVisualMapping(string Sprite, string Description, Vector2 Position, Vector2 Size);

/// <summary>What the player reads of features that are still to come, and of those that have just arrived.</summary>
[SettingsFile("TutorialConditions")]
public sealed record TutorialConditionDataSO
{
    public IReadOnlyDictionary<TutorialType, int> ConditionValues { get; init; } = new Dictionary<TutorialType, int>();

    public IReadOnlyDictionary<TutorialType, TutorialVisualMapping> TutorialSprites { get; init; } = new Dictionary<TutorialType, TutorialVisualMapping>();

    /// <summary>The level at which the feature that a tutorial explains unlocks; 0 for one that has none.</summary>
    public int GetConditionValue(TutorialType type)
    {
        if (ConditionValues.TryGetValue(type, out var level))
            return level;

        GameLog.Warning($"Tutorial condition for {type} not found.");
        return 0;
    }
}
