using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Changes the parts of a device: in full view, or at once.</summary>
public sealed class MilestonePartApplier(GameWorld world, IUpgradeablePartsProfileProvider profiles, UpgradePresentationCatalogSO catalog)
{
    /// <summary>In full view. What the scene leaves out, such as a second part that goes, changes at its end.</summary>
    public async Task ApplyMilestoneAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (upgrade.Shell.OrNull() is not { } shell)
            return;

        await ChangeOf(upgrade).PlayAsync(cancellation);
        shell.Apply(upgrade.Profile, upgrade.NewLevel);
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

    private PartChange ChangeOf(UpgradePresentationContext upgrade) => (upgrade.DeviceKind, PartChangePlan.Of(upgrade)) switch
    {
        (UpgradeableDeviceKind.Spinner, { } plan) when catalog.SpinnerBloom is { } settings => new SpinnerBloom(upgrade, plan, settings),
        (UpgradeableDeviceKind.Launcher, { } plan) when catalog.LauncherBloom is { } settings => new LauncherBloom(upgrade, plan, settings),
        _ => new PartSlide(upgrade, catalog),
    };
}
