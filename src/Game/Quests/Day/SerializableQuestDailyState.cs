namespace QuestSystem;

/// <summary>The quests of the last day that the player was there.</summary>
[SavedRecord("QuestSystem.SerializableQuestDailyState")]
public sealed record SerializableQuestDailyState
{
    /// <summary>In UTC. Null before the first day.</summary>
    public DateOnly? LastResetUtcDate { get; init; }

    /// <summary>How often all quests of the day were done.</summary>
    public int GroupWaveIndex { get; init => field = Math.Max(0, value); }

    public IReadOnlyList<int> SelectedQuestIds { get; init; } = [];

    /// <summary>In this wave, like the next.</summary>
    public IReadOnlyList<int> ClaimedQuestIds { get; init; } = [];

    /// <summary>Those that the analytics have heard of.</summary>
    public IReadOnlyList<int> ShownQuestIds { get; init; } = [];

    /// <summary>The reward for all, when no wave comes after this one.</summary>
    public bool IsGroupRewardClaimed { get; init; }
}
