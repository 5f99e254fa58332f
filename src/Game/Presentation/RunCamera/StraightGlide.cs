namespace Kestrun.Whirlix;

/// <summary>The plain end of a run's view: the camera glides on, the way that it looks, until it is near the whirlix. It turns nowhere.</summary>
internal sealed class StraightGlide(GroundClearance clearance, WhirlixOnboardCameraHandlingSO handling)
{
    private Vector3 start;
    private Vector3 way;
    private float progress;

    public bool IsActive { get; private set; }

    public Vector3 Position { get; private set; }

    /// <param name="position">Of the camera in the last picture.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="whirlix">Its middle.</param>
    /// <param name="up">Out of the ground, along which the camera glides.</param>
    public void Begin(Vector3 position, Quaternion rotation, Vector3 whirlix, Vector3 up)
    {
        var ahead = Vector3.Transform(Vector3.UnitZ, rotation).ProjectOnPlane(up).NormalizedOrZero();
        var metres = Vector3.Dot(whirlix - position, ahead) - MathF.Max(handling.StopCoastEndDistanceFromWhirlixMeters, 0);
        way = handling.EnableStopCoast ? ahead * MathF.Max(metres, 0) : Vector3.Zero;
        (start, Position, progress, IsActive) = (position, position, 0, true);
    }

    public void Advance(float delta)
    {
        // What stays isn't lifted any more, whatever the whirlix does.
        if (way == Vector3.Zero || progress == 1)
            return;

        progress = Numbers.Clamp01(progress + (delta / MathF.Max(handling.StopCoastDuration, 1e-4f)));
        Position = clearance.Raise(start + (way * handling.StopCoastEase.WayAt(progress)));
    }

    public void Reset() => IsActive = false;
}
