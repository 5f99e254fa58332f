using Engine.Content;

namespace GameData;

/// <summary>One level of the game, in play order and counted from 1.</summary>
[UnusedFields("baseCarRating")]
public sealed record LevelData(int LevelID);

public static class LevelIdentity
{
    /// <summary>-1 for no level.</summary>
    public static int GetLevelId(this LevelData? level) => level?.LevelID ?? -1;

    /// <summary>With its number, it names what is saved of a level. Null for no level.</summary>
    [return: NotNullIfNotNull(nameof(level))]
    public static string? GetLevelKey(this LevelData? level) => level is null ? null : KeyOf(level.LevelID);

    public static string KeyOf(int levelId) => levelId.ToString(CultureInfo.InvariantCulture);
}
