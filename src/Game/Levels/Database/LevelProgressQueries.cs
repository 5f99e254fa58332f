using GameData;

namespace Scriptables;

/// <summary>How far the player has come, and whether that opens the next level.</summary>
public static class LevelProgressQueries
{
    public static int GetLevelCount(this ILevelDatabaseProvider levels) => levels.GetLevels().Count;

    public static string? GetCurrentLevelKey(this ILevelDatabaseProvider levels) => levels.GetCurrentLevelData().GetLevelKey();

    /// <summary>Null without levels.</summary>
    public static LevelData? GetHighestLevel(this ILevelDatabaseProvider levels)
    {
        var highest = levels.GetLevels().MaxBy(static level => level.LevelID);
        if (highest is null)
            GameLog.Warning("[LevelDatabaseSO] Level list is empty.");

        return highest;
    }

    public static bool IsCurrentLevelCompleted(this ILevelDatabaseProvider levels) => levels.IsLevelCompleted(levels.GetCurrentSaveLevel());

    public static bool IsLevelReached(this ILevelDatabaseProvider levels, int levelId) => levels.GetReachedMaxLevelId() >= levelId;

    public static bool IsCurrentBeyondReached(this ILevelDatabaseProvider levels) => !levels.IsLevelReached(levels.GetCurrentLevelId());

    /// <summary>The player has won the furthest level, and the next one is new.</summary>
    public static bool CanAdvanceToNextLevel(this ILevelDatabaseProvider levels) =>
        levels.IsCurrentLevelCompleted() && levels.GetNextLevelInGroup().GetLevelId() == levels.GetReachedMaxLevelId() + 1;

    /// <summary>The player stands on a new level, right after the furthest one that was reached and won.</summary>
    public static bool IsPreviousLevelTheCompletedMax(this ILevelDatabaseProvider levels) =>
        levels.IsCurrentBeyondReached()
        && levels.GetPreviousLevelInGroup() is { LevelID: var previous }
        && previous == levels.GetReachedMaxLevelId()
        && levels.IsLevelCompleted(previous);
}
