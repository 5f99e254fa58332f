using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix;

public enum RampStuntTriggerType
{
    FrontFlip = 0,
    BackFlip = 1,
    LeftSideFlip = 2,
    RightSideFlip = 3,
}

/// <summary>Flips and sways in the air after a ramp, and what a crooked landing does. A level may have a file of its own.</summary>
[SettingsFile("WhirlixSettings/*RampStunt")]
[UnusedFields("launchPitchInfluencePercent")]
public sealed record WhirlixRampStuntSO
{
    public const string DefaultResourcesPath = "WhirlixSettings/WhirlixRampStunt";

    private const float LeanPeakAt = 0.22f;

    public bool Enable { get; init; } = true;

    // When a jump becomes a stunt

    public float TriggerChancePercent { get; init; } = 100;
    public float MinPlanarSpeedKmh { get; init; }
    public float MinHeightAboveGroundM { get; init; } = 1.5f;
    public float MinEstimatedAirTimeSeconds { get; init; } = 2;

    /// <summary>Always <see cref="TriggerType"/> instead of what the stick chooses.</summary>
    public bool ForceFlip { get; init; }

    public RampStuntTriggerType TriggerType { get; init; }

    /// <summary>So long after the take-off the stick is read, for those who push it as they see the whirlix fly.</summary>
    public float FlipChoiceSeconds { get; init; }

    // The flip. Percentages blend its axis.

    /// <summary>Turns a front or back flip into a diagonal one.</summary>
    public bool EnableCorkscrew { get; init; } = true;
    public float CorkscrewBlendPercent { get; init; } = 45;
    public float SideDiagonalBlendPercent { get; init; } = 30;
    public float AttitudeInfluencePercent { get; init; } = 35;

    /// <summary>
    /// The share of a flight that its flip fills with whole turns, 0 to 1, as many as <see cref="BaseOmegaDegPerSec"/> allows. The rest shows the
    /// whirlix upright before it lands. With 0 each flip turns at that rate to its end, whether or not the flight lasts so long.
    /// </summary>
    [From(0, to: 1)]
    public float FlipShareOfFlight { get; init; }

    public float BaseOmegaDegPerSec { get; init; } = 720;

    /// <summary>How the rate changes in a front or back flip.</summary>
    public Curve OmegaOverAirCurve { get; init; } = DefaultOmega();

    public Curve SideOmegaOverAirCurve { get; init; } = DefaultOmega();

    /// <summary>Of a whole stunt, in degrees.</summary>
    public float MaxAccumDeg { get; init; } = 720;

    /// <summary>The height above the pin about which the whirlix turns.</summary>
    public float OrbitRadiusM { get; init; } = 0.6f;
    public float SideOrbitRadiusM { get; init; } = 1.2f;

    // A flight without a flip

    /// <summary>How much of its slope is drawn: 0 flies level, and 1 would look like a fall.</summary>
    public float FlightLeanShare { get; init; }

    /// <summary>In about this time the whirlix leans so.</summary>
    public float FlightLeanSeconds { get; init; } = 0.16f;

    // The sway after a flip

    public float SwayAmplitudeDeg { get; init; } = 10;
    public float SwayFrequencyHz { get; init; } = 2;
    public float SwayDamping { get; init; } = 1.2f;
    public float SwaySecondaryBlend { get; init; } = 0.35f;

    // The landing. Tilts are measured from upright.

    public bool EnableBadLandDisassembly { get; init; } = true;
    public float BadLandMaxUprightTiltDeg { get; init; } = 75;

    /// <summary>Lets a crooked whirlix turn upright on the ground; otherwise it stands upright at once.</summary>
    public bool EnableLandRecover { get; init; }

    public float LandRecoverMaxUprightTiltDeg { get; init; } = 45;
    public bool EnableLandImpactLean { get; init; } = true;
    public float LandImpactLeanPeakDeg { get; init; } = 6;
    public float LandImpactLeanInSeconds { get; init; } = 0.1f;
    public float LandImpactLeanOutSeconds { get; init; } = 0.35f;

    /// <summary>Without keys it leans softly until 0.22 of the time, and softly back.</summary>
    public Curve LandImpactLeanEnvelope { get; init; } =
        new(new CurveKey(0, 0, 0, 3), new CurveKey(LeanPeakAt, 1), new CurveKey(1, 0, -2));

    public float HeightProbeLiftM { get; init; } = 0.2f;
    public float HeightProbeMaxDistanceM { get; init; } = 50;

    /// <param name="time">Of the whole lean, 0 to 1.</param>
    public float LandImpactLeanAt(float time) => LandImpactLeanPeakDeg * (
        LandImpactLeanEnvelope.Keys.Count > 0 ? Numbers.Clamp01(LandImpactLeanEnvelope.At(time))
        : time <= LeanPeakAt ? Numbers.SmoothStep(time / LeanPeakAt)
        : Numbers.SmoothStep(1, LeanPeakAt, time));

    /// <summary>Draws from the random numbers only when there is something to decide.</summary>
    public bool RollChance(Random random) =>
        TriggerChancePercent >= 100 || (TriggerChancePercent > 0 && random.NextSingle() * 100 < TriggerChancePercent);

    private static Curve DefaultOmega() => new(
        new CurveKey(0, 0.2f, 0, 2.2f),
        new CurveKey(0.35f, 1, 0.4f, 0.4f),
        new CurveKey(0.75f, 0.85f, -0.3f, -0.3f),
        new CurveKey(1, 0.22f, -1.4f));
}
