namespace Kestrun.Whirlix;

/// <summary>Leans what is drawn back while it climbs off a ramp, and forwards as it comes down, so that a flight without a trick lives too.</summary>
internal sealed class FlightPitch
{
    private float speed;

    /// <summary>Positive forwards.</summary>
    public float Degrees { get; private set; }

    public void Reset() => (Degrees, speed) = (0, 0);

    public void Update(Vector3 velocity, bool isFlying, WhirlixRampStuntSO settings, float delta)
    {
        var slope = isFlying ? float.RadiansToDegrees(MathF.Atan2(velocity.Y, velocity.Planar().Length())) : 0;
        Degrees = Smoothing.Damp(Degrees, -slope * settings.FlightLeanShare, ref speed, settings.FlightLeanSeconds, delta);
    }
}
