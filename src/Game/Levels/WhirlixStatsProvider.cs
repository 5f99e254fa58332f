using Game.Levels;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>The stats of a level, and how far the player has upgraded on the current one.</summary>
public interface IWhirlixStatsProvider
{
    WhirlixStatsSO? GetStatsForLevel(int level);

    WhirlixStatsSO? GetCurrentStats();

    /// <summary>Those of the player's own level, also where an A/B test has put another one's landscape and goals.</summary>
    WhirlixStatsSO? GetOwnStats();

    /// <summary>Never above what the level allows.</summary>
    int GetCurrentUpgradeLevel(WhirlixUpgradeChannel channel);
}

public static class UpgradeLevelFallback
{
    /// <summary>The same for a number that may be no channel, as one from outside: then the fallback counts, within the same limits.</summary>
    public static int GetUpgradeLevel(this IWhirlixStatsProvider stats, WhirlixUpgradeChannel channel, int fallback) => Enum.IsDefined(channel)
        ? stats.GetCurrentUpgradeLevel(channel)
        : stats.GetCurrentStats()?.ClampUpgradeLevel(fallback) ?? Math.Max(0, fallback);
}

public sealed class WhirlixStatsProvider(
    LevelSettingsSO levelSettings,
    ISpinnerFunnelService funnel,
    UpgradeLevels levels,
    GameSetttingsSO? settings = null,
    ILevelAbEnvironmentResolver? environments = null) : IWhirlixStatsProvider
{
    public WhirlixStatsSO? GetStatsForLevel(int level) =>
        LevelTestLoop.IsForced(settings) ? levelSettings.TestStats : levelSettings.GetStats(environments.StatsLevelOf(level));

    public WhirlixStatsSO? GetCurrentStats() => GetStatsForLevel(environments.CurrentLevel(funnel));

    public WhirlixStatsSO? GetOwnStats() =>
        LevelTestLoop.IsForced(settings) ? levelSettings.TestStats : levelSettings.GetStats(funnel.GetCurrentFunnelLevel());

    public int GetCurrentUpgradeLevel(WhirlixUpgradeChannel channel)
    {
        var stats = GetCurrentStats();
        var level = stats is { EditorTestOverrides: { TestLevelActive: true } test }
            ? test.LevelOf(channel)
            : levels[channel];
        return stats?.ClampUpgradeLevel(level) ?? Math.Max(0, level);
    }
}
