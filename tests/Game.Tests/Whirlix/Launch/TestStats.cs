/*
 * Answers questions about stats, parts and upgrade levels from properties that a test can change
 * at any time. A change takes effect when the game asks again, for example after
 * TestLauncher.ReapplyUpgrades.
 */
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Tests.Whirlix.Launch;

/// <summary>Upgrade levels and parts as a test sets them.</summary>
public sealed class TestStats : IWhirlixStatsProvider, IUpgradeablePartsProfileProvider
{
    public WhirlixStatsSO Level { get; set; } = new();

    public int LauncherLevel { get; set; }

    public int SpinnerLevel { get; set; }

    public UpgradeablePartsProfileSO SpinnerParts { get; set; } = new();

    public UpgradeablePartsProfileSO LauncherParts { get; set; } = new();

    /// <summary>
    /// The level asked for makes no difference: the same stats come back for each of them.
    /// </summary>
    public WhirlixStatsSO? GetStatsForLevel(int level) => Level;

    public WhirlixStatsSO? GetCurrentStats() => Level;

    public WhirlixStatsSO? GetOwnStats() => Level;

    /// <summary>
    /// Channels other than the launcher's share the level of the spinner.
    /// </summary>
    public int GetCurrentUpgradeLevel(WhirlixUpgradeChannel channel) =>
        channel == WhirlixUpgradeChannel.Launcher ? LauncherLevel : SpinnerLevel;

    public UpgradeablePartsProfileSO GetSpinnerProfile() => SpinnerParts;

    public UpgradeablePartsProfileSO GetLauncherProfile() => LauncherParts;

    public int GetSpinnerUpgradeLevel() => SpinnerLevel;

    public int GetLauncherUpgradeLevel() => LauncherLevel;
}
