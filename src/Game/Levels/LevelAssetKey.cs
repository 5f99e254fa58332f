namespace Game.Levels;

/// <summary>All that belongs to a level, such as its files, scene and root, is called "Level_" and its number.</summary>
public static class LevelAssetKey
{
    private const string Beginning = "Level_";

    /// <summary>Also for levels without a number, such as that for tests.</summary>
    public static bool IsOfLevel(string name) => name.StartsWith(Beginning, StringComparison.Ordinal);

    public static bool TryParseLevelNumber(string key, out int number)
    {
        number = 0;
        return IsOfLevel(key)
            && int.TryParse(key.AsSpan(Beginning.Length), NumberStyles.None, CultureInfo.InvariantCulture, out number)
            && number > 0;
    }
}
