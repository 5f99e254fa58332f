using BrenvicV3;
using OstrandSDK;
using QuarletSDK.ParameterSystem;

namespace QuestSystem;

/// <summary>Has the quests of the day. When the player has done them all, harder ones follow, until the next day by the server's clock.</summary>
public sealed class SpinnerQuestManager : IDisposable
{
    private const string Key = "QuestDailyState";

    /// <summary>A clock that shows less was never set.</summary>
    private const int FirstYear = 2020;

    private readonly GameWorld world;
    private readonly SpinnerQuestDatabaseSO database;
    private readonly SpinnerQuestProgressService progress;
    private readonly SpinnerQuestChances chances;
    private readonly GenericParameter<int> questId;
    private readonly GenericParameter<bool> isProgressLoaded;
    private readonly CancellationTokenSource end = new();

    private SerializableQuestDailyState state = new();

    public SpinnerQuestManager(
        GameWorld world,
        SpinnerQuestDatabaseSO database,
        SpinnerQuestProgressService progress,
        SpinnerQuestChances chances,
        GenericParameter<int> questId,
        GenericParameter<bool> isProgressLoaded)
    {
        (this.world, this.database, this.progress, this.chances) = (world, database, progress, chances);
        (this.questId, this.isProgressLoaded) = (questId, isProgressLoaded);
        GameEvents.AreQuestsInitialized = true;
        GameEvents.SaveDataCleared += Load;
        GameEvents.AutoCoinX3Activated += GiveOutOfReach;
        BrenvicAPI.AddDebugMethod("Complete Available Quests", CompleteAvailableQuests);
        BrenvicAPI.AddDebugMethod("Force Quest Daily Reset", BeginDay);
        KeepTime().Forget("The day of the quests");
    }

    /// <summary>In the order of their ids. None before the day is known.</summary>
    public IReadOnlyList<SpinnerQuest> Quests { get; private set; } = [];

    public bool CanClaimGroupReward => Quests.Count > 0 && !state.IsGroupRewardClaimed && Quests.All(static quest => quest.IsClaimed);

    public RewardType GroupRewardType => database.Group.RewardType;

    public double GroupRewardAmount => database.Group.GetRewardAmountForWave(state.GroupWaveIndex);

    /// <summary>Until there are new ones. Zero before the day is known.</summary>
    public TimeSpan TimeUntilDailyReset => Today is null ? TimeSpan.Zero : Ostrand.GetTimeUntilMidnight();

    /// <summary>Null while there is no time to rely on.</summary>
    private static DateOnly? Today => Ostrand.IsInitialized && Ostrand.GetTime() is { Year: >= FirstYear } now ? DateOnly.FromDateTime(now) : null;

    public void Dispose()
    {
        end.Cancel();
        GameEvents.SaveDataCleared -= Load;
        GameEvents.AutoCoinX3Activated -= GiveOutOfReach;
    }

    /// <summary>To be called while the reward is saved.</summary>
    public void Complete(SpinnerQuest quest)
    {
        // The day may have turned while its chest was still shut. Then it says nothing about the quests of today.
        if (Quests.Contains(quest))
        {
            quest.IsClaimed = true;
            Store(state with { ClaimedQuestIds = [.. state.ClaimedQuestIds, quest.Id] });
        }

        Report("questComp", quest);
    }

    /// <summary>To be called while the reward for all is saved. Harder quests take the place of those that can come again.</summary>
    public void CompleteGroup()
    {
        var wave = state.GroupWaveIndex + 1;
        var next = Quests.Where(quest => quest.Data.IsInWave(wave)).ToList();
        // What was done beyond the target doesn't count for the next.
        foreach (var quest in next.Where(static quest => quest.Progress > quest.TargetValue))
            progress.Set(quest.Data.ProgressType, quest.TargetValue);

        Store(next.Count == 0 ? state with { IsGroupRewardClaimed = true } : state with
        {
            GroupWaveIndex = wave,
            SelectedQuestIds = [.. next.Select(static quest => quest.Id)],
            ClaimedQuestIds = [],
            ShownQuestIds = [],
        });
        Show();
    }

    private async Task KeepTime()
    {
        // What a day can ask for depends on how far the player is.
        await world.Tasks.Until(() => isProgressLoaded.Value && Today is not null, end.Token);
        Load();
        while (true)
        {
            await world.Tasks.Until(() => Today is { } today && today != state.LastResetUtcDate, end.Token);
            BeginDay();
        }
    }

    private void Load()
    {
        state = SaveStore.LoadOrNew<SerializableQuestDailyState>(Key);
        if (state.LastResetUtcDate is not { } day || day != Today)
        {
            BeginDay();
            return;
        }

        // An update may have taken some away, or brought the first.
        if (state.SelectedQuestIds is [] || state.SelectedQuestIds.Except(database.Quests.Select(static quest => quest.QuestID)).Any())
            Store(state with { SelectedQuestIds = SelectQuestIds(day, state.GroupWaveIndex) });

        Show();
    }

    private void BeginDay()
    {
        if (Today is not { } today)
            return;

        var selected = SelectQuestIds(today, wave: 0);
        progress.Clear();
        Store(new SerializableQuestDailyState { LastResetUtcDate = today, SelectedQuestIds = selected });
        Show();
    }

    /// <summary>By chance, but the same however often a day begins, so that unattended games repeat.</summary>
    private int[] SelectQuestIds(DateOnly day, int wave)
    {
        var possible = database.Quests.Where(quest => quest.IsInWave(wave) && chances.CanBeDone(quest));
        return SpinnerQuestSelection.SelectQuestIds(possible, database.Group.QuestNumber, new Random(day.DayNumber));
    }

    private void Show()
    {
        Quests =
        [
            .. from data in database.Quests
               where state.SelectedQuestIds.Contains(data.QuestID) && data.IsInWave(state.GroupWaveIndex)
               orderby data.QuestID
               select new SpinnerQuest(data, state.GroupWaveIndex, progress) { IsClaimed = state.ClaimedQuestIds.Contains(data.QuestID) },
        ];
        progress.Reach(ProgressType.DailyLogin, 1);
        GiveOutOfReach();
        ReportShown();
        SpinnerQuestEvents.ActiveGroupChanged.Raise();
    }

    /// <summary>What the player can't do any more shall not stand between them and the reward for all.</summary>
    private void GiveOutOfReach()
    {
        foreach (var quest in Quests.Where(quest => chances.IsOutOfReach(quest.Data)))
            quest.ReachTarget();
    }

    private void CompleteAvailableQuests()
    {
        foreach (var quest in Quests)
            quest.ReachTarget();
    }

    private void ReportShown()
    {
        var unseen = Quests.Where(quest => !state.ShownQuestIds.Contains(quest.Id)).ToList();
        if (unseen.Count == 0)
            return;

        foreach (var quest in unseen)
            Report("questShown", quest);

        Store(state with { ShownQuestIds = [.. state.ShownQuestIds, .. unseen.Select(static quest => quest.Id)] });
    }

    private void Report(string report, SpinnerQuest quest)
    {
        questId.Value = quest.Id;
        BrenvicAPI.TrackEvent(report);
    }

    private void Store(SerializableQuestDailyState changed) => SaveStore.Save(Key, state = changed);
}
