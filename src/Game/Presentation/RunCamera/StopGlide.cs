namespace Kestrun.Whirlix;

/// <summary>The end of a run's view: the camera glides a little towards the whirlix and stands still.</summary>
internal sealed class StopGlide(WhirlixOnboardCameraHandlingSO handling)
{
    /// <summary>A top that falls over may roll down a slope. The camera goes along only when it gets this far.</summary>
    private const float Patience = 0.5f;
    private const float FollowSeconds = 0.6f;

    /// <summary>So far from the middle of the picture the whirlix may end. A run that stops at a slope can end beside it.</summary>
    private const float MarginDegrees = 8;

    private Quaternion looked;
    private float turnDegrees;
    private Vector3 from;
    private Vector3 way;
    private Vector3 whirlixAtStop;
    private Vector3 drift;
    private Vector3 driftSpeed;
    private float seconds;

    public bool IsActive { get; private set; }

    public Quaternion Rotation => Rotations.AngleAxis(turnDegrees * Progress, Vector3.UnitY) * looked;

    public Vector3 Position => from + drift + (way * Progress);

    private float Progress => handling.StopCoastEase.At(seconds / MathF.Max(handling.StopCoastDuration, 1e-4f));

    /// <param name="position">Of the camera in the last picture.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="whirlix">One that is near already, or that flew past the camera, lets it stand.</param>
    public void Begin(Vector3 position, Quaternion rotation, Vector3 whirlix)
    {
        (from, looked, way, turnDegrees, seconds) = (position, rotation, Vector3.Zero, 0, 0);
        (whirlixAtStop, drift, driftSpeed) = (whirlix, Vector3.Zero, Vector3.Zero);
        IsActive = true;
        if (!handling.EnableStopCoast)
            return;

        var along = Vector3.Transform(Vector3.UnitZ, rotation).Planar().NormalizedOrZero();
        var distance = Vector3.Dot(whirlix - from, along) - MathF.Max(handling.StopCoastEndDistanceFromWhirlixMeters, 0);
        way = along * MathF.Max(distance, 0);
        var aside = Vectors.SignedAngle(along, (whirlix - from - way).Planar(), Vector3.UnitY);
        if (MathF.Abs(aside) is > MarginDegrees and < 90)
            turnDegrees = aside - MathF.CopySign(MarginDegrees, aside);
    }

    public void Advance(Vector3 whirlix, float delta)
    {
        seconds += delta;
        var rolled = whirlix - whirlixAtStop;
        var target = rolled.NormalizedOrZero() * MathF.Max(rolled.Length() - Patience, 0);
        drift = Smoothing.Damp(drift, target, ref driftSpeed, FollowSeconds, delta);
    }

    public void Reset() => IsActive = false;
}
