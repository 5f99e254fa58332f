namespace Kestrun.Whirlix;

/// <summary>Writes down the result when a run has ended.</summary>
public sealed class WhirlixStoppedFlow : Component
{
    private WhirlixLauncherController launcher = null!;
    private WhirlixController? whirlix;

    protected override void OnCreated() => launcher = Object.Require<WhirlixLauncherController>();

    protected override void OnEnabled()
    {
        launcher.WhirlixChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        launcher.WhirlixChanged -= Follow;
        Leave();
    }

    private void Follow()
    {
        Leave();
        whirlix = launcher.CurrentWhirlix;
        if (whirlix is not null)
            whirlix.RunEnded += OnRunEnded;
    }

    private void Leave()
    {
        if (whirlix is not null)
            whirlix.RunEnded -= OnRunEnded;
    }

    private void OnRunEnded()
    {
        var services = whirlix!.Services;
        services.AirTime?.EndEpisode();
        LastRunResult.SetAirSeconds(services.AirTime?.RewardableSeconds ?? 0);
        LastRunResult.SetRunDiamonds(services.Diamonds?.Count ?? 0);
        services.Distance?.RecordRunEnd(whirlix);
        GameEvents.RunEndFlowStarted?.Invoke();
    }
}
