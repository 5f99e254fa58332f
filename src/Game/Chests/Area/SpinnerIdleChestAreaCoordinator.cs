using Kestrun.Whirlix;

namespace SpinnerChest.Idle;

/// <summary>
/// Shows the place where chests are opened, and leads the view there and back. It leaves by itself when the countdown of the free
/// chest starts anew, and when a run begins.
/// </summary>
public sealed class SpinnerIdleChestAreaCoordinator : Component, IChestArea
{
    private bool isForced;

    [Inject]
    public IIdleChestCooldownTimer? Timer { get; set; }

    [Inject]
    public ChestAreaProxy? Proxy { get; set; }

    /// <summary>All that is there, also the camera. It sleeps while nobody looks.</summary>
    public required SceneObject Stage { get; init; }

    /// <summary>Has the view otherwise. Null in a world without a launcher.</summary>
    public WhirlixIdleCameraController? LauncherView { get; init; }

    public bool IsOpen => Stage.IsActiveSelf;

    public void Open()
    {
        if (IsOpen || Timer is { IsReady: true })
            Enter(forced: false);
    }

    public void OpenForced() => Enter(forced: true);

    public void Close()
    {
        if (!IsOpen)
            return;

        Stage.IsActiveSelf = false;
        LauncherView.OrNull()?.RestoreAfterChestArea();
        GameEvents.ChestAreaLeft.Raise();
    }

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += LeaveForRun;
        if (Timer is not null)
            Timer.Changed += LeaveWhenTaken;

        if (Proxy is not null)
            Proxy.Current = this;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= LeaveForRun;
        if (Timer is not null)
            Timer.Changed -= LeaveWhenTaken;

        if (Proxy?.Current == this)
            Proxy.Current = null;
    }

    /// <summary>Whoever is there already sees the next chest.</summary>
    private void Enter(bool forced)
    {
        if (!IsOpen)
        {
            isForced = forced;
            LauncherView.OrNull()?.YieldToChestArea();
            Stage.IsActiveSelf = true;
        }

        GameEvents.ChestAreaEntered.Raise();
    }

    private void LeaveWhenTaken()
    {
        if (!isForced && Timer is { IsReady: false })
            Close();
    }

    private void LeaveForRun(WhirlixPhase phase)
    {
        if (phase is not (WhirlixPhase.Upgrade or WhirlixPhase.Attached))
            Close();
    }
}
