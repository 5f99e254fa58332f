namespace Kestrun.Whirlix;

/// <summary>How far the whirlix and its launcher are upgraded: as the services say now or, without them, as it was configured.</summary>
public sealed class UpgradeLevels(WhirlixServices services)
{
    private int configuredSpinner;
    private int configuredLauncher;

    public int Spinner => services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner) ?? configuredSpinner;

    public int Launcher => services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Launcher) ?? configuredLauncher;

    public void Configure(int spinner, int launcher) =>
        (configuredSpinner, configuredLauncher) = (Math.Max(spinner, 0), Math.Max(launcher, 0));
}
