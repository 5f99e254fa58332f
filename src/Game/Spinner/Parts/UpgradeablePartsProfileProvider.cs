/*
 * Finds the parts profile and upgrade level of the spinner and the launcher. A profile's name
 * comes from the current stats or, failing that, from the device settings; for the spinner, a
 * funnel variant goes before both. Find then loads the profile by that name.
 */
using Engine.Content;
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

public sealed class UpgradeablePartsProfileProvider(
    SettingsStore settings, IWhirlixStatsProvider? stats = null, ISpinnerAbPartsResolver? variants = null, ISpinnerFunnelService? funnel = null)
    : IUpgradeablePartsProfileProvider
{
    private readonly UpgradeableActiveDeviceSettingsSO devices = settings.Get<UpgradeableActiveDeviceSettingsSO>();

    /// <summary>
    /// Null without a funnel service, without a resolver, or when the resolver has no profile for
    /// the current funnel level.
    /// </summary>
    private string? ProfileOfVariant =>
        funnel is not null && variants?.TryGetFunnelProfile(funnel.GetCurrentFunnelLevel(), out var profile) == true ? profile : null;

    /// <summary>
    /// A variant's name that is blank but not null still skips the stats, and Find then takes the
    /// standard.
    /// </summary>
    public UpgradeablePartsProfileSO GetSpinnerProfile() =>
        Find(ProfileOfVariant ?? stats?.GetCurrentStats()?.SpinnerPartsProfile, devices.SpinnerPartsProfile);

    public UpgradeablePartsProfileSO GetLauncherProfile() => Find(stats?.GetCurrentStats()?.LauncherPartsProfile, devices.LauncherPartsProfile);

    public int GetSpinnerUpgradeLevel() => LevelOf(WhirlixUpgradeChannel.Spinner);

    public int GetLauncherUpgradeLevel() => LevelOf(WhirlixUpgradeChannel.Launcher);

    private UpgradeablePartsProfileSO Find(string? ofLevel, string standard) =>
        settings.Get<UpgradeablePartsProfileSO>(string.IsNullOrWhiteSpace(ofLevel) ? standard : ofLevel);

    /// <summary>
    /// Without stats, devices count as not upgraded.
    /// </summary>
    private int LevelOf(WhirlixUpgradeChannel channel) =>
        stats?.GetCurrentUpgradeLevel(channel) ?? 0;
}
