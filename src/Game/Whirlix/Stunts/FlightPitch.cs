namespace Kestrun.Whirlix;

/// <summary>Leans what is drawn back while it climbs off a ramp, and forwards as it comes down, so that a flight without a trick lives too.</summary>
internal sealed class FlightPitch
{
    private const float SettleSeconds = 0.16f;

    /// <summary>Of the slope of the flight. All of it would look like a fall.</summary>
    private const float Share = 0.5f;

    private float speed;

    /// <summary>Positive forwards.</summary>
    public float Degrees { get; private set; }

    public void Reset() => (Degrees, speed) = (0, 0);

    public void Update(Vector3 velocity, bool isFlying, float delta)
    {
        var slope = isFlying ? float.RadiansToDegrees(MathF.Atan2(velocity.Y, velocity.Planar().Length())) : 0;
        Degrees = Smoothing.Damp(Degrees, -slope * Share, ref speed, SettleSeconds, delta);
    }
}
