namespace Kestrun.Whirlix.UpgradeableParts;

/// <summary>Stands in for a launcher whose model can't be had. There is nothing to see of it, but the whirlix can be pulled and thrown.</summary>
internal static class BareLauncher
{
    /// <summary>The whirlix hovers just above the road.</summary>
    private static readonly Vector3 Seat = new(0, 0.1f, 0);

    public static SceneObject Create(Scene scene)
    {
        var launcher = new SceneObject("Bare Launcher", scene);
        new SceneObject("PullCenter", launcher.Transform).Transform.LocalPosition = Seat;
        launcher.Add(new UpgradeableShellVisuals { DeviceKind = UpgradeableDeviceKind.Launcher });
        return launcher;
    }
}
