using Engine.Graphics;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// Flies behind a running whirlix: where it should be comes from the way the whirlix travels, how soon it gets there from
/// what the whirlix is doing.
/// </summary>
internal sealed class ChaseCamera(
    WhirlixController whirlix, Camera camera, GroundClearance clearance, FlightLead flight, HillView hill, WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>A whirlix that is thrown back turns at once. The camera walks around it, so that the player sees where he is.</summary>
    private const float FastestOrbit = 120;

    /// <summary>Up to so far above and below the middle of the picture the whirlix may be before the camera looks after it.</summary>
    private const float CalmPitchDegrees = 9;

    /// <summary>
    /// Steep ground behind the whirlix lifts the camera until it would see nothing but that. For each degree that it looks down more than this,
    /// the whirlix may be half a degree lower in the picture.
    /// </summary>
    private const float SteepViewDegrees = 33;
    private const float MostDegreesForView = 8;

    /// <summary>Down a steep slope it may be lower in the picture, to show the road ahead. It sinks no deeper when the camera rises fast.</summary>
    private const float MostDegreesAbove = 10;

    /// <summary>To look up a hill the camera comes down behind the whirlix, or it would lose it.</summary>
    private const float LowerPerDegreeUp = 0.09f;

    /// <summary>Over ground that is as near as this, and reached so soon, the camera rises already.</summary>
    private const float ForesightMetres = 3;
    private const float ForesightSeconds = 0.25f;

    // Width by height. In between, the distance changes little by little.
    private const float UprightAspect = 0.8f;
    private const float WideAspect = 1.6f;

    /// <summary>Of a whirlix with a disc, in metres.</summary>
    private const float UsualWidth = 1.75f;

    private readonly Transform target = whirlix.Transform.Find("CameraLookObject") ?? whirlix.Transform;
    private readonly ChaseMood mood = new(whirlix, handling);
    private readonly ScreenMargins margins = new(camera, handling);
    private Vector3 velocity;
    private Damped travelYaw;
    private Damped pitch;
    private Damped yaw;
    private Damped roll;
    private float leastPitch;
    private float width;

    public Vector3 Position { get; private set; }

    public Quaternion Rotation => Rotations.FromEuler(MathF.Max(pitch.Value, leastPitch), yaw.Value, roll.Value);

    private float DistanceShare => Numbers.Remap(
        camera.PixelArea.Size.X / camera.PixelArea.Size.Y, UprightAspect, WideAspect, 1, handling.DistanceInWideWindows);

    /// <summary>Only how far behind the camera is depends on the whirlix: lower, it would touch hills.</summary>
    private Vector3 Offset => mood.Offset * DistanceShare * new Vector3(1, 1, float.Lerp(1, width / UsualWidth, handling.DistanceByWidth));

    /// <summary>Takes off from the place of another camera.</summary>
    public void Begin(Vector3 position)
    {
        Position = position;
        velocity = Vector3.Zero;
        width = whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()?.Width ?? UsualWidth;
        mood.Reset();
        margins.Reset();
        flight.Reset();
        hill.Reset();
        travelYaw.Set(ViewAngles.YawOf(whirlix.TryGetLaunchDirection(out var launch) ? launch : whirlix.GetTravelDirection()));
        pitch.Set(handling.PitchDegrees);
        yaw.Set(ViewAngles.YawOf(target.Position - position));
        roll.Set(0);
    }

    /// <param name="isSeen">The picture comes from here, so the whirlix's place in it counts.</param>
    public void Update(float delta, bool isSeen)
    {
        mood.Update(delta);
        if (isSeen)
            margins.Update(target.Position, mood, delta);

        var wanted = TravelTarget();
        hill.Update(wanted, delta);
        Orbit(hill.YawBelowCliff(travelYaw.Value, wanted + hill.Aside), mood.TravelSmoothTime, delta);
        var smoothTimes = margins.Tighten(mood.PositionDamping);
        if (handling.EnableLandingYDampingCorrection)
            flight.Update(smoothTimes.Y, delta);
        else
            flight.Reset();

        // Walking around a slow whirlix it goes hardly any farther.
        var reach = MathF.Min(whirlix.Velocity.Planar().Length() * ForesightSeconds, ForesightMetres);
        var soon = Position + (velocity.Planar() * ForesightSeconds).ClampLength(reach);
        Move(clearance.Raise(DesiredPosition(), soon), smoothTimes, delta);
        Turn(target.Position - Position, margins.TightenTurn(mood.RotationDamping), delta);
    }

    /// <param name="down">The pitch that would bring the whirlix into the middle of the picture.</param>
    private static float DegreesForView(float down) => Math.Clamp((down - SteepViewDegrees) / 2, 0, MostDegreesForView);

    /// <summary>The height comes on top of the whirlix's own, so that slopes don't swing the camera up and down.</summary>
    private Vector3 DesiredPosition() =>
        whirlix.Transform.Position + (Vector3.UnitY * (flight.Height - (LowerPerDegreeUp * hill.Up)))
        + Vector3.Transform(Offset, Rotations.AngleAxis(travelYaw.Value, Vector3.UnitY))
        + mood.Lead;

    /// <summary>Where the whirlix goes; nearly at rest it goes nowhere in particular, and the course tells.</summary>
    private float TravelTarget()
    {
        var travel = ViewAngles.YawOf(whirlix.GetTravelDirection());
        return travel + (Numbers.DeltaAngle(travel, 0) * mood.StopAlignment);
    }

    private void Orbit(float wanted, float smoothTime, float delta)
    {
        // Without a smooth time it is there after a frame.
        var ahead = FastestOrbit * MathF.Max(smoothTime, delta);
        var turn = Math.Clamp(Numbers.DeltaAngle(travelYaw.Value, wanted), -ahead, ahead);
        travelYaw.FollowAngle(travelYaw.Value + turn, smoothTime, delta);
    }

    private void Move(Vector3 desired, Vector3 smoothTimes, float delta)
    {
        var moved = new Vector3(
            Smoothing.Damp(Position.X, desired.X, ref velocity.X, smoothTimes.X, delta),
            Smoothing.Damp(Position.Y, desired.Y, ref velocity.Y, smoothTimes.Y, delta),
            Smoothing.Damp(Position.Z, desired.Z, ref velocity.Z, smoothTimes.Z, delta));
        Position = clearance.Raise(moved);
    }

    private void Turn(Vector3 way, Vector3 smoothTimes, float delta)
    {
        var distance = way.Planar().Length();
        yaw.FollowAngle(distance > 1e-4f ? ViewAngles.YawOf(way) : travelYaw.Value, smoothTimes.Y, delta);
        var down = float.RadiansToDegrees(MathF.Atan2(-way.Y, distance));
        var isSteady = handling.DisableDirectPitchRotation || mood.IsDescending;
        leastPitch = isSteady && !handling.PitchFollowsWhirlix ? float.NegativeInfinity : down - MostDegreesAbove - DegreesForView(down);
        pitch.FollowAngle(isSteady ? SteadyPitch(down) : down, smoothTimes.X, delta);
        roll.FollowAngle(isSteady ? 0 : Rotations.Look(way, mood.SlopeUp).ToEuler().Z, smoothTimes.Z, delta);
    }

    /// <param name="down">The pitch that would bring the whirlix into the middle of the picture.</param>
    private float SteadyPitch(float down)
    {
        if (!handling.PitchFollowsWhirlix)
            return handling.PitchDegrees;

        var least = mood.IsDescending ? leastPitch : down - CalmPitchDegrees - DegreesForView(down);
        return Math.Clamp(handling.PitchDegrees - hill.Up, least, down + CalmPitchDegrees);
    }
}
