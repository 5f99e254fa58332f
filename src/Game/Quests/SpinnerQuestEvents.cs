using Engine.Platform;

namespace QuestSystem;

/// <summary>
/// Where quests meet those who show them, and everything that no container hands the quests to. Questions are answered, and requests carried out, by
/// <see cref="SpinnerQuestEventAnswers"/>.
/// </summary>
public static partial class SpinnerQuestEvents
{
    static SpinnerQuestEvents() => StaticState.OnReset(static () =>
    {
        foreach (var member in typeof(SpinnerQuestEvents).GetProperties())
            member.SetValue(null, null);
    });

    public static Action<ProgressType>? ProgressChanged { get; set; }

    /// <summary>A day begins at 0, or what counts on a level of its own is now that of another level.</summary>
    public static Action? ProgressInitialized { get; set; }

    /// <summary>A day has begun. Its quests come in a moment.</summary>
    public static Action? DailyQuestsReset { get; set; }

    /// <summary>There are other quests than before: a day or a wave has begun. With the number of their group, as in all that tell of one.</summary>
    public static Action<int>? ActiveGroupChanged { get; set; }

    /// <summary>Its reward is already the player's.</summary>
    public static Action<Quest>? QuestClaimed { get; set; }

    /// <summary>All quests are claimed, and the reward for all waits.</summary>
    public static Action<int>? GroupRewardReady { get; set; }

    /// <summary>It is already the player's, unless whoever claimed it gives it.</summary>
    public static Action<int>? GroupRewardClaimed { get; set; }

    public static Action? RunStarted { get; set; }

    /// <summary>The whirlix is back on its launcher.</summary>
    public static Action? RunReturnedToIdle { get; set; }

    /// <summary>True from a launch on: what advances quests meanwhile is told when the whirlix is back.</summary>
    public static Action<bool>? RunProgressCaptureChanged { get; set; }

    /// <summary>The whirlix is back from a run that has brought some quests further, in the order of their ids.</summary>
    public static Action<IReadOnlyList<SpinnerQuestProgressDelta>>? RunProgressDeltasReady { get; set; }

    /// <summary>Points to what advances such quests, or no longer.</summary>
    public static Action<ProgressType, bool>? HighlightProgressType { get; set; }
}
