using Engine.Cameras;
using Engine.Graphics;

namespace Kestrun.Whirlix;

/// <summary>
/// Decides who has the view at the launcher: the camera that shows it off, the one behind it while it is pulled, or the
/// whirlix's own during a run.
/// </summary>
public sealed partial class WhirlixIdleCameraController : Component, IKeepsLauncherOnShow
{
    private Camera camera = null!;
    private WhirlixOnboardCamera? onboard;
    private VirtualCamera? runView;

    /// <summary>The picture that the player left for the chest.</summary>
    private (Vector3 Position, Quaternion Rotation, float FieldOfView) beforeChest;

    /// <summary>Shows the virtual cameras.</summary>
    public required CameraBrain Brain { get; init; }

    public required VirtualCamera PreLaunchCamera { get; init; }

    public required VirtualCamera UpgradeCamera { get; init; }

    /// <summary>The chest has the view; changes of the whirlix don't take it away.</summary>
    public bool ChestAreaActive { get; private set; }

    private static WhirlixPhase Phase => CurrentWhirlix.Instance.Phase;

    public bool KeepsOnShow => UpgradeFocusActive || ChestAreaActive;

    /// <summary>Leaves the view to a camera of the chest, also after a run that the whirlix's own still looks at.</summary>
    public void YieldToChestArea()
    {
        var seen = RenderScene.Of(World).MainCamera ?? camera;
        beforeChest = (seen.Transform.Position, seen.Transform.Rotation, seen.FieldOfView);
        ChestAreaActive = true;
        TakeViewBack();
        PreLaunchCamera.Priority = UpgradeCamera.Priority = CameraPriorities.Off;
        Brain.ResetState();
    }

    public void RestoreAfterChestArea()
    {
        ChestAreaActive = false;
        // The whirlix's own camera goes on from there.
        camera.Transform.SetPose(beforeChest.Position, beforeChest.Rotation);
        camera.FieldOfView = beforeChest.FieldOfView;
        Follow(Phase);
        Brain.ResetState();
    }

    /// <summary>Shows the present run through a virtual camera; null gives the view back to the whirlix's own.</summary>
    public void ShowRunThrough(VirtualCamera? view)
    {
        if (Phase is WhirlixPhase.Attached or WhirlixPhase.Upgrade)
            return;

        TakeViewBack();
        LeaveRunView();
        runView = view;
        if (view is null)
            HandViewOver();
        else
            view.Priority = CameraPriorities.Run;
    }

    protected override void OnCreated() => camera = Brain.Object.Require<Camera>();

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += Follow;
        Follow(Phase);
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        TakeViewBack();
    }

    private void Follow(WhirlixPhase phase)
    {
        if (ChestAreaActive)
            return;

        if (phase is not (WhirlixPhase.Attached or WhirlixPhase.Upgrade))
        {
            if (runView is null)
                HandViewOver();

            return;
        }

        LeaveRunView();
        TakeViewBack();
        var isOnShow = phase == WhirlixPhase.Upgrade;
        PreLaunchCamera.Priority = isOnShow ? CameraPriorities.Off : CameraPriorities.PreLaunch;
        UpgradeCamera.Priority = isOnShow ? CameraPriorities.Upgrade : CameraPriorities.Standby;
    }

    /// <summary>The whirlix's camera starts on the very picture that was seen last.</summary>
    private void HandViewOver()
    {
        onboard = CurrentWhirlix.Instance.Controller?.Object.GetInChildren<WhirlixOnboardCamera>(includeInactive: true);
        if (onboard is null || onboard.IsActive)
            return;

        Brain.Enabled = camera.Enabled = false;
        onboard.Activate(camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView);
    }

    private void LeaveRunView()
    {
        if (runView is null)
            return;

        runView.Priority = CameraPriorities.Off;
        runView = null;
        Brain.ResetState();
    }

    /// <summary>Also when the whirlix, and its camera with it, is gone. The view cuts back to the launcher.</summary>
    private void TakeViewBack()
    {
        if (camera.Enabled)
            return;

        onboard.OrNull()?.Deactivate();
        Brain.Enabled = camera.Enabled = true;
        Brain.ResetState();
    }
}
