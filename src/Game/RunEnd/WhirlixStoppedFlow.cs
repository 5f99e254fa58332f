using Engine.Platform;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>Writes down the result when a run has ended, and pays for it when the player goes on.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    private WhirlixLauncherController launcher = null!;
    private WhirlixController? whirlix;
    private Application? application;

    [Inject]
    public IRunEndRewardCoordinator? Rewards { get; set; }

    [Inject]
    public LevelAdvanceCoordinator? Levels { get; set; }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        application = World.Find<Application>();
    }

    protected override void OnEnabled()
    {
        if (application is not null)
            application.Quitting += KeepResult;

        launcher.WhirlixChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        launcher.WhirlixChanged -= Follow;
        if (application is not null)
            application.Quitting -= KeepResult;

        Leave();
    }

    private void Follow()
    {
        Leave();
        whirlix = launcher.CurrentWhirlix;
        if (whirlix is null)
            return;

        whirlix.RunEnded += OnRunEnded;
        whirlix.RunReset += Pay;
    }

    private void Leave()
    {
        if (whirlix is null)
            return;

        whirlix.RunEnded -= OnRunEnded;
        whirlix.RunReset -= Pay;
        // One that goes away is never reset.
        Pay();
    }

    private void Pay() => Rewards?.CreditRewards();

    /// <summary>Who closes the window over a result has earned it too, and the way to the next level with a win.</summary>
    private void KeepResult()
    {
        Pay();
        if (launcher.CurrentWhirlix?.Phase == WhirlixPhase.Win)
            Levels?.TryBeginAdvance();
    }

    private void OnRunEnded()
    {
        var services = whirlix!.Services;
        services.AirTime?.EndEpisode();
        LastRunResult.SetAirSeconds(services.AirTime?.RewardableSeconds ?? 0);
        LastRunResult.SetRunDiamonds(services.Diamonds?.Count ?? 0);
        services.Distance?.RecordRunEnd(whirlix);
        Rewards?.OnRunEnded(whirlix);
        GameEvents.RunEndFlowStarted.Raise();
    }
}
