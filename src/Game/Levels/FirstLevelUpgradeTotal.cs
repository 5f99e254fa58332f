using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>How many upgrades the player has bought on the first level, also when that lies behind; early players see fewer adverts.</summary>
public interface IFirstLevelUpgradeTotal
{
    int GetFirstLevelUpgradeTotal();
}

public sealed class FirstLevelUpgradeTotal(
    IWhirlixStatsProvider stats, ILevelDatabaseProvider levels, ISpinnerFunnelService funnel) : IFirstLevelUpgradeTotal
{
    private static readonly (WhirlixUpgradeChannel Channel, string Key)[] Channels =
    [
        (WhirlixUpgradeChannel.Launcher, "SlingUpgradeLevel"),
        (WhirlixUpgradeChannel.Spinner, "CarUpgradeLevel"),
        (WhirlixUpgradeChannel.Income, "IncomeUpgradeLevel"),
    ];

    public int GetFirstLevelUpgradeTotal()
    {
        if (funnel.GetCurrentFunnelLevel() == 1)
            return Channels.Sum(entry => stats.GetCurrentUpgradeLevel(entry.Channel));

        return levels.FindLevelData(1) is null ? 0 : Channels.Sum(entry => SavedLevel(entry.Key));
    }

    /// <summary>A channel that was never saved stands at its first level.</summary>
    private int SavedLevel(string key)
    {
        var level = SaveStore.TryLoadLevelInt(key, 1, "1", out var saved) ? saved : 1;
        return stats.GetStatsForLevel(1)?.ClampUpgradeLevel(level) ?? Math.Max(0, level);
    }
}
