using GameData;
using Kestrun.Whirlix;

namespace Game.Economy;

public static class IncomeFormulas
{
    /// <summary>The table decides; where it holds nothing, the level's own curve does. 1 without either.</summary>
    public static float IncomeMultiplier(IReadOnlyList<IncomeSettings>? rows, WhirlixStatsSO? stats, int level)
    {
        var fromTable = UpgradeTables.RowForLevel(rows, level)?.IncomeBase ?? 0;
        return fromTable > 0 ? fromTable : stats?.GetIncomeMultiplier(level) ?? 1;
    }

    public static string FormatMultiplier(float value) => $"x{value:0.0}";
}
