using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// The end of a run's view: the camera glides towards the whirlix, or what is left of it, and comes to rest where it sees it
/// well. It goes along when the whirlix rolls away.
/// </summary>
internal sealed class StopGlide(RestingPlace places, GroundClearance clearance, WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>A whirlix that falls over may roll down a slope. The camera goes along only when it gets this far.</summary>
    private const float Patience = 0.25f;
    private const float FollowSeconds = 0.3f;

    private const float TurnSeconds = 0.7f;
    private const float LiftSeconds = 0.2f;

    /// <summary>By then the pieces of a broken whirlix have landed, and a whole one lies where it fell.</summary>
    private const float SecondsToSettle = 1.3f;

    /// <summary>How far below the middle of the picture the whirlix ends; the result stands above it.</summary>
    private const float BelowMiddleDegrees = 6.5f;

    /// <summary>The camera doesn't go along with a whirlix, or pieces, that fall deeper than this, as off the land.</summary>
    private const float DeepestFall = 4;

    /// <summary>Pieces take up most of the picture, so the camera can't look far past them.</summary>
    private const float MostBesidePieces = 4;

    /// <summary>Pieces that lie farther apart don't fit in the picture. For each metre more the camera steps back so far.</summary>
    private const float FittingSpread = 1.7f;
    private const float BackPerMetre = 3;
    private const float LongestStepBack = 4;
    private const float StepBackSeconds = 0.5f;

    /// <summary>When something stops the whirlix dead, the camera comes so much nearer at once.</summary>
    private const float LongestBraking = 1.5f;

    /// <summary>How fast the camera may look around for a whirlix that it has lost.</summary>
    private const float LookAroundDegreesPerSecond = 90;

    /// <summary>Degrees downwards and to the right by which the last picture of the run missed the one that the camera glides to.</summary>
    private Vector2 astray;
    private (float Distance, float Height) from;
    private Vector3 subject;
    private Vector3 subjectSpeed;
    private Vector3 goal;
    private Vector3 seen;
    private float lowest;
    private BrakingWay braking;
    private Damped yaw;
    private Damped lift;
    private Damped aside;
    private Damped up;
    private float restingYaw;
    private float restingAside;
    private float restingUp;
    private Damped stepBack;
    private bool isBroken;
    private float roomForArch;
    private float lookSeconds;
    private float seconds;

    public bool IsActive { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    private float RestingDistance =>
        LevelDistance(isBroken ? handling.RestingDistanceFromPiecesMeters : handling.StopCoastEndDistanceFromWhirlixMeters) + roomForArch;

    /// <param name="position">Of the camera in the last picture.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="velocity">Of the camera.</param>
    /// <param name="whirlix">Its middle.</param>
    /// <param name="isBroken">Pieces need more room in the picture.</param>
    public void Begin(Vector3 position, Quaternion rotation, Vector3 velocity, Vector3 whirlix, bool isBroken)
    {
        var way = whirlix - position;
        var distance = way.Planar().Length();
        (Position, Rotation, subject, subjectSpeed, seconds) = (position, rotation, whirlix, Vector3.Zero, 0);
        // One that broke in the air still comes down to the ground.
        (goal, seen, lowest) = (whirlix, whirlix, clearance.GroundBelow(whirlix) - DeepestFall);
        braking = new BrakingWay(velocity.Planar(), Math.Clamp(distance - handling.StopCoastEndDistanceFromWhirlixMeters, 0, LongestBraking));
        from = (distance, -way.Y);
        yaw.Set(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
        // It may have been rising beside a cliff.
        lift.Set(0, velocity.Y);
        aside.Set(0);
        up.Set(0);
        stepBack.Set(0);
        this.isBroken = isBroken;
        roomForArch = places.LookForArch(whirlix);
        ChooseView(RestingDistance);
        var (looked, wanted) = (ViewAngles.Of(Vector3.Transform(Vector3.UnitZ, rotation)), AnglesTo(whirlix));
        astray = new Vector2(looked.X - wanted.X, Numbers.DeltaAngle(wanted.Y, looked.Y));
        lookSeconds = MathF.Max(handling.StopCoastDuration, astray.Length() / LookAroundDegreesPerSecond);
        IsActive = true;
    }

    /// <param name="whirlix">Its middle.</param>
    /// <param name="spread">How far around it the pieces lie.</param>
    /// <param name="delta">Seconds since the last picture.</param>
    public void Advance(Vector3 whirlix, float spread, float delta)
    {
        var back = isBroken ? Math.Clamp((spread - FittingSpread) * BackPerMetre, 0, LongestStepBack) : 0;
        if (seconds < SecondsToSettle && seconds + delta >= SecondsToSettle)
            ChooseView(RestingDistance + back);

        seconds += delta;
        Follow(whirlix, delta);
        yaw.FollowAngle(restingYaw, TurnSeconds, delta);
        aside.Follow(restingAside, TurnSeconds, delta);
        up.Follow(restingUp, TurnSeconds, delta);
        stepBack.Follow(back, StepBackSeconds, delta);
        var progress = handling.StopCoastEase.WayAt(Numbers.Clamp01(seconds / MathF.Max(handling.StopCoastDuration, 1e-4f)));
        var (distance, height) =
            (Numbers.Lerp(from.Distance, RestingDistance, progress), Numbers.Lerp(from.Height, handling.RestingHeight, progress));
        var place = RestingPlace.At(subject, yaw.Value, distance + stepBack.Value, height);
        Position = Lift(place + (braking.At(seconds) * (1 - progress)), delta);
        // However far the camera walks around the whirlix, it never loses it.
        var view = AnglesTo(subject) + (astray * (1 - Numbers.SmoothStep(seconds / MathF.Max(lookSeconds, 1e-4f))));
        Rotation = Rotations.FromEuler(view.X - up.Value, view.Y + aside.Value, 0);
    }

    public void Reset() => IsActive = false;

    private float LevelDistance(float distance) => handling.StopCoastPlanarOnly
        ? distance
        : MathF.Sqrt(MathF.Max((distance * distance) - (handling.RestingHeight * handling.RestingHeight), 1));

    private void ChooseView(float distance)
    {
        var height = handling.RestingHeight;
        restingYaw = places.FindYaw(subject, yaw.Value, distance, height);
        restingUp = places.DegreesUp(subject, restingYaw, distance, height);
        restingAside = places.DegreesAside(subject, restingYaw, distance, height);
        if (isBroken)
            restingAside = Math.Clamp(restingAside, -MostBesidePieces, MostBesidePieces);
    }

    private void Follow(Vector3 whirlix, float delta)
    {
        if (Vector3.Distance(whirlix, seen) > handling.StopCoastMinSpeedMps * delta && whirlix.Y > lowest)
        {
            var rolled = whirlix - subject;
            goal = subject + (rolled.NormalizedOrZero() * MathF.Max(rolled.Length() - Patience, 0));
        }

        seen = whirlix;
        subject = Smoothing.Damp(subject, goal, ref subjectSpeed, FollowSeconds, delta);
    }

    /// <summary>Softly over rising ground, but never into it.</summary>
    private Vector3 Lift(Vector3 place, float delta)
    {
        var needed = clearance.Raise(place).Y - place.Y;
        lift.Follow(needed, LiftSeconds, delta);
        return place with { Y = place.Y + MathF.Max(lift.Value, needed - (handling.MinGroundClearanceMeters / 2)) };
    }

    private Vector2 AnglesTo(Vector3 place) => ViewAngles.Of(place - Position) - new Vector2(BelowMiddleDegrees, 0);
}
