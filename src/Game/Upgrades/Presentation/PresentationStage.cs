using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// Gets the devices ready for a scene: the one that is upgraded crouches for its leap, the other makes room in the picture, and grows again
/// at the end.
/// </summary>
public sealed class PresentationStage(GameWorld world, UpgradePresentationCatalogSO catalog, UpgradeDeviceMotions motions)
{
    private const float HideSeconds = 0.2f;
    private const float ShowSeconds = 0.25f;

    public Task SetAsync(UpgradeableDeviceKind shown, CancellationToken cancellation)
    {
        if (UpgradePresentationContext.FeedbackTargetOf(shown, world) is { } device)
            motions.Crouch(device, catalog.CameraFocusDuration);

        return HidesOther(shown) ? Resize(Other(shown), 0, HideSeconds, Ease.InBack, cancellation) : Task.CompletedTask;
    }

    public Task BringBackAsync(UpgradeableDeviceKind shown, CancellationToken cancellation) =>
        HidesOther(shown) ? Resize(Other(shown), 1, ShowSeconds, Ease.OutBack, cancellation) : Task.CompletedTask;

    /// <summary>Both devices stand there at once, whatever was going on.</summary>
    public void Clear()
    {
        foreach (var device in Enum.GetValues<UpgradeableDeviceKind>())
        {
            if (UpgradePresentationContext.FeedbackTargetOf(device, world) is { } target)
                motions.Rest(target);
        }
    }

    private static UpgradeableDeviceKind Other(UpgradeableDeviceKind device) =>
        device == UpgradeableDeviceKind.Launcher ? UpgradeableDeviceKind.Spinner : UpgradeableDeviceKind.Launcher;

    private bool HidesOther(UpgradeableDeviceKind shown) =>
        shown == UpgradeableDeviceKind.Launcher ? catalog.HideSpinnerDuringLauncherMilestone : catalog.HideLauncherDuringSpinnerMilestone;

    private Task Resize(UpgradeableDeviceKind device, float scale, float seconds, Ease ease, CancellationToken cancellation) =>
        UpgradePresentationContext.FeedbackTargetOf(device, world) is { } target
            ? motions.ResizeAsync(target, scale, seconds, ease, cancellation)
            : Task.CompletedTask;
}
