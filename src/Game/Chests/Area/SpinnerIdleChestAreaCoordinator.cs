using Engine.Content;
using Kestrun.Whirlix;

namespace SpinnerChest.Idle;

/// <summary>Shows the place where chests are opened, and leads the view there and back. It leaves by itself when a run begins.</summary>
public sealed class SpinnerIdleChestAreaCoordinator : Component, IChestArea
{
    private SceneObject? stage;

    [Inject]
    public ChestAreaProxy? Proxy { get; set; }

    /// <summary>Has the view while the area is closed. Null in a world without a launcher.</summary>
    public WhirlixIdleCameraController? LauncherView { get; init; }

    public bool IsOpen => stage is { IsActiveSelf: true };

    /// <summary>All that is there, also the camera. It sleeps while nobody looks.</summary>
    private SceneObject Stage => stage ??= ChestStage.Build(Transform);

    public void Open()
    {
        if (!IsOpen)
        {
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

    protected override void OnCreated() => PrepareAsync().Forget("Preparing the chest area");

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += LeaveForRun;
        if (Proxy is not null)
            Proxy.Current = this;
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= LeaveForRun;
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

    private void LeaveForRun(WhirlixPhase phase)
    {
        if (phase is not (WhirlixPhase.Upgrade or WhirlixPhase.Attached))
            Close();
    }
}
