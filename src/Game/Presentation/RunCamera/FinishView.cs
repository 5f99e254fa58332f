using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>The view of a won run: the camera stays at the finish, looks after the whirlix and draws it near until it rests.</summary>
internal sealed class FinishView
{
    /// <summary>First the curtain opens before the whole picture.</summary>
    private const float WaitSeconds = 0.35f;
    private const float TurnSeconds = 0.25f;

    /// <summary>The whirlix never looks smaller than it would at this distance.</summary>
    private const float FarthestMetres = 10;

    /// <summary>So far below the middle of the picture it is kept, as a share of the field of view.</summary>
    private const float BelowMiddle = 0.1f;

    private Damped pitch;
    private Damped yaw;
    private float widest;
    private float seconds;

    public Quaternion Rotation => Rotations.FromEuler(pitch.Value, yaw.Value, 0);

    public float FieldOfView { get; private set; }

    public void Reset() => seconds = 0;

    /// <param name="position">Of the camera.</param>
    /// <param name="rotation">In the last picture.</param>
    /// <param name="fieldOfView">The same.</param>
    /// <param name="whirlix">Its middle.</param>
    /// <param name="delta">Seconds since then.</param>
    public void Advance(Vector3 position, Quaternion rotation, float fieldOfView, Vector3 whirlix, float delta)
    {
        if (seconds == 0)
        {
            var euler = rotation.ToEuler();
            pitch.Set(euler.X);
            yaw.Set(euler.Y);
            widest = FieldOfView = fieldOfView;
        }

        seconds += delta;
        if (seconds < WaitSeconds)
            return;

        var way = whirlix - position;
        var near = MathF.Min(FarthestMetres / way.Length(), 1);
        var target = 2 * float.RadiansToDegrees(MathF.Atan(MathF.Tan(float.DegreesToRadians(widest / 2)) * near));
        FieldOfView = Numbers.Lerp(FieldOfView, target, Smoothing.Share(1 / TurnSeconds, delta));
        pitch.FollowAngle(float.RadiansToDegrees(MathF.Atan2(-way.Y, way.Planar().Length())) - (BelowMiddle * FieldOfView), TurnSeconds, delta);
        yaw.FollowAngle(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), TurnSeconds, delta);
    }
}
