using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Makes room in the picture: the device that is not upgraded shrinks away, and grows again when the scene is over.</summary>
public sealed class PresentationStage(GameWorld world, UpgradePresentationCatalogSO catalog)
{
    private const float HideSeconds = 0.2f;
    private const float ShowSeconds = 0.25f;

    private Transform? hidden;

    public void HideOther(UpgradeableDeviceKind shown)
    {
        var other = shown == UpgradeableDeviceKind.Launcher ? UpgradeableDeviceKind.Spinner : UpgradeableDeviceKind.Launcher;
        var isUnwanted = shown == UpgradeableDeviceKind.Launcher
            ? catalog.HideSpinnerDuringLauncherMilestone
            : catalog.HideLauncherDuringSpinnerMilestone;
        if (!isUnwanted || UpgradePresentationContext.FeedbackTargetOf(other, world) is not { } device)
            return;

        hidden = device;
        Scale(device, 0, HideSeconds, Ease.InBack);
    }

    public void Restore()
    {
        if (hidden.OrNull() is { } device)
            Scale(device, 1, ShowSeconds, Ease.OutBack);

        hidden = null;
    }

    private void Scale(Transform device, float to, float seconds, Ease ease)
    {
        world.Get<Tweens>().Kill(this);
        device.ScaleTo(to, seconds).WithEase(ease).WithTarget(this);
    }
}
