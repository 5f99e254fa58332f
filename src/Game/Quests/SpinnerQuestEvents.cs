using Engine.Platform;

namespace QuestSystem;

/// <summary>What quests tell to whoever shows them.</summary>
public static class SpinnerQuestEvents
{
    static SpinnerQuestEvents() => StaticState.OnReset(static () =>
        (ProgressChanged, QuestClaimed, ActiveGroupChanged, RunProgressDeltasReady, HighlightProgressType) = (null, null, null, null, null));

    public static Action<ProgressType>? ProgressChanged { get; set; }

    /// <summary>Its reward is already the player's.</summary>
    public static Action<Quest>? QuestClaimed { get; set; }

    /// <summary>There are other quests than before: a day or a wave has begun.</summary>
    public static Action? ActiveGroupChanged { get; set; }

    /// <summary>The whirlix is back from a run that has brought some quests further, in the order of their ids.</summary>
    public static Action<IReadOnlyList<SpinnerQuestProgressDelta>>? RunProgressDeltasReady { get; set; }

    /// <summary>Points to what advances such quests, or no longer.</summary>
    public static Action<ProgressType, bool>? HighlightProgressType { get; set; }
}
