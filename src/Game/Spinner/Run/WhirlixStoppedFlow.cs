using Engine.Input;
using Engine.UI;

namespace Kestrun.Whirlix;

/// <summary>Writes down the result when a run has ended, and takes the whirlix back for the next one.</summary>
/// <remarks>It comes before the launcher, so that the touch that takes the whirlix back can go on as a pull.</remarks>
[ExecutionOrder(-1)]
public sealed class WhirlixStoppedFlow : Component, IFrameUpdate
{
    /// <summary>Taps that were still meant to steer don't count.</summary>
    private const double ShortestShowSeconds = 0.6;

    private WhirlixLauncherController launcher = null!;
    private WhirlixController? whirlix;
    private double endTime;

    public void FrameUpdate()
    {
        // Until there are screens for the end of a run, a tap on the world leads on.
        var isOver = launcher.CurrentWhirlix?.Phase is WhirlixPhase.Stopped or WhirlixPhase.Win;
        if (!isOver || World.Clock.Time < endTime + ShortestShowSeconds || !World.Get<PlayerInput>().Pointer.IsPressed)
            return;

        if (World.Find<UserInterface>()?.IsPointerOver() == true)
            return;

        launcher.ResetAfterRun();
        launcher.RequestAttachedPhase();
    }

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
        endTime = World.Clock.Time;
        var services = whirlix!.Services;
        services.AirTime?.EndEpisode();
        LastRunResult.SetAirSeconds(services.AirTime?.RewardableSeconds ?? 0);
        LastRunResult.SetRunDiamonds(services.Diamonds?.Count ?? 0);
        services.Distance?.RecordRunEnd(whirlix);
        GameEvents.RunEndFlowStarted?.Invoke();
    }
}
