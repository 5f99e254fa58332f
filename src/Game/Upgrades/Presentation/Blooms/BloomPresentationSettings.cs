using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix.UpgradePresentation;

/// <summary>How a part joins the others that a bloom has spread out.</summary>
public enum SpinnerBloomInstallStackMode
{
    /// <summary>Above them; they stay where they are.</summary>
    Fixed = 0,

    /// <summary>In its place among them; all move up to make room.</summary>
    Compress = 1,
}

/// <summary>
/// A bloom shows a new part: the device rises, opens like a flower, takes the part in and closes. Lengths are those of the device,
/// durations seconds before <see cref="DurationMultiplier"/>.
/// </summary>
public abstract record BloomPresentationSettings
{
    private const float SmallestMultiplier = 0.01f;

    /// <summary>Of all durations.</summary>
    public float DurationMultiplier { get; init; } = 1;

    public float IntroLiftLocalY { get; init; } = 0.55f;

    /// <summary>At 0 the device stays in its place.</summary>
    public float IntroLiftDuration { get; init; } = 0.4f;

    /// <summary>From the end of the intro until the device opens.</summary>
    public float IntroHoldSeconds { get; init; } = 0.1f;

    /// <summary>At 0 the device stays closed.</summary>
    public float OpenDuration { get; init; } = 0.65f;

    public Ease OpenEase { get; init; } = Ease.OutCubic;

    /// <summary>How long the open device floats before its parts change.</summary>
    public float IdleSwayDuration { get; init; } = 0.9f;

    public Ease IdleSwayEase { get; init; } = Ease.InOutSine;

    public float IdleTrembleCycleSeconds { get; init; } = 1.15f;

    /// <summary>In degrees. 0 turns it off.</summary>
    public float IdleTrembleShakeStrength { get; init; } = 0.9f;

    /// <summary>0 turns it off.</summary>
    public float IdleFloatAmplitude { get; init; } = 0.01f;

    /// <summary>For one part to leave and the next to come.</summary>
    public float SwapDuration { get; init; } = 0.55f;

    /// <summary>Between the two.</summary>
    public float SwapHoldSeconds { get; init; } = 0.15f;

    public SpinnerBloomInstallStackMode InstallStackMode { get; init; } = SpinnerBloomInstallStackMode.Fixed;

    public float PartScaleInDuration { get; init; } = 0.25f;

    public Ease PartScaleInEase { get; init; } = Ease.OutBack;

    public float PartScaleOutDuration { get; init; } = 0.2f;

    public Ease PartScaleOutEase { get; init; } = Ease.InBack;

    public float CloseDuration { get; init; } = 0.65f;

    public Ease CloseEase { get; init; } = Ease.OutBack;

    public float CloseOvershoot { get; init; } = 1.4f;

    public bool PlayParticleOnPartChange { get; init; } = true;

    public bool PlayParticleOnClose { get; init; } = true;

    public float ScaledDuration(float seconds) => MathF.Max(0, seconds) * MathF.Max(SmallestMultiplier, DurationMultiplier);
}

/// <summary>The whirlix also spins and tilts, and its parts fly apart along its axis.</summary>
public sealed record SpinnerBloomPresentationSettings : BloomPresentationSettings
{
    public float IntroSpinRevolutions { get; init; } = 1;

    public float IntroSpinDuration { get; init; } = 0.55f;

    /// <summary>How far it turns on after the slam, in whole turns.</summary>
    public int OutroSpinRevolutions { get; init; }

    public float OutroSpinDuration { get; init; } = 1.3f;

    public float AssemblyTiltDegrees { get; init; } = 15;

    public Vector3 AssemblyTiltAxis { get; init; } = Vector3.UnitX;

    public float IntroTiltDuration { get; init; } = 0.35f;

    /// <summary>Shared among the gaps between the parts, on top of <see cref="VerticalSpread"/>.</summary>
    public float ScatterRadius { get; init; } = 0.65f;

    /// <summary>From each part to the next.</summary>
    public float VerticalSpread { get; init; } = 0.55f;

    public Ease SwapEase { get; init; } = Ease.OutQuad;

    /// <summary>How far to the side parts leave and come.</summary>
    public float SwapExitLateral { get; init; } = 0.45f;
}

/// <summary>The launcher is heavier: it moves less, and its parts grow beyond their size before they settle.</summary>
[UnusedFields("swapEase", "installExitLateral")]
public sealed record LauncherBloomPresentationSettings : BloomPresentationSettings
{
    public LauncherBloomPresentationSettings()
    {
        IntroLiftLocalY = 0.25f;
        IntroLiftDuration = 0.35f;
        OpenDuration = 0.55f;
        IdleSwayDuration = 0.7f;
        IdleTrembleCycleSeconds = 1;
        IdleTrembleShakeStrength = 0.7f;
        PartScaleInEase = Ease.OutQuad;
        CloseDuration = 0.55f;
    }

    /// <summary>Times the part's own size.</summary>
    public float PartScaleInPeak { get; init; } = 1.2f;

    public float PartScaleInSettleDuration { get; init; } = 0.12f;
}
