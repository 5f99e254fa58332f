/*
 * Connects the static delegates of SpinnerQuestEvents to the quest services, from construction
 * until Dispose. Requests go on to the progress counts or the day, questions are read from the
 * services at the moment they are asked, and a claim of the group reward goes straight to the
 * claim handler. It keeps no quest state of its own.
 */
namespace QuestSystem;

/// <summary>Answers the questions on <see cref="SpinnerQuestEvents"/>, and carries out what is requested there.</summary>
public sealed class SpinnerQuestEventAnswers : IDisposable
{
    private readonly SpinnerQuestDatabaseSO database;
    private readonly SpinnerQuestManager quests;
    private readonly QuestDay day;
    private readonly SpinnerQuestProgressService progress;
    private readonly SpinnerQuestClaimHandler claims;

    public SpinnerQuestEventAnswers(
        SpinnerQuestDatabaseSO database,
        SpinnerQuestManager quests,
        QuestDay day,
        SpinnerQuestProgressService progress,
        SpinnerQuestClaimHandler claims)
    {
        (this.database, this.quests, this.day, this.progress, this.claims) = (database, quests, day, progress, claims);
        // These are static multicast delegates: a second living instance would add progress twice,
        // and of several answers a caller gets only the last.
        SpinnerQuestEvents.UpdateProgressRequested += UpdateProgress;
        SpinnerQuestEvents.CompleteAllQuestsRequested += CompleteAll;
        SpinnerQuestEvents.ForceDailyReset += day.Begin;
        SpinnerQuestEvents.DailyResetTimerElapsed += day.BeginIfOver;
        SpinnerQuestEvents.GetProgress += GetProgress;
        SpinnerQuestEvents.GetActiveQuests += GetActiveQuests;
        SpinnerQuestEvents.GetClaimableQuest += GetClaimableQuest;
        SpinnerQuestEvents.HasUnclaimedQuest += HasUnclaimedQuest;
        SpinnerQuestEvents.IsGroupRewardClaimable += IsGroupRewardClaimable;
        SpinnerQuestEvents.GetActiveGroupSettings += GetActiveGroupSettings;
        // The default of the method's parameter doesn't carry over to a delegate, so callers must
        // pass the flag.
        SpinnerQuestEvents.ClaimGroupReward += claims.TryClaimGroupReward;
        SpinnerQuestEvents.GetTimeUntilDailyReset += GetTimeUntilDailyReset;
    }

    public void Dispose()
    {
        // Each subscription above needs its counterpart here, or the static delegate keeps this
        // object alive and calls it. Removal matches by method and target, which a fresh lambda
        // wouldn't. Removing from a delegate that was reset to null does nothing.
        SpinnerQuestEvents.UpdateProgressRequested -= UpdateProgress;
        SpinnerQuestEvents.CompleteAllQuestsRequested -= CompleteAll;
        SpinnerQuestEvents.ForceDailyReset -= day.Begin;
        SpinnerQuestEvents.DailyResetTimerElapsed -= day.BeginIfOver;
        SpinnerQuestEvents.GetProgress -= GetProgress;
        SpinnerQuestEvents.GetActiveQuests -= GetActiveQuests;
        SpinnerQuestEvents.GetClaimableQuest -= GetClaimableQuest;
        SpinnerQuestEvents.HasUnclaimedQuest -= HasUnclaimedQuest;
        SpinnerQuestEvents.IsGroupRewardClaimable -= IsGroupRewardClaimable;
        SpinnerQuestEvents.GetActiveGroupSettings -= GetActiveGroupSettings;
        SpinnerQuestEvents.ClaimGroupReward -= claims.TryClaimGroupReward;
        SpinnerQuestEvents.GetTimeUntilDailyReset -= GetTimeUntilDailyReset;
    }

    /// <summary>
    /// None and SevenDayChallenge are logged and refused: updates are then dropped, and reads give
    /// 0.
    /// </summary>
    private static bool IsKnown(ProgressUseType useType)
    {
        if (useType != ProgressUseType.Quest)
            GameLog.Error("Use Type Not Found");

        return useType == ProgressUseType.Quest;
    }

    private void UpdateProgress(ProgressUseType useType, ProgressType type, double value, bool exact, int levelID)
    {
        if (!IsKnown(useType))
            return;

        // With a count of 30, a value of 5 leaves 5 when exact, otherwise 35.
        if (exact)
            progress.Set(type, value, levelID);
        else
            progress.Add(type, value, levelID);
    }

    private double GetProgress(ProgressUseType useType, ProgressType type, int levelID) => IsKnown(useType) ? progress.Get(type, levelID) : 0;

    /// <summary>
    /// Raises the counts instead of marking quests, so their rewards still have to be claimed.
    /// </summary>
    private void CompleteAll()
    {
        progress.Add(ProgressType.SpendGold, 10_000);
        foreach (var upgrade in (ReadOnlySpan<ProgressType>)[ProgressType.UpgradeLauncher, ProgressType.UpgradeSpinner, ProgressType.UpgradeIncome])
            progress.Add(upgrade, 100);

        // The total is a count of its own, raised here by the sum of the three above: 3 × 100.
        progress.Add(ProgressType.UpgradeTotal, 300);
        progress.Add(ProgressType.Chest, 50);
    }

    private IReadOnlyList<Quest> GetActiveQuests() => quests.Active;

    /// <summary>
    /// Null when no reward waits.
    /// </summary>
    private Quest? GetClaimableQuest() => quests.Active.FirstOrDefault(static quest => quest.CanClaim);

    /// <summary>
    /// Also true for quests that aren't done yet; false when there are none.
    /// </summary>
    private bool HasUnclaimedQuest() => quests.Active.Any(static quest => !quest.IsClaimed);

    private bool IsGroupRewardClaimable() => quests.CanClaimGroupReward;

    /// <summary>
    /// The copy made by "with" takes the present amount and leaves the database's settings as they
    /// are.
    /// </summary>
    private SpinnerQuestGroupSettings GetActiveGroupSettings() => database.GetDailySettings() with { RewardAmount = quests.GroupRewardAmount };

    private TimeSpan GetTimeUntilDailyReset() => day.TimeUntilDailyReset;
}
