using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>Puts the parts of a bought upgrade on its device.</summary>
public sealed class UpgradePurchaseListener : IDisposable
{
    private readonly GameWorld world;
    private readonly IUpgradeablePartsProfileProvider profiles;

    public UpgradePurchaseListener(GameWorld world, IUpgradeablePartsProfileProvider profiles)
    {
        this.world = world;
        this.profiles = profiles;
        GameEvents.UpgradePurchased += OnPurchased;
    }

    public void Dispose() => GameEvents.UpgradePurchased -= OnPurchased;

    private void OnPurchased(ThreeButtonUpgradeType type)
    {
        if (type == ThreeButtonUpgradeType.LAUNCHER)
        {
            Apply(UpgradeableDeviceKind.Launcher, profiles.GetLauncherProfile(), profiles.GetLauncherUpgradeLevel());
        }
        else if (type == ThreeButtonUpgradeType.SPINNER)
        {
            Apply(UpgradeableDeviceKind.Spinner, profiles.GetSpinnerProfile(), profiles.GetSpinnerUpgradeLevel());
            CurrentWhirlix.Instance.Controller?.RebuildColliderRig();
        }

        CurrentWhirlix.Instance.Controller?.RefreshTerrainPhysicsForLevels();
    }

    private void Apply(UpgradeableDeviceKind kind, UpgradeablePartsProfileSO profile, int level) =>
        UpgradeableShellVisuals.Find(world, kind)?.Apply(profile, level);
}
