using Game.Levels;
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
    public int GetFirstLevelUpgradeTotal()
    {
        var channels = Enum.GetValues<WhirlixUpgradeChannel>();
        if (funnel.GetCurrentFunnelLevel() == 1)
            return channels.Sum(stats.GetCurrentUpgradeLevel);

        return levels.FindLevelData(1) is null ? 0 : channels.Sum(SavedLevel);
    }

    private int SavedLevel(WhirlixUpgradeChannel channel)
    {
        var level = UpgradeLevels.SavedOn(1, channel);
        return stats.GetStatsForLevel(1)?.ClampUpgradeLevel(level) ?? level;
    }
}
