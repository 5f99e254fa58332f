using Engine.Content;
using Engine.Motion;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>
/// How upgrades are shown on their devices: a minor one with a short reaction, a milestone, which changes parts, with a scene of
/// its own. Durations are seconds of game time.
/// </summary>
[SettingsFile("WhirlixSettings/UpgradePresentationCatalog")]
public sealed record UpgradePresentationCatalogSO
{
    /// <summary>What happens at a minor upgrade, one after another.</summary>
    public IReadOnlyList<UpgradeFeedbackStepKind> MinorSteps { get; init; } = [UpgradeFeedbackStepKind.DeviceShake];

    /// <summary>
    /// What happens at a milestone. The camera comes first and goes last and the part is named in between, wherever they stand here.
    /// </summary>
    public IReadOnlyList<UpgradeFeedbackStepKind> MilestoneSteps { get; init; } =
    [
        UpgradeFeedbackStepKind.CameraFocus,
        UpgradeFeedbackStepKind.PartSnapIn,
        UpgradeFeedbackStepKind.MilestoneScalePunch,
        UpgradeFeedbackStepKind.PartParticle,
    ];

    public MinorDeviceFeedbackMode SpinnerMinorFeedbackMode { get; init; } = MinorDeviceFeedbackMode.ScalePunch;

    public MinorDeviceFeedbackMode LauncherMinorFeedbackMode { get; init; } = MinorDeviceFeedbackMode.ScalePunch;

    public MinorScalePunchSettings DefaultScalePunch { get; init; } = new();

    /// <summary>The default then holds, whatever the override says; as for the launcher.</summary>
    public bool SpinnerUseDefaultScalePunch { get; init; }

    /// <summary>Null for the default, as for the launcher.</summary>
    public MinorScalePunchSettings? SpinnerScalePunchOverride { get; init; }

    public bool LauncherUseDefaultScalePunch { get; init; }

    public MinorScalePunchSettings? LauncherScalePunchOverride { get; init; }

    public float DeviceShakeDuration { get; init; } = 0.25f;

    /// <summary>In degrees.</summary>
    public float DeviceShakeStrength { get; init; } = 12;

    public float CameraFocusDuration { get; init; } = 0.55f;

    public float CameraReturnDuration { get; init; } = 0.5f;

    public Ease CameraReturnEase { get; init; } = Ease.OutCubic;

    /// <summary>How long the name of a new part can be read.</summary>
    public float NameOverlayDuration { get; init; } = 1.4f;

    /// <summary>How far the name swells as it comes, times its size.</summary>
    [From(0)]
    public float PopInPeakScale { get; init; } = 1.08f;

    /// <summary>The same before it goes.</summary>
    [From(0)]
    public float PopOutPunchScale { get; init; } = 1.04f;

    /// <summary>How far below its place the name begins, in units of the 1080 x 1920 canvas. It leaves half as far upwards.</summary>
    public float PopRiseOffset { get; init; } = 30;

    public float SnapInDuration { get; init; } = 0.45f;

    public float RemoveDuration { get; init; } = 0.2f;

    /// <summary>For parts that name no place of their own.</summary>
    public Vector3 DefaultSnapInLocalOffset { get; init; } = new(0, 0.15f, -0.1f);

    public MilestoneParticleTiming MilestoneParticleTiming { get; init; } = MilestoneParticleTiming.OnPartPlaced;

    /// <summary>How long before a part has arrived its sparks fly.</summary>
    public float OnPartPlacedParticleLeadSeconds { get; init; } = 0.5f;

    public bool HideLauncherDuringSpinnerMilestone { get; init; } = true;

    public bool HideSpinnerDuringLauncherMilestone { get; init; } = true;

    /// <summary>Settings path of the burst for parts that name none of their own; empty for <see cref="MilestoneBurstSO"/> as it is.</summary>
    public string DefaultMilestoneParticle { get; init; } = "";

    /// <summary>Null lets parts slide into their slots without any ado, as for the launcher.</summary>
    public SpinnerBloomPresentationSettings? SpinnerBloom { get; init; } = new();

    public LauncherBloomPresentationSettings? LauncherBloom { get; init; } = new();

    public MinorDeviceFeedbackMode GetMinorFeedbackMode(UpgradeableDeviceKind device) =>
        device == UpgradeableDeviceKind.Spinner ? SpinnerMinorFeedbackMode : LauncherMinorFeedbackMode;

    public MinorScalePunchSettings GetMinorScalePunch(UpgradeableDeviceKind device)
    {
        var (isDefault, own) = device == UpgradeableDeviceKind.Spinner
            ? (SpinnerUseDefaultScalePunch, SpinnerScalePunchOverride)
            : (LauncherUseDefaultScalePunch, LauncherScalePunchOverride);
        return isDefault || own is null ? DefaultScalePunch : own;
    }
}
