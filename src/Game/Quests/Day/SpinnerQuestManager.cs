using BrenvicV3;
using Engine.Content;
using QuarletSDK.ParameterSystem;
using UI.Screens.Rewards.TripleItAb;

namespace QuestSystem;

/// <summary>Has the quests that the player can do now: those of the day, and when all are done, harder ones.</summary>
public sealed class SpinnerQuestManager : ITripleItQuests, IDisposable
{
    private readonly QuestDay day;
    private readonly SpinnerQuestDatabaseSO database;
    private readonly SpinnerQuestProgressService progress;
    private readonly QuestChances chances;
    private readonly SettingsStore files;
    private readonly GenericParameter<int> questId;

    /// <param name="questId">For the analytics.</param>
    public SpinnerQuestManager(
        QuestDay day,
        SpinnerQuestDatabaseSO database,
        SpinnerQuestProgressService progress,
        QuestChances chances,
        SettingsStore files,
        [Inject("questId")] GenericParameter<int> questId)
    {
        (this.day, this.database, this.progress, this.chances, this.files, this.questId) = (day, database, progress, chances, files, questId);
        GameEvents.AreQuestsInitialized = false;
        day.Opened += Show;
        files.Changed += Follow;
        GameEvents.AutoCoinX3Activated += GiveOutOfReach;
    }

    /// <summary>In the order of their ids. None before the day is known.</summary>
    public IReadOnlyList<Quest> Active { get; private set; } = [];

    public bool CanClaimGroupReward => Active.Count > 0 && !day.State.IsGroupRewardClaimed && Active.All(static quest => quest.IsClaimed);

    public bool HasUseForAdvert => Active.Any(static quest => quest is { Data.ProgressType: ProgressType.x3Ads, CanClaim: false, IsClaimed: false });

    public RewardType GroupRewardType => database.GetDailySettings().RewardType;

    /// <summary>0 where there is none.</summary>
    public double GroupRewardAmount =>
        database.GetDailySettings() is var all && chances.CanBePaid(all) ? all.GetRewardAmountForWave(day.State.GroupWaveIndex) : 0;

    public void Dispose()
    {
        day.Opened -= Show;
        files.Changed -= Follow;
        GameEvents.AutoCoinX3Activated -= GiveOutOfReach;
    }

    /// <summary>To be called while the reward is saved.</summary>
    public void Complete(Quest quest)
    {
        // The day may have turned while its chest was still shut. Then it says nothing about the quests of today.
        if (Active.Contains(quest))
        {
            quest.IsClaimed = true;
            day.Store(day.State with { ClaimedQuestIds = [.. day.State.ClaimedQuestIds, quest.Id] });
        }

        Report("questComp", quest);
    }

    /// <summary>To be called while the reward for all is saved. Harder quests take the place of those that can come again.</summary>
    public void CompleteGroup()
    {
        var wave = day.State.GroupWaveIndex + 1;
        var next = Active.Where(quest => Find(quest.Id, wave) is not null).ToList();
        // Those of one kind count the same.
        foreach (var kind in Active.GroupBy(static quest => quest.Data.ProgressType))
            kind.MaxBy(static quest => quest.TargetValue)!.DropSurplus();

        day.Store(next.Count == 0 ? day.State with { IsGroupRewardClaimed = true } : day.State with
        {
            GroupWaveIndex = wave,
            SelectedQuestIds = [.. next.Select(static quest => quest.Id)],
            ClaimedQuestIds = [],
            ShownQuestIds = [],
        });
        Show();
    }

    /// <summary>Nothing is left to do today but to claim. For test tools.</summary>
    public void CompleteAvailableQuests()
    {
        foreach (var quest in Active)
            quest.ReachTarget();
    }

    private void Show()
    {
        var state = day.State;
        Active =
        [
            .. from data in chances.GetDailyQuests()
               where state.SelectedQuestIds.Contains(data.QuestID) && data.IsInWave(state.GroupWaveIndex)
               orderby data.QuestID
               select new Quest(data, state.GroupWaveIndex, progress) { IsClaimed = state.ClaimedQuestIds.Contains(data.QuestID) },
        ];
        progress.Reach(ProgressType.DailyLogin, 1);
        GiveOutOfReach();
        ReportShown();
        GameEvents.AreQuestsInitialized = true;
        SpinnerQuestEvents.ActiveGroupChanged.Raise(SpinnerQuestDatabaseSO.DailyGroup);
    }

    /// <summary>
    /// New targets and rewards count at once. No other quest takes the place of one that goes on, since its chest may be open, and one that is gone
    /// from the file stays as it was.
    /// </summary>
    private void Follow()
    {
        foreach (var quest in Active)
            quest.Data = Find(quest.Id, day.State.GroupWaveIndex) ?? quest.Data;

        // Some may be done now, or no longer.
        foreach (var type in Active.Select(static quest => quest.Data.ProgressType).Distinct())
            SpinnerQuestEvents.ProgressChanged.Raise(type);
    }

    /// <summary>Null when the wave has no such quest.</summary>
    private SpinnerQuestData? Find(int id, int wave) =>
        chances.GetDailyQuests().FirstOrDefault(quest => quest.QuestID == id && quest.IsInWave(wave));

    /// <summary>What the player can't do any more shall not stand between them and the reward for all.</summary>
    private void GiveOutOfReach()
    {
        foreach (var quest in Active.Where(quest => chances.IsOutOfReach(quest.Data)))
            quest.ReachTarget();
    }

    private void ReportShown()
    {
        var unseen = Active.Where(quest => !day.State.ShownQuestIds.Contains(quest.Id)).ToList();
        if (unseen.Count == 0)
            return;

        foreach (var quest in unseen)
            Report("questShown", quest);

        day.Store(day.State with { ShownQuestIds = [.. day.State.ShownQuestIds, .. unseen.Select(static quest => quest.Id)] });
    }

    private void Report(string report, Quest quest)
    {
        questId.Value = quest.Id;
        BrenvicAPI.TrackEvent(report);
    }
}
