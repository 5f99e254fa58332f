using Engine.Cameras;
using Engine.Content;
using Engine.Graphics;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Decides who has the view at the launcher: the camera that shows it off, the one behind it while it is pulled, or the
/// whirlix's own during a run.
/// </summary>
public sealed partial class WhirlixIdleCameraController : Component, IKeepsLauncherOnShow
{
    private Camera camera = null!;
    private IdleCameraSettings settings = null!;
    private WhirlixOnboardCamera? onboard;
    private VirtualCamera? runView;
    private bool isOnShow;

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
        SetPriorities();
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

    protected override void OnCreated() => (camera, settings) = (Brain.Object.Require<Camera>(), World.Settings<IdleCameraSettings>());

    protected override void OnEnabled()
    {
        World.Get<SettingsStore>().Changed += FollowSettings;
        FollowSettings();
        CurrentWhirlix.Instance.PhaseChanged += Follow;
        Follow(Phase);
    }

    protected override void OnDisabled()
    {
        World.Get<SettingsStore>().Changed -= FollowSettings;
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        TakeViewBack();
    }

    private static void Place(VirtualCamera camera, LauncherView view)
    {
        camera.Transform.SetLocalPose(view.Position, Rotations.FromEuler(view.PitchDegrees, view.YawDegrees, 0));
        camera.Object.Require<WidthKeeper>().Upright = view.FieldOfView;
    }

    private void FollowSettings()
    {
        Place(UpgradeCamera, settings.UpgradeView);
        Place(PreLaunchCamera, settings.PreLaunchView);
        Brain.DefaultBlendSeconds = settings.DefaultBlendSeconds;
        SetPriorities();
    }

    private void SetPriorities() => (UpgradeCamera.Priority, PreLaunchCamera.Priority) =
        ChestAreaActive ? (settings.InactiveFollowCameraPriority, settings.InactiveFollowCameraPriority)
        : isOnShow ? (settings.UpgradeCameraActivePriority, settings.InactiveFollowCameraPriority)
        : (settings.UpgradeCameraStandbyPriority, settings.PreLaunchCameraPriority);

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
        TakeViewBack(mayGlide: !settings.SnapToUpgradeCameraAfterOnboard);
        isOnShow = phase == WhirlixPhase.Upgrade;
        SetPriorities();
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

    /// <summary>Also when the whirlix, and its camera with it, is gone.</summary>
    /// <param name="mayGlide">From the picture before the launch. Otherwise, and from a lost whirlix, the view cuts back to the launcher.</param>
    private void TakeViewBack(bool mayGlide = false)
    {
        if (camera.Enabled)
            return;

        onboard.OrNull()?.Deactivate();
        Brain.Enabled = camera.Enabled = true;
        if (!mayGlide || !onboard.Exists())
            Brain.ResetState();
    }
}
