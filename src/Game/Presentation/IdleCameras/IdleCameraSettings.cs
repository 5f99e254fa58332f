using Engine.Content;
using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>The views of the waiting launcher, and how the picture changes between them.</summary>
[SettingsFile("WhirlixSettings/IdleCameras")]
public sealed record IdleCameraSettings
{
    /// <summary>While the whirlix is on show.</summary>
    public LauncherView UpgradeView { get; init; } = new();

    /// <summary>While it is ready to be pulled.</summary>
    public LauncherView PreLaunchView { get; init; } = new();

    /// <summary>How long the picture usually takes from one view to another.</summary>
    [From(0)]
    public float DefaultBlendSeconds { get; init; } = 1;

    /// <summary>After a run the picture cuts to the whirlix on show. Otherwise it begins where it was before the launch, and glides there.</summary>
    public bool SnapToUpgradeCameraAfterOnboard { get; init; } = true;

    /// <summary>The view turns after the device whose upgrade it shows. Otherwise it only moves along with it.</summary>
    public bool BindLookAtTarget { get; init; } = true;

    // The view with the highest priority is seen. CameraPriorities has those of upgrades, the chest and a run from afar.

    public int PreLaunchCameraPriority { get; init; } = 20;
    public int UpgradeCameraActivePriority { get; init; } = 25;

    /// <summary>While the whirlix is ready to be pulled.</summary>
    public int UpgradeCameraStandbyPriority { get; init; } = 5;

    /// <summary>Of a view that must not be seen.</summary>
    public int InactiveFollowCameraPriority { get; init; } = CameraPriorities.Off;
}

/// <summary>From behind the launcher, unless a file says otherwise.</summary>
public sealed record LauncherView
{
    /// <summary>From the launcher to the camera: right, up and forward.</summary>
    public Vector3 Position { get; init; } = new(0, 4.6f, -8.4f);

    /// <summary>How far down the camera looks.</summary>
    public float PitchDegrees { get; init; } = 22;

    /// <summary>How far to the right.</summary>
    public float YawDegrees { get; init; }

    /// <summary>Degrees from top to bottom. A window narrower than 9 to 16 sees more of them, and nothing less at the sides.</summary>
    [From(1, to: 150)]
    public float FieldOfView { get; init; } = 55;
}
