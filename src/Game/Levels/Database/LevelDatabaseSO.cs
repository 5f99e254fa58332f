/*
 * Keeps the player's place in the level list and moves saved progress in and out of SaveStore. The
 * stored id may run past the list, so lookups wrap it, while progress is saved under the level the
 * funnel names. A switch saves the old level, writes the new id, then loads and raises
 * ReloadLevelData, on which listeners read the stored values again.
 */
using Game.Levels;
using GameData;
using QuarletSDK.ParameterSystem;

namespace Scriptables;

/// <inheritdoc cref="ILevelDatabaseProvider"/>
public sealed class LevelDatabaseSO(
    IReadOnlyList<LevelData> levels,
    [Inject("CurrentLevelID")] GenericParameter<int> currentLevelId,
    [Inject("ReachedMaxLevelID")] GenericParameter<int> reachedMaxLevelId,
    ISpinnerFunnelService? funnel,
    IEnumerable<ILevelRecord> records,
    ILevelRunCompletionProvider? completion = null) : ILevelDatabaseProvider
{
    public bool SettedCurrentLevelData { get; set; }

    public LevelData? LastPlayedLevelData { get; set; }

    public IReadOnlyList<LevelData> GetLevels() => levels;

    /// <summary>A stored id below 1 can only be damage; the player starts at the first level then.</summary>
    public int GetCurrentLevelId() => Math.Max(1, currentLevelId.Value);

    public int GetReachedMaxLevelId() => reachedMaxLevelId.Value;

    public LevelData? GetCurrentLevelData() => levels.Count == 0 ? null : levels[GetCurrentLevelPosition() - 1];

    /// <summary>
    /// With 8 levels, id 10 gives (9 % 8) + 1 = 2. An empty list leaves early, which also avoids a
    /// modulo by zero.
    /// </summary>
    public int GetCurrentLevelPosition() => levels.Count == 0 ? -1 : ((GetCurrentLevelId() - 1) % levels.Count) + 1;

    /// <summary>Asked with each coin that a run finds, so without garbage.</summary>
    public LevelData? FindLevelData(int levelId)
    {
        for (var i = 0; i < levels.Count; i++)
        {
            if (levels[i].LevelID == levelId)
                return levels[i];
        }

        return null;
    }

    public bool IsLevelCompleted(int levelId) => completion?.IsLevelCompleted(levelId) == true;

    public int GetCurrentSaveLevel() => SaveLevelOf(GetCurrentLevelData());

    public string GetCurrentSaveKey() => LevelIdentity.KeyOf(GetCurrentSaveLevel());

    public void SaveCurrentLevelProgress() => SaveStore.SaveLevelParameters(GetCurrentSaveLevel(), GetCurrentSaveKey());

    public void SaveAllProgress() => SaveStore.SaveParameters();

    public void ApplyCurrentLevelData(LevelData? level, bool skipSave = false)
    {
        if (level is null)
        {
            GameLog.Error("[LevelDatabase] A switch to no level was ignored.");
            return;
        }

        // Comes before the id changes, because the save level can depend on the current id and the
        // old progress would land under the new level.
        if (!skipSave)
            SaveCurrentLevelProgress();

        // Compared while the old id still stands. Records compare by value, so going from a
        // wrapped id to the same list entry counts as no change.
        SettedCurrentLevelData = level != GetCurrentLevelData();
        currentLevelId.Value = level.LevelID;
        // Must precede the load: its event makes LevelDataReloadListener read the parameters back,
        // and an unsaved id would be lost.
        SaveAllProgress();
        LoadLevelProgress();
    }

    public void CommitLevelAdvance()
    {
        // The maximum keeps the record from falling when the player goes back to a lower level.
        reachedMaxLevelId.Value = Math.Max(reachedMaxLevelId.Value, GetCurrentLevelId());
        SaveAllProgress();
    }

    public void ClearLevelParameters(LevelData? level)
    {
        if (level is null)
            return;

        SaveStore.DeleteLevelParameters(level.LevelID, level.GetLevelKey());
        completion?.ClearLevel(level.LevelID, level.GetLevelKey());
        // What another level has isn't saved at every moment.
        if (level.LevelID == GetCurrentSaveLevel())
            LoadLevelProgress();
        else
            GameEvents.ReloadLevelData.Raise();
    }

    public void ResetLevel(int levelId)
    {
        // An id that isn't in the list yields a null key, and nothing is deleted.
        if (FindLevelData(levelId).GetLevelKey() is not { } key)
            return;

        SaveStore.DeleteLevelParameters(levelId, key);
        foreach (var record in records)
            record.ClearLevel(levelId, key);
    }

    /// <summary>Progress belongs to the level that is played, which the funnel decides.</summary>
    private int SaveLevelOf(LevelData? level)
    {
        var played = funnel?.GetCurrentFunnelLevel() ?? 0;
        // Funnel level 3 is used if listed; 0, no funnel or an unlisted number falls back to the
        // current level, and with an empty list to the stored id.
        return played > 0 && FindLevelData(played) is not null ? played : level?.LevelID ?? GetCurrentLevelId();
    }

    private void LoadLevelProgress()
    {
        SaveStore.LoadLevelParameters(GetCurrentSaveLevel(), GetCurrentSaveKey());
        GameEvents.ReloadLevelData.Raise();
    }
}
