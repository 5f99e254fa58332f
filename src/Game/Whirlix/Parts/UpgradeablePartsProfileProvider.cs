using Engine.Content;
using Game.Levels;
using Scriptables;

namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>What both devices wear on the level that is played, and how far they are upgraded.</summary>
public interface IUpgradeablePartsProfileProvider
{
    UpgradeablePartsProfileSO GetSpinnerProfile();

    UpgradeablePartsProfileSO GetLauncherProfile();

    int GetSpinnerUpgradeLevel();

    int GetLauncherUpgradeLevel();
}

/// <summary>
/// Profiles come from the first place that names one: for the whirlix a variant of "spinnerAb", then a later round, the level that is played, the
/// level settings and the device settings. Without any there are standard ones.
/// </summary>
public sealed class UpgradeablePartsProfileProvider(
    SettingsStore settings,
    IWhirlixStatsProvider? stats = null,
    ISpinnerAbPartsResolver? variants = null,
    ISpinnerFunnelService? funnel = null,
    LevelSettingsSO? levels = null,
    LevelRounds? rounds = null) : IUpgradeablePartsProfileProvider
{
    private const string StandardWhirlix = "WhirlixSettings/Spinner1_UpgradeableParts";
    private const string StandardLauncher = "WhirlixSettings/Launcher2_UpgradeableParts";

    private readonly UpgradeableActiveDeviceSettingsSO devices = settings.Get<UpgradeableActiveDeviceSettingsSO>();
    private readonly HashSet<string> missed = [];

    private int Level => funnel?.GetCurrentFunnelLevel() ?? 0;

    private string? ProfileOfVariant => variants?.TryGetFunnelProfile(Level, out var profile) == true ? profile : null;

    public UpgradeablePartsProfileSO GetSpinnerProfile() => FindFirst(
        ProfileOfVariant, rounds?.SpinnerPartsProfile, stats?.GetOwnStats()?.SpinnerPartsProfile,
        levels?.GetSpinnerPartsProfile(Level), devices.SpinnerPartsProfile, StandardWhirlix);

    public UpgradeablePartsProfileSO GetLauncherProfile() => FindFirst(
        rounds?.Current?.LauncherPartsProfile, stats?.GetOwnStats()?.LauncherPartsProfile,
        levels?.GetLauncherPartsProfile(Level), devices.LauncherPartsProfile, StandardLauncher);

    public int GetSpinnerUpgradeLevel() => LevelOf(WhirlixUpgradeChannel.Spinner, GetSpinnerProfile());

    public int GetLauncherUpgradeLevel() => LevelOf(WhirlixUpgradeChannel.Launcher, GetLauncherProfile());

    private UpgradeablePartsProfileSO FindFirst(params ReadOnlySpan<string?> paths)
    {
        foreach (var path in paths)
        {
            if (string.IsNullOrWhiteSpace(path))
                continue;

            if (settings.Find<UpgradeablePartsProfileSO>(path) is { } profile)
                return profile;

            if (missed.Add(path))
                GameLog.Warning($"[UpgradeableParts] There is no profile '{path}'; the next one that fits takes its place.");
        }

        return new UpgradeablePartsProfileSO();
    }

    private int LevelOf(WhirlixUpgradeChannel channel, UpgradeablePartsProfileSO profile) =>
        Math.Max(0, profile.TestUpgradeLevelActive ? profile.TestUpgradeLevel : stats?.GetCurrentUpgradeLevel(channel) ?? 0);
}
