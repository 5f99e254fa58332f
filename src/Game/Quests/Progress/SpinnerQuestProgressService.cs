using System.Text.Json.Serialization;
using Kestrun.Whirlix;
using QuarletSDK.ParameterSystem;

namespace QuestSystem;

/// <summary>How far the player has come today with one kind of thing.</summary>
[SavedRecord("QuestSystem.SerializableProgressData")]
public sealed record SerializableProgressData
{
    [JsonPropertyName("ID")]
    public ProgressType Type { get; init; }

    public double Value { get; init; }

    /// <summary>By level, for what is counted on each.</summary>
    public IReadOnlyDictionary<int, double> LevelValues { get; init; } = new Dictionary<int, double>();
}

/// <summary>
/// Counts what the player does today, whether a quest asks for it or not. Some things are counted on each level, see
/// <see cref="SpinnerQuestDatabaseSO.LevelBasedProgressTypes"/>.
/// </summary>
public sealed class SpinnerQuestProgressService : IDisposable
{
    private const string Key = "QuestProgressData";

    /// <summary>What counts on all levels together stands under this one.</summary>
    private const int AllLevels = 0;

    private readonly SpinnerQuestDatabaseSO database;
    private readonly GenericParameter<int> currentLevel;
    private readonly Dictionary<(ProgressType Type, int Level), double> values = [];

    /// <summary>As it is saved. It looks up the values each time that it is written.</summary>
    private readonly IEnumerable<SerializableProgressData> record;
    private bool isSaved = true;

    public SpinnerQuestProgressService(SpinnerQuestDatabaseSO database, [Inject("CurrentLevelID")] GenericParameter<int> currentLevel)
    {
        (this.database, this.currentLevel) = (database, currentLevel);
        record = values.GroupBy(
            static entry => entry.Key.Type,
            static (type, entries) => MakeRecord(type, entries.ToDictionary(static entry => entry.Key.Level, static entry => entry.Value)));
        Load();
        GameEvents.SaveDataCleared += Load;
        currentLevel.Changed += FollowLevel;
    }

    private static bool IsRunning => CurrentWhirlix.Instance.Phase.IsMoving();

    /// <param name="type">What is counted.</param>
    /// <param name="levelID">For what is counted on each level, while the player is on none.</param>
    public double Get(ProgressType type, int levelID = AllLevels) => values.GetValueOrDefault((type, LevelOf(type, levelID)));

    public void Add(ProgressType type, double amount = 1, int levelID = AllLevels)
    {
        if (amount > 0)
            Set(type, Get(type, levelID) + amount, levelID);
    }

    /// <summary>Keeps the highest.</summary>
    public void Reach(ProgressType type, double value, int levelID = AllLevels)
    {
        if (value > Get(type, levelID))
            Set(type, value, levelID);
    }

    public void Set(ProgressType type, double value, int levelID = AllLevels)
    {
        // Infinity can never be saved.
        if (!double.IsFinite(value))
            return;

        using (SaveStore.ChangeTogether())
        {
            values[(type, LevelOf(type, levelID))] = value;
            // A run reports these all the time. They are saved with whatever else happens in it, or at its end.
            if (IsRunning && type is (ProgressType.DistanceTraveled or ProgressType.FlyMeters or ProgressType.AirSecond or ProgressType.ReachSpeed))
                isSaved = false;
            else
                Save();
        }

        SpinnerQuestEvents.ProgressChanged.Raise(type);
    }

    /// <summary>Saves what a run has done, if nothing else has yet.</summary>
    public void KeepRun()
    {
        if (!isSaved)
            Save();
    }

    /// <summary>For a new day.</summary>
    public void Clear()
    {
        using (SaveStore.ChangeTogether())
        {
            values.Clear();
            Save();
        }

        SpinnerQuestEvents.ProgressInitialized.Raise();
    }

    /// <summary>Whoever closes the game in the middle of a run keeps what it has done for quests.</summary>
    public void Dispose()
    {
        GameEvents.SaveDataCleared -= Load;
        currentLevel.Changed -= FollowLevel;
        KeepRun();
    }

    private static SerializableProgressData MakeRecord(ProgressType type, Dictionary<int, double> levels)
    {
        levels.Remove(AllLevels, out var value);
        return new SerializableProgressData { Type = type, Value = value, LevelValues = levels };
    }

    private int LevelOf(ProgressType type, int levelID) =>
        !database.LevelBasedProgressTypes.Contains(type) ? AllLevels : currentLevel.Value > 0 ? currentLevel.Value : levelID;

    private void FollowLevel()
    {
        SpinnerQuestEvents.ProgressInitialized.Raise();
        foreach (var type in database.LevelBasedProgressTypes)
            SpinnerQuestEvents.ProgressChanged.Raise(type);
    }

    private void Load()
    {
        using var together = SaveStore.ChangeTogether();
        var known = SaveStore.LoadOrNew<List<SerializableProgressData>>(Key);
        values.Clear();
        // Infinity can be read, but never be saved again.
        foreach (var saved in known)
        {
            foreach (var (level, value) in saved.LevelValues.Append(new(AllLevels, saved.Value)).Where(static entry => double.IsFinite(entry.Value)))
                values[(saved.Type, level)] = value;
        }
    }

    private void Save()
    {
        SaveStore.SaveGrowing(Key, record);
        isSaved = true;
    }
}
