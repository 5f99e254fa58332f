namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Stands in for a launcher whose model can't be had. There is nothing to see of it, but the whirlix can be pulled and thrown.</summary>
internal static class BareLauncher
{
    /// <summary>The whirlix hovers just above the road.</summary>
    private static readonly Vector3 Seat = new(0, 0.1f, 0);

    /// <summary>A little behind the whirlix, as in the models.</summary>
    private static readonly Vector3 Anchor = new(0, 0.9f, -1.1f);

    public static SceneObject Create(Scene scene)
    {
        var launcher = new SceneObject("Bare Launcher", scene, active: false);
        new SceneObject("PullAnchor", launcher.Transform).Transform.LocalPosition = Anchor;
        var sled = new SceneObject("LauncherMovingPart", launcher.Transform);
        new SceneObject("WhirlixRestPoint", sled.Transform).Transform.LocalPosition = Seat;
        launcher.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Launcher });
        launcher.Add<LauncherPullMechanism>();
        launcher.IsActiveSelf = true;
        return launcher;
    }
}
