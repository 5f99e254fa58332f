using Engine.Content;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// How a device fills an upright window while its upgrade is shown. Offsets are from the foot of the device, along the axes of the world.
/// </summary>
public sealed record PresentationCameraFramingSettings
{
    /// <summary>To the camera.</summary>
    public Vector3 FollowOffset { get; init; } = new(5.5f, 6, 5.5f);

    [From(1, to: 150)]
    public float FieldOfView { get; init; } = 55;

    /// <summary>To the middle of the picture.</summary>
    public Vector3 ComposerTargetOffset { get; init; }

    /// <summary>In a wide window only its height limits how large a device may be. The first with enough parts serves.</summary>
    public IReadOnlyList<WideFramingSettings> Wide { get; init; } = [];
}

/// <summary>The more parts a device has, the more room it takes when it opens.</summary>
public sealed record WideFramingSettings
{
    public int MostParts { get; init; } = int.MaxValue;

    [From(1, to: 150)]
    public float FieldOfView { get; init; } = 55;

    public Vector3 ComposerTargetOffset { get; init; }
}

/// <summary>What the view shows of an upgraded device. How long it takes to get there stands in <see cref="UpgradePresentationCatalogSO"/>.</summary>
[SettingsFile("WhirlixSettings/UpgradePresentationCameraProfile")]
[UnusedFields("focusBlendDuration", "returnBlendDuration", "returnBlendEase")]
public sealed record UpgradePresentationCameraProfileSO
{
    /// <summary>Of the camera that follows the device, among those of <see cref="CameraPriorities"/>.</summary>
    public int FocusCameraActivePriority { get; init; } = CameraPriorities.UpgradeFocus;

    public int FocusCameraStandbyPriority { get; init; } = CameraPriorities.Off;

    public PresentationCameraFramingSettings SpinnerFraming { get; init; } = new();

    public PresentationCameraFramingSettings LauncherFraming { get; init; } = new();

    public PresentationCameraFramingSettings GetFraming(UpgradeableDeviceKind device) =>
        device == UpgradeableDeviceKind.Launcher ? LauncherFraming : SpinnerFraming;
}
