namespace Kestrun.Whirlix;

/// <summary>
/// The view of a whirlix that falls into a chasm. Between its walls there is no room for a camera, so this one glides over the edge, stays up
/// there and looks down after the whirlix.
/// </summary>
internal sealed class ChasmView
{
    private const float GlideSeconds = 0.5f;

    /// <summary>From there it sees the bottom.</summary>
    private const float BeyondEdge = 1.5f;

    /// <summary>Where there is room for it, not straight above the whirlix.</summary>
    private const float Behind = 4;

    /// <summary>In a wide chasm the camera goes along.</summary>
    private const float FarthestBehind = 14;

    private const float AimSeconds = 0.1f;
    private const float TurnSeconds = 0.5f;
    private const float ZoomSeconds = 0.25f;

    /// <summary>The whirlix never looks smaller than it would at this distance.</summary>
    private const float FarthestMetres = 10;

    /// <summary>How far below the middle of the picture it is kept, as a share of the field of view.</summary>
    private const float BelowMiddle = 0.1f;

    private Vector3 velocity;
    private float height;

    /// <summary>
    /// From the camera across the chasm: 1 along the course, -1 back. That stays the upper end of the picture, also when the camera looks straight
    /// down.
    /// </summary>
    private float ahead;

    /// <summary>Where the camera comes to rest, in metres that way.</summary>
    private float restingPlace;

    private Vector3 aim;
    private Vector3 aimVelocity;

    /// <summary>By how much the last picture of the run missed the one that this view begins with.</summary>
    private Quaternion astray;
    private float widest;
    private float seconds;

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    public float FieldOfView { get; private set; }

    public bool IsActive { get; private set; }

    public void Reset() => IsActive = false;

    /// <param name="whirlix">It has just fallen over the edge.</param>
    /// <param name="position">Of the camera in the last picture of the run.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="speed">The same.</param>
    /// <param name="fieldOfView">The same.</param>
    public void Begin(WhirlixController whirlix, Vector3 position, Quaternion rotation, Vector3 speed, float fieldOfView)
    {
        (Position, velocity, height) = (position, speed, position.Y);
        (aim, aimVelocity, seconds) = (whirlix.Center, whirlix.Body.Velocity, 0);
        ahead = MathF.CopySign(1, aim.Z - position.Z);
        widest = FieldOfView = fieldOfView;
        var (braked, edge) = (position.Z + (speed.Z * GlideSeconds / 2), LastRunResult.Current.EndPosition.Z);
        restingPlace = MathF.Min(ahead * braked, (ahead * aim.Z) - Behind);
        // Who was thrown back from the far side has that edge before him.
        if (ahead * (aim.Z - edge) > 0)
            restingPlace = MathF.Max(restingPlace, (ahead * edge) + BeyondEdge);

        astray = Quaternion.Inverse(LookAtAim()) * rotation;
        IsActive = true;
    }

    /// <param name="whirlix">Its middle.</param>
    /// <param name="delta">Seconds since the last picture.</param>
    public void Advance(Vector3 whirlix, float delta)
    {
        seconds += delta;
        var goal = new Vector3(whirlix.X, height, ahead * MathF.Max(restingPlace, (ahead * whirlix.Z) - FarthestBehind));
        Position = Smoothing.Damp(Position, goal, ref velocity, GlideSeconds, delta);
        aim = Smoothing.Damp(aim, whirlix, ref aimVelocity, AimSeconds, delta);
        var near = MathF.Min(FarthestMetres / Vector3.Distance(aim, Position), 1);
        var target = 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(widest / 2)) * near));
        FieldOfView = Numbers.Lerp(FieldOfView, target, Smoothing.Share(1 / ZoomSeconds, delta));
        Rotation = LookAtAim() * Rotations.Slerp(astray, Quaternion.Identity, Numbers.SmoothStep(seconds / TurnSeconds));
    }

    private Quaternion LookAtAim()
    {
        var way = aim - Position;
        var down = float.RadiansToDegrees(MathF.Atan2(-way.Y, ahead * way.Z)) - (BelowMiddle * FieldOfView);
        var aside = float.RadiansToDegrees(MathF.Atan2(ahead * way.X, new Vector2(way.Y, way.Z).Length()));
        return Rotations.FromEuler(down, ahead > 0 ? 0 : 180, 0) * Rotations.AngleAxis(aside, Vector3.UnitY);
    }
}
