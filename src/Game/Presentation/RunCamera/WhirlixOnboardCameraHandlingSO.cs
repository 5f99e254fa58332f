using Engine.Content;
using Engine.Motion;

namespace Kestrun.Whirlix;

/// <summary>
/// How the camera of a run moves. "Damping" and "smooth time" are seconds; larger is calmer and later. By being late the camera
/// also falls back: at 100 km/h by 2.8 m for each tenth of a second.
/// </summary>
[SettingsFile("WhirlixSettings/WhirlixOnboardCameraHandling")]
public sealed record WhirlixOnboardCameraHandlingSO
{
    /// <summary>From the whirlix to the camera: right, up, and forward along its way.</summary>
    public Vector3 Offset { get; init; } = new(0, 3, -6);

    /// <summary>That share of the distance is kept in windows at least 1.6 times as wide as high, which show enough of the land anyway.</summary>
    [From(0.1)]
    public float DistanceInWideWindows { get; init; } = 1;

    /// <summary>
    /// 0 to 1: from one distance for all to one that draws every whirlix equally wide, whatever it wears. In between, upgrades still let it grow.
    /// </summary>
    [From(0, to: 1)]
    public float DistanceByWidth { get; init; }

    // Speed draws the camera back, straight away from the whirlix.

    public float MinSpeedKmh { get; init; } = 25;
    public float MaxSpeedKmh { get; init; } = 90;
    public float MaxPullbackDistance { get; init; } = 1;
    public float PullbackSmoothTime { get; init; } = 0.35f;

    /// <summary>
    /// How much of the way by which the camera is late at a steady speed it makes up for, 0 to 1. At 1 only the numbers above tell how far speed
    /// draws it back, and a launch or a boost gets ahead of it for a moment.
    /// </summary>
    [From(0, to: 1)]
    public float LatenessMadeUpFor { get; init; }

    /// <summary>Degrees from top to bottom, before speed widens the view.</summary>
    [From(1, to: 150)]
    public float FieldOfView { get; init; } = 60;

    // High speed also widens the view, so that the road rushes by.

    public float SpeedWideningStartKmh { get; init; } = 80;
    public float SpeedWideningFullKmh { get; init; } = 150;
    public float SpeedWideningDegrees { get; init; } = 10;
    public float SpeedWideningSmoothTime { get; init; } = 0.35f;

    // So does the launch, for a moment.

    public float LaunchWideningDegrees { get; init; }
    public float LaunchWideningSeconds { get; init; } = 0.2f;
    public float LaunchWideningBlendInSeconds { get; init; } = 0.12f;
    public float LaunchWideningBlendOutSeconds { get; init; } = 0.5f;

    /// <summary>How far down the camera looks.</summary>
    public float PitchDegrees { get; init; } = 25;

    /// <summary>The pitch stays. Otherwise it follows the whirlix up and, unless the road falls, down, and the camera rolls with a slope.</summary>
    public bool DisableDirectPitchRotation { get; init; } = true;

    /// <summary>Even a pitch that stays gives way before the whirlix leaves the middle of the picture. Off, it never changes in a run.</summary>
    public bool PitchFollowsWhirlix { get; init; }

    /// <summary>
    /// Where a hill would fill the picture, the camera comes down and looks up to the crest, and past a high one it turns to where the course
    /// leads. It only looks up while <see cref="PitchFollowsWhirlix"/> is on.
    /// </summary>
    public bool LooksPastHills { get; init; }

    // Downhill the pitch stays in any case, so that the road ahead is seen and not the ground below.

    public bool PlanarLookAtWhileDescending { get; init; } = true;
    public float DownhillMinSlopeDeg { get; init; } = 5;

    /// <summary>The least cosine between the way of the whirlix and the fall line that counts as downhill.</summary>
    public float DownhillTravelAlignment { get; init; } = 0.25f;

    /// <summary>0 to 1: from the dampings below as they are to all of them times <see cref="MaxSmoothTimeMultiplier"/>.</summary>
    public float ResponseSmoothness { get; init; } = 0.4f;

    public float MaxSmoothTimeMultiplier { get; init; } = 2.5f;

