using OstrandSDK;
using QuarletSDK.ParameterSystem;

namespace QuestSystem;

/// <summary>Keeps which quests a day has and which were claimed. The next day begins at midnight by the server's clock, also during play.</summary>
public sealed class QuestDay : IDisposable
{
    private const string Key = "QuestDailyState";

    /// <summary>A clock that shows less was never set.</summary>
    private const int FirstYear = 2020;

    private readonly GameWorld world;
    private readonly SpinnerQuestDatabaseSO database;
    private readonly SpinnerQuestProgressService progress;
    private readonly QuestChances chances;
    private readonly GenericParameter<bool> isProgressLoaded;
    private readonly CancellationTokenSource end = new();

    /// <param name="isProgressLoaded">What a day can ask for depends on how far the player is.</param>
    public QuestDay(
        GameWorld world,
        SpinnerQuestDatabaseSO database,
        SpinnerQuestProgressService progress,
        QuestChances chances,
        [Inject("ParameterAssetsLoaded")] GenericParameter<bool> isProgressLoaded)
    {
        (this.world, this.database, this.progress, this.chances, this.isProgressLoaded) = (world, database, progress, chances, isProgressLoaded);
        GameEvents.SaveDataCleared += Load;
        KeepTime().Forget("The day of the quests");
    }

    /// <summary>It has begun, or the player is back on it.</summary>
    public event Action? Opened;

    public SerializableQuestDailyState State { get; private set; } = new();

    /// <summary>Zero before the day is known.</summary>
    public TimeSpan TimeUntilDailyReset => Today is null ? TimeSpan.Zero : Ostrand.GetTimeUntilMidnight();

    private bool IsOver => Today is { } today && today != State.LastResetUtcDate;

    /// <summary>Null while there is no time to rely on.</summary>
    private static DateOnly? Today => Ostrand.IsInitialized && Ostrand.GetTime() is { Year: >= FirstYear } now ? DateOnly.FromDateTime(now) : null;

    public void Store(SerializableQuestDailyState changed) => SaveStore.Save(Key, State = changed);

    /// <summary>Begins today, or begins it once more.</summary>
    public void Begin()
    {
        if (Today is not { } today)
            return;

        var selected = SelectQuestIds(today, wave: 0);
        progress.Clear();
        Store(new SerializableQuestDailyState { LastResetUtcDate = today, SelectedQuestIds = selected });
        SpinnerQuestEvents.DailyQuestsReset.Raise();
        Opened.Raise();
    }

    /// <summary>Begins today at once if the player still has the quests of another day.</summary>
    public void BeginIfOver()
    {
        if (IsOver)
            Begin();
    }

    public void Dispose()
    {
        end.Cancel();
        GameEvents.SaveDataCleared -= Load;
    }

    private async Task KeepTime()
    {
        await world.Tasks.Until(() => isProgressLoaded.Value && Today is not null, end.Token);
        Load();
        while (true)
        {
            await world.Tasks.Until(() => IsOver, end.Token);
            Begin();
        }
    }

    private void Load()
    {
        State = SaveStore.LoadOrNew<SerializableQuestDailyState>(Key);
        if (State.LastResetUtcDate is not { } day || day != Today)
        {
            Begin();
            return;
        }

        // An update may have taken some away, or brought the first.
        if (State.SelectedQuestIds is [] || State.SelectedQuestIds.Except(chances.GetDailyQuests().Select(static quest => quest.QuestID)).Any())
            Store(State with { SelectedQuestIds = SelectQuestIds(day, State.GroupWaveIndex) });

        Opened.Raise();
    }

    /// <summary>By chance, but the same however often a day begins, so that unattended games repeat.</summary>
    private int[] SelectQuestIds(DateOnly day, int wave)
    {
        var possible = chances.GetDailyQuests().Where(quest => quest.IsInWave(wave) && chances.CanBeDone(quest));
        return SpinnerQuestSelection.SelectQuestIds(possible, database.GetDailySettings().QuestNumber, new Random(day.DayNumber));
    }
}
