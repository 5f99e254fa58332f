using GameData;

namespace Scriptables;

/// <summary>
/// The levels in play order, where the player stands among them, and where a level's progress is kept. What follows from that is told by
/// <see cref="LevelGroupQueries"/> and <see cref="LevelProgressQueries"/>.
/// </summary>
public interface ILevelDatabaseProvider
{
    /// <summary>The last switch led to another level than the one before.</summary>
    bool SettedCurrentLevelData { get; set; }

    /// <summary>For whoever wants to remember one. It isn't saved.</summary>
    LevelData? LastPlayedLevelData { get; set; }

    /// <summary>In play order.</summary>
    IReadOnlyList<LevelData> GetLevels();

    int GetCurrentLevelId();

    /// <summary>The highest id that was ever the current one.</summary>
    int GetReachedMaxLevelId();

    /// <summary>The list repeats for ids past its end. Null only for an empty list.</summary>
    LevelData? GetCurrentLevelData();

    /// <summary>The place of the current level in the list, from 1; -1 for an empty list.</summary>
    int GetCurrentLevelPosition();

    LevelData? FindLevelData(int levelId);

    /// <summary>Won since it was last begun.</summary>
    bool IsLevelCompleted(int levelId);

    /// <summary>The level's progress is saved under this number together with <see cref="GetCurrentSaveKey"/>.</summary>
    int GetCurrentSaveLevel();

    string GetCurrentSaveKey();

    void SaveCurrentLevelProgress();

    /// <summary>What belongs to no level, such as the player's place among them.</summary>
    void SaveAllProgress();

    /// <summary>Makes a level the current one and loads its progress, after saving that of the old one unless told not to.</summary>
    void ApplyCurrentLevelData(LevelData? level, bool skipSave = false);

    /// <summary>The same, since prices and earnings follow the level by themselves.</summary>
    void SetCurrentLevelData(LevelData? level, bool skipSave = false) => ApplyCurrentLevelData(level, skipSave);

    /// <summary>Records the current level as reached.</summary>
    void CommitLevelAdvance();

    /// <summary>Takes coins, upgrades and the win of a level away. What lies on its course stays as it is.</summary>
    void ClearLevelParameters(LevelData? level);

    /// <summary>Deletes all that was saved for a level.</summary>
    void ResetLevel(int levelId);
}

/// <summary>Something that keeps a record for each level, such as the crates broken there.</summary>
public interface ILevelRecord
{
    void ClearLevel(int level, string key);
}
