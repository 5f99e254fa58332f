using BrenvicV3;
using Game.Economy;
using OstrandSDK;
using QuarletSDK.ParameterSystem;

namespace QuestSystem;

/// <summary>Has the quests of the day. When the player has done them all, harder ones follow, until the next day by the server's clock.</summary>
public sealed class SpinnerQuestManager : IDisposable
{
    private const string Key = "QuestDailyState";
    private const double SecondsBetweenLooks = 1;

    private readonly GameWorld world;
    private readonly SpinnerQuestDatabaseSO database;
    private readonly SpinnerQuestProgressService progress;
    private readonly IAutoCoinX3Service tripleCoins;
    private readonly GenericParameter<int> questId;
    private readonly CancellationTokenSource end = new();

    private SerializableQuestDailyState state = new();

    public SpinnerQuestManager(
        GameWorld world,
        SpinnerQuestDatabaseSO database,
        SpinnerQuestProgressService progress,
        IAutoCoinX3Service tripleCoins,
        GenericParameter<int> questId)
    {
        (this.world, this.database, this.progress, this.tripleCoins, this.questId) = (world, database, progress, tripleCoins, questId);
        GameEvents.AreQuestsInitialized = true;
        GameEvents.SaveDataCleared += Load;
        GameEvents.AutoCoinX3Activated += CompleteX3AdsQuests;
        KeepTime().Forget("The day of the quests");
    }

    /// <summary>In the order of their ids. None before the day is known.</summary>
    public IReadOnlyList<SpinnerQuest> Quests { get; private set; } = [];

    public bool CanClaimGroupReward => Quests.Count > 0 && !state.IsGroupRewardClaimed && Quests.All(static quest => quest.IsClaimed);

    public RewardType GroupRewardType => database.Group.RewardType;

    public double GroupRewardAmount => database.Group.GetRewardAmountForWave(state.GroupWaveIndex);

    /// <summary>Until there are new ones. Zero before the day is known.</summary>
    public TimeSpan TimeUntilDailyReset => Ostrand.IsInitialized ? TimeSpan.FromDays(1) - Ostrand.GetTime().TimeOfDay : TimeSpan.Zero;

    private static DateOnly Today => DateOnly.FromDateTime(Ostrand.GetTime());

    public void Dispose()
    {
        end.Cancel();
        GameEvents.SaveDataCleared -= Load;
        GameEvents.AutoCoinX3Activated -= CompleteX3AdsQuests;
    }

    /// <summary>To be called while the reward is saved. Does nothing for a quest of yesterday.</summary>
    public void Complete(SpinnerQuest quest)
    {
        if (!Quests.Contains(quest))
            return;

        quest.IsClaimed = true;
        Store(state with { ClaimedQuestIds = [.. state.ClaimedQuestIds, quest.Id] });
        Report("questComp", quest);
    }

    /// <summary>To be called while the reward for all is saved. Harder quests take the place of those that can come again.</summary>
    public void CompleteGroup()
    {
        var next = Quests.Where(static quest => quest.Data.Multiplier > 0).ToList();
        if (next.Count == 0)
        {
            Store(state with { IsGroupRewardClaimed = true });
            return;
        }

        // What was done beyond the target doesn't count for the next.
        foreach (var quest in next.Where(static quest => quest.Progress > quest.TargetValue))
            progress.Set(quest.Data.ProgressType, quest.TargetValue);

        Store(state with
        {
            GroupWaveIndex = state.GroupWaveIndex + 1,
            SelectedQuestIds = [.. next.Select(static quest => quest.Id)],
            ClaimedQuestIds = [],
            ShownQuestIds = [],
        });
        Show();
    }

    private async Task KeepTime()
    {
        await world.Tasks.Until(static () => Ostrand.IsInitialized, end.Token);
        Load();
        while (true)
        {
            await world.Tasks.Delay(SecondsBetweenLooks, ClockKind.Real, end.Token);
            if (state.LastResetUtcDate != Today)
                BeginDay();
        }
    }

    private void Load()
    {
        if (!Ostrand.IsInitialized)
            return;

        state = SaveStore.LoadOrNew<SerializableQuestDailyState>(Key);
        if (state.LastResetUtcDate == Today)
            Show();
        else
            BeginDay();
    }

    private void BeginDay()
    {
        // While coins are tripled, nobody is offered that for an advert.
        var possible = database.Quests.Where(quest => quest.ProgressType != ProgressType.x3Ads || !tripleCoins.IsActive);
        progress.Clear();
        Store(new SerializableQuestDailyState
        {
            LastResetUtcDate = Today,
            SelectedQuestIds = SpinnerQuestSelection.SelectQuestIds(possible, database.Group.QuestNumber, Random.Shared),
        });
        Show();
    }

    private void Show()
    {
        Quests =
        [
            .. from data in database.Quests
               where state.SelectedQuestIds.Contains(data.QuestID)
               orderby data.QuestID
               select new SpinnerQuest(data, state.GroupWaveIndex, progress) { IsClaimed = state.ClaimedQuestIds.Contains(data.QuestID) },
        ];
        progress.Reach(ProgressType.DailyLogin, 1);
        CompleteX3AdsQuests();
        ReportShown();
        SpinnerQuestEvents.ActiveGroupChanged.Raise();
    }

    /// <summary>Boosted coins are tripled without adverts.</summary>
    private void CompleteX3AdsQuests()
    {
        if (tripleCoins.IsActive && Quests.FirstOrDefault(static quest => quest.Data.ProgressType == ProgressType.x3Ads) is { } quest)
            progress.Reach(ProgressType.x3Ads, quest.TargetValue);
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