    /// <summary>Along the axes of the world.</summary>
    public Vector3 PositionDamping { get; init; } = new(0.15f, 0.2f, 0.15f);

    /// <summary>Of pitch, yaw and roll.</summary>
    public Vector3 RotationDamping { get; init; } = new(0.12f, 0.1f, 0.15f);

    /// <summary>Of the direction that the camera stands behind.</summary>
    public float TravelDirectionSmoothTime { get; init; } = 0.22f;

    // Uphill the ground comes closer, so the camera rises at once.

    public bool EnableUphillDampingReduction { get; init; } = true;
    public float UphillDampingBlendTime { get; init; } = 0.2f;
    public float UphillPositionDampingY { get; init; } = 0.09f;
    public float UphillTravelDirectionSmoothTime { get; init; } = 0.1f;

    // A slow whirlix wobbles; the camera doesn't.

    public bool EnableLowSpeedDampingBoost { get; init; } = true;
    public float LowSpeedDampingFullSpeedKmh { get; init; } = 25;
    public float LowSpeedDampingStartSpeedKmh { get; init; } = 5;
    public float LowSpeedDampingBlendTime { get; init; } = 0.35f;
    public Vector3 LowSpeedPositionDamping { get; init; } = new(0.25f, 0.3f, 0.25f);
    public Vector3 LowSpeedRotationDamping { get; init; } = new(0.2f, 0.18f, 0.22f);
    public float LowSpeedTravelDirectionSmoothTime { get; init; } = 0.45f;

    // The landing after a jump, and the ground below the camera.

    public bool EnableLandingYDampingCorrection { get; init; } = true;
    public float LandingPositionDampingY { get; init; } = 0.25f;

    /// <summary>After a real jump, so that the camera is soon behind a whirlix that turned in the air.</summary>
    public float LandingTravelSmoothTime { get; init; } = 0.1f;
    public bool EnableGroundClearance { get; init; } = true;
    public float MinGroundClearanceMeters { get; init; } = 2;

    /// <summary>What counts as ground. Each of the <see cref="Layers"/> adds 2 to the power of its number.</summary>
    public int GroundClearanceProbeLayers { get; init; } = LayerMask.Of(Layers.Default, Layers.Walkable, Layers.Environment);

    // Where ground is looked for, on top of 50 m above the camera and 50 m from there down.

    public float GroundClearanceProbeLiftMeters { get; init; } = 1;
    public float GroundClearanceProbeDistanceMeters { get; init; } = 25;

    // A whirlix that leaves the middle of the picture is followed more closely.

    public bool EnableVerticalScreenBounds { get; init; } = true;
    public bool EnableHorizontalScreenBounds { get; init; } = true;
    public Vector3 MarginBreakoutPositionDamping { get; init; } = new(0.05f, 0.01f, 0.05f);

    // Towards the end of a run the camera turns to where the course leads.

    public bool EnableStopForwardAlignment { get; init; } = true;
    public float StopForwardAlignmentStartSpeedKmh { get; init; } = 30;
    public float StopForwardAlignmentFullSpeedKmh { get; init; } = 5;
    public float StopForwardAlignmentBlendTime { get; init; } = 0.35f;
    public float StopForwardAlignmentTravelSmoothTime { get; init; } = 0.12f;

    // The end: the camera glides towards the whirlix and stands still.

    /// <summary>Otherwise it keeps its last place after a stop, and follows a winner on.</summary>
    public bool LockCameraOnStop { get; init; } = true;

    /// <summary>The camera follows a whirlix that has won, and closes in. Off, the last picture of the run stays.</summary>
    public bool LooksAfterWinner { get; init; }

    /// <summary>Otherwise the camera stops where the whirlix does.</summary>
    public bool EnableStopCoast { get; init; } = true;

    /// <summary>
    /// The camera looks for the side from which the whirlix is seen best, and goes along when it rolls away. Off, it glides straight on until it
    /// is near, and turns nowhere.
    /// </summary>
    public bool WalksAroundAtRest { get; init; }

    public float StopCoastEndDistanceFromWhirlixMeters { get; init; } = 2;
    public float RestingDistanceFromPiecesMeters { get; init; } = 6.7f;

    /// <summary>Above the middle of the whirlix.</summary>
    public float RestingHeight { get; init; } = 2.5f;

