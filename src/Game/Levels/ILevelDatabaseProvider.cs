using GameData;

namespace Scriptables;

/// <summary>The levels in play order, where the player stands among them, and where a level's progress is kept.</summary>
public interface ILevelDatabaseProvider
{
    int GetCurrentLevelId();

    /// <summary>The list repeats for ids past its end. Null only for an empty list.</summary>
    LevelData? GetCurrentLevelData();

    /// <summary>The place of the current level in the list, from 1; -1 for an empty list.</summary>
    int GetCurrentLevelPosition();

    LevelData? FindLevelData(int levelId);

    LevelData? GetNextLevelInGroup();

    LevelData? GetPreviousLevelInGroup();

    /// <summary>The level's progress is saved under this number together with <see cref="GetCurrentSaveKey"/>.</summary>
    int GetCurrentSaveLevel();

    string GetCurrentSaveKey();

    void SaveCurrentLevelProgress();

    /// <summary>Makes a level the current one and loads its progress, after saving that of the old one unless told not to.</summary>
    void ApplyCurrentLevelData(LevelData? level, bool skipSave = false);

    /// <summary>Records the current level as reached.</summary>
    void CommitLevelAdvance();

    /// <summary>Deletes all that was saved for a level.</summary>
    void ResetLevel(int levelId);
}

/// <summary>Something that keeps a record for each level, such as the crates broken there.</summary>
public interface ILevelRecord
{
    void ClearLevel(int level, string key);
}
