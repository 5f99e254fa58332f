namespace Kestrun.Whirlix;

/// <summary>How far whirlix and launcher are upgraded: as the services say or, without them, as the whirlix was configured.</summary>
public sealed class RunUpgrades(WhirlixServices services) : RunPart
{
    private int configuredSpinner;
    private int configuredLauncher;
    private int? launchedSpinner;

    /// <summary>A won whirlix rolls on as it came, although its player already stands on the next level with nothing bought.</summary>
    public int Spinner =>
        launchedSpinner ?? services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner) ?? configuredSpinner;

    public int Launcher => services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Launcher) ?? configuredLauncher;

    public void Configure(int spinner, int launcher) =>
        (configuredSpinner, configuredLauncher, launchedSpinner) = (Math.Max(spinner, 0), Math.Max(launcher, 0), null);

    public override void BeginRun(in RunStart run) => launchedSpinner = run.SpinnerLevel;

    public override void Reset() => launchedSpinner = null;
}
