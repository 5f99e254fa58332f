namespace Kestrun.Whirlix;

/// <summary>How far whirlix and launcher are upgraded: as the services say or, without them, as the whirlix was configured.</summary>
public sealed class RunUpgrades(WhirlixServices services) : RunPart
{
    private int configuredWhirlix;
    private int configuredLauncher;
    private int? launchedWhirlix;

    /// <summary>A won whirlix rolls on as it came, although its player already stands on the next level with nothing bought.</summary>
    public int Spinner =>
        launchedWhirlix ?? services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner) ?? configuredWhirlix;

    public int Launcher => services.Stats?.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Launcher) ?? configuredLauncher;

    public void Configure(int whirlix, int launcher) =>
        (configuredWhirlix, configuredLauncher, launchedWhirlix) = (Math.Max(whirlix, 0), Math.Max(launcher, 0), null);

    public override void BeginRun(in RunStart run) => launchedWhirlix = run.SpinnerLevel;

    public override void Reset() => launchedWhirlix = null;
}
