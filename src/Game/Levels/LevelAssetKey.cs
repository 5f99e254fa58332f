namespace Game.Levels;

/// <summary>Files of a level, of its landscape as of its settings, are called "Level_" and its number.</summary>
public static class LevelAssetKey
{
    private const string Beginning = "Level_";

    public static bool TryParseLevelNumber(string key, out int number)
    {
        number = 0;
        return key.StartsWith(Beginning, StringComparison.Ordinal)
            && int.TryParse(key.AsSpan(Beginning.Length), NumberStyles.None, CultureInfo.InvariantCulture, out number)
            && number > 0;
    }
}
