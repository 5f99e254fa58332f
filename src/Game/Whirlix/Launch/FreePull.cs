namespace Kestrun.Whirlix;

/// <summary>Where the whirlix stands on a launcher without a moving part, on which it is pulled by itself.</summary>
public sealed class FreePull(LauncherHandlingSO handling)
{
    private float side;
    private float speed;

    public void Follow(float sideMetres, float delta) => side = Smoothing.Damp(side, sideMetres, ref speed, handling.FollowSeconds, delta);

    /// <summary>Facing the centre.</summary>
    /// <param name="center">What it is pulled away from. It turns with the launcher.</param>
    /// <param name="metres">How far.</param>
    public (Vector3 Position, Quaternion Rotation) PoseAt(Transform center, float metres)
    {
        var offset = OffsetAt(metres, side);
        return (center.TransformPoint(offset), center.Rotation * Facing(offset));
    }

    /// <summary>Where it flies when it is let go. A hasty player gets all of the aim, although the whirlix has not come so far yet.</summary>
    public Quaternion WayOf(Transform center, in PullGesture gesture) =>
        center.Rotation * Facing(OffsetAt(handling.PullAt(gesture.Charge), gesture.SideMetres));

    public void Reset() => side = speed = 0;

    /// <summary>Close to the centre it would turn about wildly.</summary>
    private static Quaternion Facing(Vector3 offset) => Rotations.Look(new Vector3(-offset.X, 0, MathF.Max(-offset.Z, 0.1f)));

    private Vector3 OffsetAt(float metres, float aside)
    {
        var (up, back) = MathF.SinCos(float.DegreesToRadians(handling.PullAngleDegrees));
        var offset = new Vector3(aside, up * metres, -back * metres);
        return offset * MathF.Min(1, handling.MaxPullDistance / MathF.Max(offset.Length(), 1e-3f));
    }
}
