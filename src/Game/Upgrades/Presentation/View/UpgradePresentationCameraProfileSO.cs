using Engine.Content;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>How a device fills the picture while its upgrade is shown. Offsets are from what is looked at, along the axes of the world.</summary>
public sealed record PresentationCameraFramingSettings
{
    public Vector3 FollowOffset { get; init; } = new(5.5f, 6, 5.5f);

    public float FieldOfView { get; init; } = 55;

    public Vector3 ComposerTargetOffset { get; init; }
}

[SettingsFile("WhirlixSettings/UpgradePresentationCameraProfile")]
public sealed record UpgradePresentationCameraProfileSO
{
    public PresentationCameraFramingSettings SpinnerFraming { get; init; } = new();

    public PresentationCameraFramingSettings LauncherFraming { get; init; } = new();

    public PresentationCameraFramingSettings GetFraming(UpgradeableDeviceKind device) =>
        device == UpgradeableDeviceKind.Launcher ? LauncherFraming : SpinnerFraming;
}
