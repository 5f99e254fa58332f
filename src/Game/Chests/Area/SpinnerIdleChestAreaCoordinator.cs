using Engine.Content;
using Kestrun.Whirlix;

namespace SpinnerChest.Idle;

/// <summary>Shows the place where chests are opened, and leads the view there and back. It leaves by itself when a run begins.</summary>
public sealed class SpinnerIdleChestAreaCoordinator : Component, IChestArea
{
    private SceneObject? stage;
    private bool isForFreeChest;

    [Inject]
    public ChestAreaProxy? Proxy { get; set; }

    [Inject]
    public IdleChestCooldownTimer? FreeChest { get; set; }

    /// <summary>Has the view while the area is closed. Null in a world without a launcher.</summary>
    public WhirlixIdleCameraController? LauncherView { get; init; }

    public bool IsOpen => stage is { IsActiveSelf: true };

    /// <summary>All that is there, also the camera. It sleeps while nobody looks.</summary>
    private SceneObject Stage => stage ??= ChestStage.Build(Transform);

    public void Open()
    {
        if (IsOpen)
        {
            GameEvents.ChestAreaEntered.Raise();
        }
        else if (FreeChest is { IsReady: true })
        {
            OpenForced();
            isForFreeChest = true;
        }
    }

    public void OpenForced()
    {
        if (!IsOpen)
        {
            isForFreeChest = false;
            var shown = Stage;
            LauncherView.OrNull()?.YieldToChestArea();
            shown.IsActiveSelf = true;
        }

        GameEvents.ChestAreaEntered.Raise();
    }

    public void Close()
    {
        if (!IsOpen)
            return;

        Stage.IsActiveSelf = false;
        LauncherView.OrNull()?.RestoreAfterChestArea();
        GameEvents.ChestAreaLeft.Raise();
    }

    public void Toggle()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    protected override void OnCreated() => PrepareAsync().Forget("Preparing the chest area");

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += LeaveForRun;
        FreeChest?.Changed += LeaveWithFreeChest;
        if (Proxy is not null)
            Proxy.Current = this;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= LeaveForRun;
        FreeChest?.Changed -= LeaveWithFreeChest;
        if (Proxy?.Current == this)
            Proxy.Current = null;
    }

    /// <summary>
    /// Behind the loading screen. All of it wakes for a moment, so that its shaders and meshes are ready when the player first comes.
    /// </summary>
    private async Task PrepareAsync()
    {
        await World.Get<ContentStore>().LoadAllAsync(ChestStage.Content, cancellation: DestroyToken);
        if (IsOpen)
            return;

        Stage.IsActiveSelf = true;
        Stage.IsActiveSelf = false;
    }

    private void LeaveWithFreeChest()
    {
        if (isForFreeChest && FreeChest is { IsReady: false })
            Close();
    }

    private void LeaveForRun(WhirlixPhase phase)
    {
        if (phase is not (WhirlixPhase.Upgrade or WhirlixPhase.Attached))
            Close();
    }
}
