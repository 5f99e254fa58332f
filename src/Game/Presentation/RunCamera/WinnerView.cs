using Engine.Graphics;

namespace Kestrun.Whirlix;

/// <summary>
/// The view of a won run: the camera goes through the finish behind the whirlix, sinks, closes in and walks a little around it, so that it is
/// large in the picture and the free road lies behind it.
/// </summary>
internal sealed class WinnerView(Camera camera, GroundClearance clearance)
{
    /// <summary>While the game is slow, the view isn't: the camera has to be below the banner of the arch when it comes there.</summary>
    private const float CloseSeconds = 1;
    private const float AsideSeconds = 3.5f;
    private const float AsideDegrees = 26;

    private const float FieldOfView = 54;

    /// <summary>Of the picture, by the whirlix. In a wide one its height counts.</summary>
    private const float WidthShare = 0.36f;
    private const float HeightShare = 0.34f;
    private const float WhirlixHeight = 1.7f;

    /// <summary>How steeply the camera looks down on it.</summary>
    private const float DownDegrees = 12;

    /// <summary>How far below the middle of the picture it is kept, as a share of the field of view.</summary>
    private const float BelowMiddle = 0.08f;

    /// <summary>A whirlix that stops dead or bounces doesn't shake the view.</summary>
    private const float FollowSeconds = 0.08f;

    /// <summary>The camera doesn't go along with a whirlix that falls deeper than this.</summary>
    private const float DeepestFall = 4;

    private (float Yaw, float Distance, float Height, float FieldOfView) from;

    /// <summary>Degrees downwards and to the right by which the last picture of the run missed the middle of the whirlix.</summary>
    private Vector2 astray;
    private Vector3 subject;
    private Vector3 subjectSpeed;
    private float lowest;
    private float width;
    private float side;
    private float seconds;

    public bool IsActive { get; private set; }

    public Vector3 Position { get; private set; }

    public Quaternion Rotation { get; private set; }

    public float Degrees { get; private set; }

    public void Reset() => IsActive = false;

    /// <param name="whirlix">It has just won.</param>
    /// <param name="position">Of the camera in the last picture of the run.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="toRoad">To which side of the whirlix the road lies: there the camera has room. 1 is right.</param>
    public void Begin(WhirlixController whirlix, Vector3 position, Quaternion rotation, float toRoad)
    {
        (subject, subjectSpeed, lowest) = (whirlix.Center, whirlix.Body.Velocity, clearance.GroundBelow(whirlix.Center) - DeepestFall);
        var way = subject - position;
        var (wanted, looked) = (ViewAngles.Of(way), ViewAngles.Of(Vector3.Transform(Vector3.UnitZ, rotation)));
        astray = new Vector2(looked.X - wanted.X, Numbers.DeltaAngle(wanted.Y, looked.Y));
        from = (wanted.Y, way.Planar().Length(), -way.Y, camera.FieldOfView);
        width = whirlix.Object.GetInChildren<SpinnerProxyShadowCasterController>()?.Width ?? 0;
        (Position, Rotation, Degrees) = (position, rotation, camera.FieldOfView);
        (side, seconds, IsActive) = (toRoad, 0, true);
    }

    /// <param name="whirlix">Its middle.</param>
    /// <param name="velocity">Its own.</param>
    /// <param name="delta">Seconds since the last picture.</param>
    /// <param name="realDelta">The same, however slowly the game goes on.</param>
    public void Advance(Vector3 whirlix, Vector3 velocity, float delta, float realDelta)
    {
        if (delta <= 0)
            return;

        seconds += realDelta;
        // A fast one would run away from the view by as much as it goes in that time, and be small in the picture.
        var ahead = whirlix + (velocity.Planar() * FollowSeconds);
        subject = Smoothing.Damp(subject, ahead with { Y = MathF.Max(whirlix.Y, lowest) }, ref subjectSpeed, FollowSeconds, delta);
        var near = Numbers.SmoothStep(seconds / CloseSeconds);
        Degrees = float.Lerp(from.FieldOfView, FieldOfView, near);
        var distance = RestingDistance();
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(DownDegrees));
        // To look from the right is to look to the left.
        var yaw = from.Yaw - (side * AsideDegrees * Numbers.SmoothStep(seconds / AsideSeconds));
        Position = clearance.Raise(RestingPlace.At(
            subject, yaw, float.Lerp(from.Distance, distance * cos, near), float.Lerp(from.Height, distance * sin, near)));
        var view = ViewAngles.Of(subject - Position) + (astray * (1 - near)) - new Vector2(BelowMiddle * Degrees * near, 0);
        Rotation = Rotations.FromEuler(view.X, view.Y, 0);
    }

    private float RestingDistance()
    {
        var (size, half) = (camera.PixelArea.Size, MathF.Tan(float.DegreesToRadians(FieldOfView / 2)));
        return MathF.Max(width / (2 * WidthShare * half * size.X / size.Y), WhirlixHeight / (2 * HeightShare * half));
    }
}
