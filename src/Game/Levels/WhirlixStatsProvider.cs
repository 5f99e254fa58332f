using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>The stats of a level, and how far the player has upgraded on the current one.</summary>
public interface IWhirlixStatsProvider
{
    WhirlixStatsSO? GetStatsForLevel(int level);

    WhirlixStatsSO? GetCurrentStats();

    /// <summary>Never above what the level allows.</summary>
    int GetCurrentUpgradeLevel(WhirlixUpgradeChannel channel);
}

public sealed class WhirlixStatsProvider(
    LevelSettingsSO levelSettings, ISpinnerFunnelService funnel, UpgradeLevels levels, GameSetttingsSO? settings = null)
    : IWhirlixStatsProvider
{
    public WhirlixStatsSO? GetStatsForLevel(int level) =>
        LevelTestLoop.IsForced(settings) ? levelSettings.TestStats : levelSettings.GetStats(level);

    public WhirlixStatsSO? GetCurrentStats() => GetStatsForLevel(funnel.GetCurrentFunnelLevel());

    public int GetCurrentUpgradeLevel(WhirlixUpgradeChannel channel)
    {
        var stats = GetCurrentStats();
        var level = stats is { EditorTestOverrides: { TestLevelActive: true } test }
            ? test.LevelOf(channel)
            : levels[channel];
        return stats?.ClampUpgradeLevel(level) ?? Math.Max(0, level);
    }
}
