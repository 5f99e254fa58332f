using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>What the whirlix is doing, as far as the camera's calm depends on it, and the smooth times that follow from it.</summary>
internal sealed class ChaseMood(WhirlixController whirlix, WhirlixOnboardCameraHandlingSO handling)
{
    private const float UphillDegrees = 5;

    private Damped uphill;
    private Damped lowSpeed;
    private Damped stopAlignment;
    private Damped pullback;
    private Vector3 way;
    private Vector3 wayChange;

    public LandingWatch Landing { get; } = new(whirlix);

    /// <summary>How far the camera has turned to where the course leads, 0 to 1.</summary>
    public float StopAlignment => Numbers.Clamp01(stopAlignment.Value);

    public bool IsDescending { get; private set; }

    public Vector3 Offset => handling.GetPulledBackOffset(pullback.Value);

    /// <summary>By how much the camera makes up for being late. A launch or a blow shows in it a moment later.</summary>
    public Vector3 Lead => way * (handling.PositionDamping.Z * handling.ResponseFactor * handling.LatenessMadeUpFor);

    public Vector3 PositionDamping => handling.GetPositionDamping(uphill.Value, LowSpeed, Landing.Weight);

    public Vector3 RotationDamping => handling.GetRotationDamping(LowSpeed);

    public float TravelSmoothTime
    {
        get
        {
            var usual = handling.GetTravelSmoothTime(uphill.Value, LowSpeed);
            var aligning = Numbers.Lerp(usual, handling.StopForwardAlignmentTravelSmoothTime * handling.ResponseFactor, StopAlignment);
            return Numbers.Lerp(aligning, handling.LandingTravelSmoothTime * handling.ResponseFactor, Landing.Relief);
        }
    }

    /// <summary>Out of the ground, but not aside: the camera leans with a climb, and stays level across a slope.</summary>
    public Vector3 SlopeUp
    {
        get
        {
            var aside = Vector3.Cross(whirlix.GetTravelDirection(), Vector3.UnitY).NormalizedOrZero();
            return whirlix.GetSupportNormal().ProjectOnPlane(aside).NormalizedOrZero();
        }
    }

    public bool IsSlow => lowSpeed.Value > 0.05f || StopAlignment > 0.05f;

    /// <summary>A camera that turns to the course must not be late.</summary>
    private float LowSpeed => StopAlignment > 0.05f ? 0 : lowSpeed.Value;

    public void Update(float delta)
    {
        var speed = whirlix.GetPlanarSpeedKmh();
        var slope = Vectors.AngleBetween(whirlix.GetSupportNormal(), Vector3.UnitY);
        var steepness = SteepnessAlong(whirlix.GetTravelDirection());
        IsDescending = handling.PlanarLookAtWhileDescending && slope >= handling.DownhillMinSlopeDeg
            && steepness <= -handling.DownhillTravelAlignment;
        uphill.Follow(
            handling.EnableUphillDampingReduction && slope >= UphillDegrees && steepness > 0 ? 1 : 0, handling.UphillDampingBlendTime, delta);
        lowSpeed.Follow(handling.GetLowSpeedWeight(speed), handling.LowSpeedDampingBlendTime, delta);
        pullback.Follow(handling.EvaluatePullbackAmount(speed), handling.PullbackSmoothTime, delta);
        way = Smoothing.Damp(way, whirlix.Velocity.Planar(), ref wayChange, handling.PullbackSmoothTime, delta);
        stopAlignment.Follow(handling.GetStopAlignWeight(speed), handling.StopForwardAlignmentBlendTime, delta);
        if (handling.EnableLandingYDampingCorrection)
            Landing.Update(delta);
        else
            Landing.Reset();
    }

    public void Reset()
    {
        uphill.Set(0);
        lowSpeed.Set(0);
        stopAlignment.Set(0);
        pullback.Set(0);
        (way, wayChange) = (Vector3.Zero, Vector3.Zero);
        Landing.Reset();
    }

    /// <summary>1 straight up a slope, -1 straight down, 0 across it.</summary>
    private float SteepnessAlong(Vector3 travel) =>
        Vector3.Dot(Vector3.UnitY.ProjectOnPlane(whirlix.GetSupportNormal()).NormalizedOrZero(), travel);
}
