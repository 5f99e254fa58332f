using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Shows a bought upgrade on its device, which puts on new parts at once.</summary>
public sealed class UpgradePurchaseListener : IDisposable
{
    private readonly GameWorld world;
    private readonly IUpgradeablePartsProfileProvider profiles;
    private readonly UpgradePresentationCatalogSO catalog;

    public UpgradePurchaseListener(GameWorld world, IUpgradeablePartsProfileProvider profiles, UpgradePresentationCatalogSO catalog)
    {
        this.world = world;
        this.profiles = profiles;
        this.catalog = catalog;
        GameEvents.UpgradePurchased += OnPurchased;
    }

    public void Dispose() => GameEvents.UpgradePurchased -= OnPurchased;

    private void OnPurchased(ThreeButtonUpgradeType type)
    {
        var whirlix = CurrentWhirlix.Instance.Controller;
        if (type == ThreeButtonUpgradeType.LAUNCHER)
        {
            Show(UpgradeableDeviceKind.Launcher, profiles.GetLauncherProfile(), profiles.GetLauncherUpgradeLevel());
        }
        else if (type == ThreeButtonUpgradeType.SPINNER)
        {
            Show(UpgradeableDeviceKind.Spinner, profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel());
            whirlix?.RebuildColliderRig();
            whirlix?.RefreshTerrainPhysicsForLevels();
        }
    }

    private void Show(UpgradeableDeviceKind kind, UpgradeablePartsProfileSO profile, int level)
    {
        if (UpgradeableShellVisuals.Find(world, kind) is not { } shell)
            return;

        shell.Apply(profile, level);
        Punch(shell.Transform);
        if (!UpgradeSlotDiff.Compute(profile, level - 1, level).HasChanges)
            return;

        HapticService.PlayPreset(HapticPresetId.UpgradePartSnapHeavy);
        SoundService.Play(SoundPresetId.UpgradePartSnap);
    }

    private void Punch(Transform device)
    {
        var tweens = world.Get<Tweens>();
        tweens.Kill(device);
        device.LocalScale = Vector3.One;
        tweens.Sequence()
            .Append(device.ScaleTo(catalog.PunchPeakScale, catalog.PunchUpSeconds))
            .Append(device.ScaleTo(1, catalog.PunchDownSeconds));
    }
}
