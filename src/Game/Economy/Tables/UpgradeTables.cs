using GameData;

namespace Game.Economy;

/// <summary>What an upgrade level costs and gives. Tables hold a row only where something changes.</summary>
public static class UpgradeTables
{
    /// <summary>By position, and from the start again past the end.</summary>
    public static T? RowForLevel<T>(IReadOnlyList<T>? rows, int level) where T : class =>
        rows is { Count: > 0 } ? rows[(Math.Max(level, 1) - 1) % rows.Count] : null;

    /// <summary>The sum of all increments up to the level.</summary>
    public static float PowerAtLevel(IEnumerable<IPowerRow>? rows, int level)
    {
        var power = 0f;
        foreach (var row in rows ?? [])
        {
            if (row.LevelID > 0 && row.LevelID <= level)
                power += row.PowerIncrement;
        }

        return power;
    }

    /// <summary>Each level multiplies the price of the one before, rounded to whole coins every time.</summary>
    public static double CostAtLevel(IReadOnlyList<IUpgradeRow>? rows, int level)
    {
        if (rows is not { Count: > 0 } || level <= 0)
            return 0;

        var cost = FirstLevelBaseCost(rows);
        for (var at = 2; at <= level; at++)
            cost = RoundWhole(cost * RoundCents(MultiplierAtLevel(rows, at)));

        return RoundWhole(cost);
    }

    public static double FirstLevelBaseCost(IReadOnlyList<IUpgradeRow> rows) =>
        Math.Max(0, (rows.FirstOrDefault(row => row.LevelID == 1) ?? rows[0]).BaseCost);

    /// <summary>A row for exactly this level counts as it stands, even 0; else the nearest below, 1 without a usable one.</summary>
    public static float MultiplierAtLevel(IReadOnlyList<IUpgradeRow> rows, int level)
    {
        IUpgradeRow? nearest = null;
        foreach (var row in rows)
        {
            if (level > 0 && row.LevelID == level)
                return row.CostMultiplier;

            if (row.LevelID > (nearest?.LevelID ?? 0) && row.LevelID < level)
                nearest = row;
        }

        return nearest is { CostMultiplier: > 0 } ? nearest.CostMultiplier : 1;
    }

    /// <summary>A price on a level where coins are worth less. It has no digit that players can't read, or 1.23K might not pay 1.23K.</summary>
    public static double Grown(double cost, double factor)
    {
        if (factor == 1)
            return cost;

        var step = ReadableStep(cost * factor);
        return RoundWhole(cost * factor / step) * step;
    }

    /// <summary>The least difference that players can read in so many coins: ten in 1.23K.</summary>
    public static double ReadableStep(double coins) => Math.Pow(10, Math.Max(0, Math.Floor(Math.Log10(Math.Max(1, coins))) - 2));

    public static double RoundWhole(double value) => Math.Round(Math.Max(0, value), MidpointRounding.AwayFromZero);

    public static double RoundCents(double value) => Math.Round(Math.Max(0, value), 2, MidpointRounding.AwayFromZero);
}
