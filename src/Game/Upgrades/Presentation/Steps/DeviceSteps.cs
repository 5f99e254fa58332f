/*
 * Steps that move the device as a whole, one for minor upgrades and one for milestones. Both hand
 * the feedback target to UpgradeDeviceMotions, and end at once when there is none, so the steps
 * after them still run.
 */
namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>The device's short answer to an upgrade that brings no new part.</summary>
public sealed class DeviceShakeStep(UpgradePresentationCatalogSO catalog, UpgradeDeviceMotions motions)
    : UpgradeFeedbackStep(UpgradeFeedbackStepKind.DeviceShake)
{
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (upgrade.FeedbackTarget is not { } device)
            return Task.CompletedTask;

        // A punch ends with its tweens, a shake after its duration on the game clock.
        return catalog.GetMinorFeedbackMode(upgrade.DeviceKind) == MinorDeviceFeedbackMode.ScalePunch
            ? motions.PunchAsync(device, catalog.GetMinorScalePunch(upgrade.DeviceKind), cancellation)
            : motions.ShakeAsync(device, catalog.DeviceShakeDuration, catalog.DeviceShakeStrength, cancellation);
    }
}

/// <summary>Lets the device swell for a moment, whatever its short answer is.</summary>
public sealed class MilestoneScalePunchStep(UpgradePresentationCatalogSO catalog, UpgradeDeviceMotions motions)
    : UpgradeFeedbackStep(UpgradeFeedbackStepKind.MilestoneScalePunch)
{
    /// <summary>
    /// Takes its size and times from the minor punch, so changing those settings alters milestones
    /// too. By default it lasts 0.08 + 0.1 = 0.18 s.
    /// </summary>
    public override Task PlayAsync(UpgradePresentationContext upgrade, CancellationToken cancellation) => upgrade.FeedbackTarget is { } device
        ? motions.PunchAsync(device, catalog.GetMinorScalePunch(upgrade.DeviceKind), cancellation)
        : Task.CompletedTask;
}
