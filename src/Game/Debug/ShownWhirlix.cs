/*
 * Hangs the upgradeable shell of a whirlix under a parent, without a controller or a body. The
 * short Build picks a fixed parts profile at level 5 and hands over to the long one, which loads,
 * copies and dresses the model.
 */
using Engine.Content;
using Kestrun.Whirlix.UpgradeableParts;

namespace Game.Debug;

/// <summary>A complete whirlix that is only there to be looked at.</summary>
internal static class ShownWhirlix
{
    public static void Build(Transform parent, ContentStore content) => Build(
        parent, content,
        parent.Object.World.Get<SettingsStore>().Get<UpgradeablePartsProfileSO>("WhirlixSettings/Spinner4_UpgradeableParts"), upgradeLevel: 5);

    public static void Build(Transform parent, ContentStore content, UpgradeablePartsProfileSO parts, int upgradeLevel)
    {
        // Takes only this child of the model's root; First throws when no child has that name.
        var shell = content.Load<Model>("whirlix/Spinner_Base").Root.Children.First(static node => node.Name == "UpgradeableParts");
        shell.Instantiate(parent).Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Spinner }).Apply(parts, upgradeLevel);
    }
}
