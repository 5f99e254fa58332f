using Engine.Cameras;
using Engine.Graphics;

namespace Kestrun.Whirlix;

/// <summary>
/// Decides who has the view at the launcher: the camera that shows it off, the one behind it while it is pulled, or the
/// whirlix's own during a run.
/// </summary>
public sealed partial class WhirlixIdleCameraController : Component
{
    private WhirlixLauncherController launcher = null!;
    private Camera camera = null!;
    private WhirlixController? whirlix;
    private WhirlixOnboardCamera? onboard;

    /// <summary>Shows the virtual cameras.</summary>
    public required CameraBrain Brain { get; init; }

    public required VirtualCamera PreLaunchCamera { get; init; }

    public required VirtualCamera UpgradeCamera { get; init; }

    /// <summary>The chest has the view; changes of the whirlix don't take it away.</summary>
    public bool ChestAreaActive { get; private set; }

    private WhirlixPhase Phase => whirlix.OrNull()?.Phase ?? WhirlixPhase.Upgrade;

    /// <summary>How long the view takes from one idle camera to another.</summary>
    public float GetDefaultBlendSeconds() => Brain.DefaultBlendSeconds > 0 ? Brain.DefaultBlendSeconds : 1;

    /// <summary>Leaves the view to a camera of the chest.</summary>
    public void YieldToChestArea()
    {
        ChestAreaActive = true;
        PreLaunchCamera.Priority = UpgradeCamera.Priority = CameraPriorities.Off;
    }

    public void RestoreAfterChestArea()
    {
        ChestAreaActive = false;
        Follow(Phase);
        Brain.ResetState();
    }

    protected override void OnCreated()
    {
        launcher = Object.Require<WhirlixLauncherController>();
        camera = Brain.Object.Require<Camera>();
    }

    protected override void OnEnabled()
    {
        launcher.WhirlixChanged += BindWhirlix;
        BindWhirlix();
    }

    protected override void OnDisabled()
    {
        launcher.WhirlixChanged -= BindWhirlix;
        Bind(null);
    }

    private void BindWhirlix() => Bind(launcher.CurrentWhirlix);

    private void Bind(WhirlixController? next)
    {
        if (whirlix is not null)
            whirlix.PhaseChanged -= Follow;

        TakeViewBack();
        whirlix = next;
        onboard = next?.Object.GetInChildren<WhirlixOnboardCamera>(includeInactive: true);
        if (next is not null)
            next.PhaseChanged += Follow;

        Follow(Phase);
    }

    private void Follow(WhirlixPhase phase)
    {
        if (ChestAreaActive)
            return;

        if (phase is not (WhirlixPhase.Attached or WhirlixPhase.Upgrade))
        {
            HandViewOver();
            return;
        }

        TakeViewBack();
        var isOnShow = phase == WhirlixPhase.Upgrade;
        PreLaunchCamera.Priority = isOnShow ? CameraPriorities.Off : CameraPriorities.PreLaunch;
        UpgradeCamera.Priority = isOnShow ? CameraPriorities.Upgrade : CameraPriorities.Standby;
    }

    /// <summary>The whirlix's camera starts on the very picture that was seen last.</summary>
    private void HandViewOver()
    {
        if (!onboard.Exists() || onboard.IsActive)
            return;

        Brain.Enabled = camera.Enabled = false;
        onboard.Activate(camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView);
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
