using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>The view of a whirlix that has fallen into a chasm: the camera stops at the edge and looks across.</summary>
internal sealed class ChasmView
{
    /// <summary>First one sees the fall.</summary>
    private const float WaitSeconds = 0.35f;
    private const float TurnSeconds = 0.25f;

    /// <summary>The whirlix never looks smaller than it would at this distance.</summary>
    private const float FarthestMetres = 10;

    /// <summary>How far below the middle of the picture it is kept, as a share of the field of view.</summary>
    private const float BelowMiddle = 0.1f;

    private const float LongestBraking = 2.5f;

    private Vector3 start;
    private BrakingWay braking;
    private Damped pitch;
    private Damped yaw;
    private float widest;
    private float seconds;

    public Vector3 Position => start + braking.At(seconds);

    public Quaternion Rotation => Rotations.FromEuler(pitch.Value, yaw.Value, 0);

    public float FieldOfView { get; private set; }

    public bool IsActive { get; private set; }

    public void Reset() => IsActive = false;

    /// <param name="position">Of the camera in the last picture of the run.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="velocity">The same.</param>
    /// <param name="fieldOfView">The same.</param>
    public void Begin(Vector3 position, Quaternion rotation, Vector3 velocity, float fieldOfView)
    {
        var euler = rotation.ToEuler();
        pitch.Set(euler.X);
        yaw.Set(euler.Y);
        widest = FieldOfView = fieldOfView;
        start = position;
        braking = new BrakingWay(velocity, LongestBraking);
        seconds = 0;
        IsActive = true;
    }

    /// <param name="whirlix">Its middle.</param>
    /// <param name="delta">Seconds since the last picture.</param>
    public void Advance(Vector3 whirlix, float delta)
    {
        seconds += delta;
        if (seconds < WaitSeconds)
            return;

        var way = whirlix - Position;
        var near = MathF.Min(FarthestMetres / way.Length(), 1);
        var target = 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(widest / 2)) * near));
        FieldOfView = Numbers.Lerp(FieldOfView, target, Smoothing.Share(1 / TurnSeconds, delta));
        var angles = ViewAngles.Of(way);
        pitch.FollowAngle(angles.X - (BelowMiddle * FieldOfView), TurnSeconds, delta);
        yaw.FollowAngle(angles.Y, TurnSeconds, delta);
    }
}
