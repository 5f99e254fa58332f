namespace Kestrun.Whirlix;

/// <summary>The end of a run's view: the camera glides a little towards the whirlix and stands still.</summary>
internal sealed class StopGlide(WhirlixOnboardCameraHandlingSO handling)
{
    private const int AreaSteps = 32;

    private Vector3 from;
    private Vector3 way;
    private float seconds;

    public bool IsActive { get; private set; }

    public Quaternion Rotation { get; private set; }

    public Vector3 Position => from + (way * Share(seconds / MathF.Max(handling.StopCoastDuration, 1e-4f)));

    /// <param name="position">Of the camera in the last picture.</param>
    /// <param name="rotation">The same.</param>
    /// <param name="whirlix">One that is near already, or that flew past the camera, lets it stand.</param>
    public void Begin(Vector3 position, Quaternion rotation, Vector3 whirlix)
    {
        (from, Rotation, way, seconds) = (position, rotation, Vector3.Zero, 0);
        IsActive = true;
        if (!handling.EnableStopCoast)
            return;

        var along = Vector3.Transform(Vector3.UnitZ, rotation).Planar().NormalizedOrZero();
        var distance = Vector3.Dot(whirlix - from, along) - MathF.Max(handling.StopCoastEndDistanceFromWhirlixMeters, 0);
        way = along * MathF.Max(distance, 0);
    }

    public void Advance(float delta) => seconds += delta;

    public void Reset() => IsActive = false;

    /// <summary>The part of the way behind the camera: the curve is a speed, so its area tells.</summary>
    private float Share(float time) => time >= 1 ? 1 : Area(time) / MathF.Max(Area(1), 1e-4f);

    private float Area(float time)
    {
        var sum = 0f;
        for (var i = 0; i < AreaSteps; i++)
            sum += handling.StopCoastEase.At(time * (i + 0.5f) / AreaSteps);

        return sum * time / AreaSteps;
    }
}
