using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Changes the parts of a device: in full view, or at once.</summary>
public sealed class MilestonePartApplier : IDisposable
{
    private readonly GameWorld world;
    private readonly IUpgradeablePartsProfileProvider profiles;
    private readonly UpgradePresentationCatalogSO catalog;
    private bool isWhirlixLate;

    public MilestonePartApplier(GameWorld world, IUpgradeablePartsProfileProvider profiles, UpgradePresentationCatalogSO catalog)
    {
        (this.world, this.profiles, this.catalog) = (world, profiles, catalog);
        CurrentWhirlix.Instance.RunReset += DressLateWhirlix;
    }

    /// <summary>In full view. What the scene leaves out, such as a second part that goes, changes at its end.</summary>
    public async Task ApplyMilestoneAsync(UpgradePresentationContext upgrade, CancellationToken cancellation)
    {
        if (upgrade.Shell.OrNull() is not { } shell)
            return;

        // A scene before this one may have been left out, or has shown the same.
        shell.Apply(upgrade.Profile, upgrade.PreviousLevel);
        await ChangeOf(upgrade).PlayAsync(cancellation);
        shell.Apply(upgrade.Profile, upgrade.NewLevel);
    }

    /// <summary>
    /// Dresses a device in what its present upgrades give. What it wears already is not touched, and a whirlix that runs or lies in
    /// pieces changes when it is back.
    /// </summary>
    public void ApplyEndState(UpgradeableDeviceKind device)
    {
        if (device == UpgradeableDeviceKind.Launcher)
            world.FindFirst<LauncherVisualHost>(includeInactive: true)?.ApplyUpgradeableParts();
        else if (CurrentWhirlix.Instance.Controller is { } whirlix)
            Dress(whirlix);
    }

    public void Dispose() => CurrentWhirlix.Instance.RunReset -= DressLateWhirlix;

    private void Dress(WhirlixController whirlix)
    {
        isWhirlixLate = whirlix.HasLaunched;
        if (isWhirlixLate)
            return;

        UpgradeableShellVisuals.Find(world, UpgradeableDeviceKind.Spinner)?.Apply(profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel());
        whirlix.Terrain.RefreshTerrainPhysicsForLevels();
    }

    private void DressLateWhirlix()
    {
        if (isWhirlixLate)
            ApplyEndState(UpgradeableDeviceKind.Spinner);
    }

    private PartChange ChangeOf(UpgradePresentationContext upgrade) => (upgrade.DeviceKind, PartChangePlan.Of(upgrade)) switch
    {
        (UpgradeableDeviceKind.Spinner, { } plan) when catalog.SpinnerBloom is { } settings => new SpinnerBloom(upgrade, plan, settings),
        (UpgradeableDeviceKind.Launcher, { } plan) when catalog.LauncherBloom is { } settings => new LauncherBloom(upgrade, plan, settings),
        _ => new PartSlide(upgrade, catalog),
    };
}
