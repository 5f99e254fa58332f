using Game.Levels;
using GameData;

namespace Scriptables;

/// <summary>Where the player stands among the groups of eight levels, see <see cref="LevelGroups"/>. Here groups count from 1.</summary>
public static class LevelGroupQueries
{
    /// <summary>-1 without levels.</summary>
    public static int GetCurrentGroupNumber(this ILevelDatabaseProvider levels) =>
        levels.GetCurrentLevelPosition() is > 0 and var position ? LevelGroups.GroupOf(position) + 1 : -1;

    /// <summary>0 before any level was reached.</summary>
    public static int GetReachedGroupCount(this ILevelDatabaseProvider levels) =>
        levels.GetReachedMaxLevelId() is > 0 and var reached ? LevelGroups.GroupOf(reached) + 1 : 0;

    /// <summary>After the last level of a group comes its first. Null where the group has a gap, like the others here.</summary>
    public static LevelData? GetNextLevelInGroup(this ILevelDatabaseProvider levels) =>
        levels.FindLevelData(LevelGroups.Next(levels.GetCurrentLevelPosition()));

    public static LevelData? GetPreviousLevelInGroup(this ILevelDatabaseProvider levels) =>
        levels.FindLevelData(LevelGroups.Previous(levels.GetCurrentLevelPosition()));

    public static int GetPreviousLevelInGroupId(this ILevelDatabaseProvider levels) => levels.GetPreviousLevelInGroup().GetLevelId();

    public static LevelData? GetFirstLevelOfGroup(this ILevelDatabaseProvider levels, int group) =>
        group > 0 ? levels.FindLevelData(LevelGroups.FirstOf(group - 1)) : null;

    public static LevelData? GetFirstLevelOfNextGroup(this ILevelDatabaseProvider levels) =>
        levels.GetFirstLevelOfGroup(levels.GetCurrentGroupNumber() + 1);

    public static LevelData? GetFirstLevelOfPreviousGroup(this ILevelDatabaseProvider levels) =>
        levels.GetFirstLevelOfGroup(levels.GetCurrentGroupNumber() - 1);

    /// <summary>The player has won the last level of the furthest group, and there is another one.</summary>
    public static bool CanAdvanceToNextGroup(this ILevelDatabaseProvider levels)
    {
        var (position, group) = (levels.GetCurrentLevelPosition(), LevelGroups.GroupOf(levels.GetCurrentLevelId()));
        return levels.IsCurrentLevelCompleted()
            && position == LevelGroups.LastOf(LevelGroups.GroupOf(position))
            && group >= LevelGroups.GroupOf(levels.GetReachedMaxLevelId())
            && group + 1 != levels.GetLevelCount() / LevelGroups.Size;
    }
}
