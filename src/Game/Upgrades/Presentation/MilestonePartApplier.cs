using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Changes the parts of a device: in full view, or at once.</summary>
public sealed class MilestonePartApplier(GameWorld world, IUpgradeablePartsProfileProvider profiles, UpgradePresentationCatalogSO catalog)
{
    public async Task ApplyMilestoneAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (upgrade.Shell.Exists() && PartChangePlan.Of(upgrade) is { } plan)
            await BloomOf(upgrade, cancellation).PlayAsync(plan);
    }

    /// <summary>Dresses a device in what its present upgrades give. What it wears already is not touched.</summary>
    public void ApplyEndState(UpgradeableDeviceKind device)
    {
        if (device == UpgradeableDeviceKind.Launcher)
        {
            world.FindFirst<LauncherVisualHost>(includeInactive: true)?.ApplyUpgradeableParts();
            return;
        }

        UpgradeableShellVisuals.Find(world, device)?.Apply(profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel());
        CurrentWhirlix.Instance.Controller?.Terrain.RefreshTerrainPhysicsForLevels();
    }

    private Bloom BloomOf(UpgradePresentationContext upgrade, CancellationToken cancellation) =>
        upgrade.DeviceKind == UpgradeableDeviceKind.Launcher
            ? new LauncherBloom(upgrade, catalog.LauncherBloom, cancellation)
            : new SpinnerBloom(upgrade, catalog.SpinnerBloom, cancellation);
}
