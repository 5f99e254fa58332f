using Engine.Cameras;
using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>Lets an upgrade lead the view to its device, and takes it home again.</summary>
public sealed partial class WhirlixIdleCameraController
{
    /// <summary>Follows what an upgrade shows. Whoever has called <see cref="FocusUpgradeCameraOn"/> may move its offsets and its lens.</summary>
    public required VirtualCamera FocusCamera { get; init; }

    /// <summary>Of the <see cref="FocusCamera"/>, while an upgrade has the view and while none has.</summary>
    public (int Active, int Standby) FocusPriorities { get; set; } = (CameraPriorities.UpgradeFocus, CameraPriorities.Off);

    /// <summary>An upgrade has the view.</summary>
    public bool UpgradeFocusActive { get; private set; }

    /// <summary>From now on the view follows a target. It begins as the present picture, so nothing is seen to change.</summary>
    public void FocusUpgradeCameraOn(Transform target)
    {
        var (position, forward) = (camera.Transform.Position, camera.Transform.Forward);
        FocusCamera.ForcePose(position, camera.Transform.Rotation);
        FocusCamera.Lens = FocusCamera.Lens with { FieldOfView = camera.FieldOfView };
        FocusCamera.Target = target;
        FocusCamera.Object.Require<CameraFollow>().Offset = position - target.Position;
        var composer = FocusCamera.Object.Require<CameraComposer>();
        composer.TargetOffset = position + (forward * Vector3.Distance(position, target.Position)) - target.Position;
        composer.Enabled = settings.BindLookAtTarget;
        FocusCamera.Priority = FocusPriorities.Active;
        UpgradeFocusActive = true;
        Brain.ResetState();
    }

    /// <summary>Glides home. When it is cancelled it ends there at once, unless the next upgrade has the view by then.</summary>
    public async Task BlendToAuthoredUpgradePoseAsync(float seconds, Ease ease = Ease.InOutSine, CancellationToken cancellation = default)
    {
        Brain.BlendOverride = (_, _, _) => seconds;
        Brain.BlendEase = ease;
        LeaveFocus();
        try
        {
            await World.Tasks.Delay(seconds, ClockKind.Game, cancellation);
        }
        catch (OperationCanceledException) when (!UpgradeFocusActive)
        {
            EndUpgradeFocus();
            throw;
        }
        finally
        {
            Brain.BlendOverride = null;
            Brain.BlendEase = Ease.InOutSine;
        }
    }

    /// <summary>Cuts home. When a pull has begun meanwhile, the view glides there as always.</summary>
    public void EndUpgradeFocus()
    {
        LeaveFocus();
        if (Phase == WhirlixPhase.Upgrade)
            Brain.ResetState();
    }

    private void LeaveFocus()
    {
        UpgradeFocusActive = false;
        FocusCamera.Priority = FocusPriorities.Standby;
        FocusCamera.Target = null;
    }
}
