using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>Writes down the result when a run has ended, and pays for it when the player goes on.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    private WhirlixLauncherController launcher = null!;
    private WhirlixController? whirlix;
    private Application? application;

    [Inject]
    public IRunEndRewardCoordinator? Rewards { get; set; }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        application = World.Find<Application>();
    }

    protected override void OnEnabled()
    {
        // Who closes the window over the result has earned it too.
        if (application is not null)
            application.Quitting += Pay;

        launcher.WhirlixChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        launcher.WhirlixChanged -= Follow;
        if (application is not null)
            application.Quitting -= Pay;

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

    private void OnRunEnded()
    {
        var services = whirlix!.Services;
        services.AirTime?.EndEpisode();
        LastRunResult.SetAirSeconds(services.AirTime?.RewardableSeconds ?? 0);
        LastRunResult.SetRunDiamonds(services.Diamonds?.Count ?? 0);
        services.Distance?.RecordRunEnd(whirlix);
        Rewards?.OnRunEnded(whirlix);
        GameEvents.RunEndFlowStarted?.Invoke();
    }
}
