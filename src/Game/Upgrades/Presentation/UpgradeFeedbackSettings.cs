namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>What a device does at every upgrade that changes none of its parts.</summary>
public enum MinorDeviceFeedbackMode
{
    RotationShake = 0,
    ScalePunch = 1,
}

/// <summary>When sparks fly for a new part.</summary>
public enum MilestoneParticleTiming
{
    WithScalePunch = 0,
    OnPartPlaced = 1,
}

/// <summary>One thing that happens while an upgrade is shown.</summary>
public enum UpgradeFeedbackStepKind
{
    DeviceShake = 0,
    CameraFocus = 1,
    PartSnapIn = 2,
    PartParticle = 3,
    CameraReturn = 4,
    PartNameOverlay = 5,
    MilestoneScalePunch = 6,
    PartNameOverlayHide = 7,
}

/// <summary>Lets a device swell for a moment.</summary>
public sealed record MinorScalePunchSettings
{
    /// <summary>Times its usual size.</summary>
    public float PeakScale { get; init; } = 1.04f;

    public float UpDuration { get; init; } = 0.08f;

    public float DownDuration { get; init; } = 0.1f;
}
