namespace QuestSystem;

/// <summary>For what progress is counted. Only quests have any.</summary>
public enum ProgressUseType
{
    None = 0,
    Quest = 1,
    SevenDayChallenge = 3,
}

/// <param name="exact">The value takes the place of what there was. Otherwise it is added.</param>
/// <param name="levelID">See <see cref="SpinnerQuestProgressService.Get"/>.</param>
public delegate void QuestProgressUpdate(ProgressUseType useType, ProgressType type, double value, bool exact, int levelID = 0);

public static partial class SpinnerQuestEvents
{
    // Requests

    public static QuestProgressUpdate? UpdateProgressRequested { get; set; }

    /// <summary>As if the player had bought all upgrades today and opened many chests. For test tools, like the next.</summary>
    public static Action? CompleteAllQuestsRequested { get; set; }

    /// <summary>Begins the day once more.</summary>
    public static Action? ForceDailyReset { get; set; }

    /// <summary>Somebody who counts down to the next day has reached it.</summary>
    public static Action? DailyResetTimerElapsed { get; set; }

    // Questions

    /// <summary>With the level, see <see cref="SpinnerQuestProgressService.Get"/>.</summary>
    public static Func<ProgressUseType, ProgressType, int, double>? GetProgress { get; set; }

    /// <summary>In the order of their ids.</summary>
    public static Func<IReadOnlyList<Quest>>? GetActiveQuests { get; set; }

    /// <summary>The first that is done and whose reward waits.</summary>
    public static Func<Quest?>? GetClaimableQuest { get; set; }

    /// <summary>Some quest is left, done or not.</summary>
    public static Func<bool>? HasUnclaimedQuest { get; set; }

    public static Func<bool>? IsGroupRewardClaimable { get; set; }

    /// <summary>With the reward for all as it is now, after some waves.</summary>
    public static Func<SpinnerQuestGroupSettings>? GetActiveGroupSettings { get; set; }

    /// <summary>Ends the wave, and with the flag also gives the reward for all. False when a quest is missing; then nothing has changed.</summary>
    public static Func<bool, bool>? ClaimGroupReward { get; set; }

    public static Func<TimeSpan>? GetTimeUntilDailyReset { get; set; }
}