    public float StopCoastDuration { get; init; } = 0.5f;

    /// <summary>How fast the camera is, over the time of the glide from 0 to 1. Only the shape counts.</summary>
    public Curve StopCoastEase { get; init; } = Curve.EaseInOut(0, 1, 1, 0);

    /// <summary>Distances to the whirlix are level; otherwise they are straight, from the camera's height.</summary>
    public bool StopCoastPlanarOnly { get; init; } = true;

    /// <summary>A whirlix that rolls away takes the camera along; a slower one lies still.</summary>
    public float StopCoastMinSpeedMps { get; init; } = 0.05f;

    // The way from the launcher's camera.

    public float LaunchTransitionDuration { get; init; } = 0.75f;
    public Curve LaunchTransitionEase { get; init; } = Curve.EaseInOut(0, 0, 1, 1);
    public bool BlendFieldOfViewDuringLaunchTransition { get; init; } = true;

    /// <summary>The offset at a share of the full pull-back, 0 to 1.</summary>
    public Vector3 GetPulledBackOffset(float amount) => Offset + (Offset.NormalizedOrZero() * (MaxPullbackDistance * amount));

    /// <summary>How much of the pull-back belongs to a speed, 0 to 1.</summary>
    public float EvaluatePullbackAmount(float speedKmh) => Numbers.RisingShare(MinSpeedKmh, MaxSpeedKmh, speedKmh);

    public float GetSpeedWidening(float speedKmh) =>
        SpeedWideningDegrees * Numbers.RisingShare(SpeedWideningStartKmh, SpeedWideningFullKmh, speedKmh);

    /// <summary>What all dampings are multiplied with.</summary>
    public float ResponseFactor => 1 + ((MaxSmoothTimeMultiplier - 1) * Numbers.Clamp01(ResponseSmoothness));

    /// <param name="uphill">0 to 1.</param>
    /// <param name="lowSpeed">0 to 1.</param>
    /// <param name="landing">0 to 1.</param>
    public Vector3 GetPositionDamping(float uphill, float lowSpeed, float landing)
    {
        var height = Numbers.Lerp(Numbers.Lerp(PositionDamping.Y, UphillPositionDampingY, uphill), LandingPositionDampingY, landing);
        var moving = PositionDamping with { Y = height };
        return Vector3.Lerp(moving, LowSpeedPositionDamping, Numbers.Clamp01(lowSpeed)) * ResponseFactor;
    }

    /// <param name="lowSpeed">0 to 1.</param>
    public Vector3 GetRotationDamping(float lowSpeed) =>
        Vector3.Lerp(RotationDamping, LowSpeedRotationDamping, Numbers.Clamp01(lowSpeed)) * ResponseFactor;

    /// <param name="uphill">0 to 1.</param>
    /// <param name="lowSpeed">0 to 1.</param>
    public float GetTravelSmoothTime(float uphill, float lowSpeed) => ResponseFactor * Numbers.Lerp(
        Numbers.Lerp(TravelDirectionSmoothTime, UphillTravelDirectionSmoothTime, uphill), LowSpeedTravelDirectionSmoothTime, lowSpeed);

    /// <summary>How much the low-speed dampings count, 0 to 1.</summary>
    public float GetLowSpeedWeight(float speedKmh) => EnableLowSpeedDampingBoost
        ? Slowness(speedKmh, LowSpeedDampingStartSpeedKmh, LowSpeedDampingFullSpeedKmh)
        : 0;

    /// <summary>How far the camera has turned to the course's own direction, 0 to 1.</summary>
    public float GetStopAlignWeight(float speedKmh) => EnableStopForwardAlignment
        ? Slowness(speedKmh, StopForwardAlignmentFullSpeedKmh, StopForwardAlignmentStartSpeedKmh)
        : 0;

    /// <summary>1 up to the lower of two speeds, 0 from the higher on.</summary>
    private static float Slowness(float speed, float first, float second)
    {
        var (low, high) = (MathF.Min(first, second), MathF.Max(first, second));
        return speed <= low ? 1 : speed >= high ? 0 : 1 - Numbers.InverseLerp(low, high, speed);
    }
}
