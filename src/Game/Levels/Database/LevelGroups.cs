namespace Game.Levels;

/// <summary>Levels come in groups of eight. Positions count from 1, groups from 0.</summary>
public static class LevelGroups
{
    public const int Size = 8;

    public static int GroupOf(int position) => (position - 1) / Size;

    public static int FirstOf(int group) => (group * Size) + 1;

    public static int LastOf(int group) => (group + 1) * Size;

    /// <summary>Past the last level of a group comes its first.</summary>
    public static int Next(int position)
    {
        var group = GroupOf(position);
        return position == LastOf(group) ? FirstOf(group) : position + 1;
    }

    public static int Previous(int position)
    {
        var group = GroupOf(position);
        return position == FirstOf(group) ? LastOf(group) : position - 1;
    }
}
