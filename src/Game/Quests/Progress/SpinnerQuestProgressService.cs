using System.Text.Json.Serialization;
using Kestrun.Whirlix;

namespace QuestSystem;

/// <summary>How far the player has come today with one kind of thing.</summary>
[SavedRecord("QuestSystem.SerializableProgressData")]
public sealed record SerializableProgressData
{
    [JsonPropertyName("ID")]
    public ProgressType Type { get; init; }

    public double Value { get; init; }
}

/// <summary>Counts what the player does today, whether a quest asks for it or not.</summary>
public sealed class SpinnerQuestProgressService : IDisposable
{
    private const string Key = "QuestProgressData";

    private readonly Dictionary<ProgressType, double> values = [];

    /// <summary>As it is saved. It looks up the values each time that it is written.</summary>
    private readonly IEnumerable<SerializableProgressData> record;
    private bool isSaved = true;

    public SpinnerQuestProgressService()
    {
        record = values.Select(static entry => new SerializableProgressData { Type = entry.Key, Value = entry.Value });
        Load();
        GameEvents.SaveDataCleared += Load;
    }

    private static bool IsRunning => CurrentWhirlix.Instance.Phase.IsMoving();

    public double Get(ProgressType type) => values.GetValueOrDefault(type);

    public void Add(ProgressType type, double amount = 1)
    {
        if (amount > 0)
            Set(type, Get(type) + amount);
    }

    /// <summary>Keeps the highest.</summary>
    public void Reach(ProgressType type, double value)
    {
        if (value > Get(type))
            Set(type, value);
    }

    public void Set(ProgressType type, double value)
    {
        // Infinity can never be saved.
        if (!double.IsFinite(value))
            return;

        using (SaveStore.ChangeTogether())
        {
            values[type] = value;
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
        using var together = SaveStore.ChangeTogether();
        values.Clear();
        Save();
    }

    /// <summary>Whoever closes the game in the middle of a run keeps what it has done for quests.</summary>
    public void Dispose()
    {
        GameEvents.SaveDataCleared -= Load;
        KeepRun();
    }

    private void Load()
    {
        using var together = SaveStore.ChangeTogether();
        var known = SaveStore.LoadOrNew<List<SerializableProgressData>>(Key);
        values.Clear();
        // Infinity can be read, but never be saved again.
        foreach (var saved in known.Where(static saved => double.IsFinite(saved.Value)))
            values[saved.Type] = saved.Value;
    }

    private void Save()
    {
        SaveStore.SaveGrowing(Key, record);
        isSaved = true;
    }
}
