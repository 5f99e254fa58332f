using Engine.Motion;
using Game.Economy;
using Kestrun.Whirlix.Fx;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Haptic;
using QL.Sound;
using Scriptables;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Shows a bought upgrade on its device, which puts on new parts at once.</summary>
public sealed class UpgradePurchaseListener : IDisposable
{
    private readonly UpgradeSales sales;
    private readonly GameWorld world;
    private readonly IUpgradeablePartsProfileProvider profiles;
    private readonly IUpgradePartDisplayNames names;
    private readonly UpgradePresentationCatalogSO catalog;
    private readonly GameSetttingsSO settings;

    public UpgradePurchaseListener(
        UpgradeSales sales,
        GameWorld world,
        IUpgradeablePartsProfileProvider profiles,
        IUpgradePartDisplayNames names,
        UpgradePresentationCatalogSO catalog,
        GameSetttingsSO settings)
    {
        (this.sales, this.world, this.profiles, this.names, this.catalog, this.settings) = (sales, world, profiles, names, catalog, settings);
        sales.Upgraded += Show;
    }

    public void Dispose() => sales.Upgraded -= Show;

    private void Show(UpgradeStep step)
    {
        if (UpgradePresentationContext.Of(step.Type, step.OldLevel, step.NewLevel, profiles, world) is not { } upgrade)
            return;

        Dress(upgrade);
        if (settings.ShouldSkipUpgradePresentation)
            return;

        Move(upgrade);
        if (upgrade.Kind == UpgradePresentationKind.MilestoneVisual)
            Announce(upgrade);
    }

    private void Dress(UpgradePresentationContext upgrade)
    {
        if (upgrade.DeviceKind == UpgradeableDeviceKind.Launcher)
        {
            world.FindFirst<LauncherVisualHost>(includeInactive: true)?.ApplyUpgradeableParts();
            return;
        }

        upgrade.Shell?.Apply(upgrade.Profile, upgrade.NewLevel);
        if (CurrentWhirlix.Instance.Controller is not { } whirlix)
            return;

        whirlix.RebuildColliderRig();
        whirlix.Terrain.RefreshTerrainPhysicsForLevels();
        WhirlixSpinnerSpinBlurController.RequestRebuild(whirlix.Transform);
    }

    private void Move(UpgradePresentationContext upgrade)
    {
        if (upgrade.FeedbackTarget is not { } device)
            return;

        // The next upgrade may come before the last motion has ended.
        world.Get<Tweens>().Kill(device, complete: true);
        if (upgrade.Kind == UpgradePresentationKind.Minor
            && catalog.GetMinorFeedbackMode(upgrade.DeviceKind) == MinorDeviceFeedbackMode.RotationShake)
        {
            device.ShakeRotation(catalog.DeviceShakeDuration, new Vector3(catalog.DeviceShakeStrength));
        }
        else
        {
            Punch(device, catalog.GetMinorScalePunch(upgrade.DeviceKind));
        }
    }

    private void Punch(Transform device, MinorScalePunchSettings punch) => world.Get<Tweens>().Sequence().WithTarget(device)
        .Append(device.ScaleTo(punch.PeakScale, punch.UpDuration))
        .Append(device.ScaleTo(1, punch.DownDuration).WithEase(Ease.InOutQuad));

    private void Announce(UpgradePresentationContext upgrade)
    {
        HapticService.PlayPreset(HapticPresetId.UpgradePartSnapHeavy);
        SoundService.Play(SoundPresetId.UpgradePartSnap);
        if (names.GetDisplayName(upgrade) is { Length: > 0 } name)
            world.FindFirst<UpgradePartNameOverlayPresenter>()?.Show(name, catalog.NameOverlayDuration);
    }
}
