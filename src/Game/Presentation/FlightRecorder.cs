using Kestrun.Whirlix;

namespace Game.Presentation;

/// <summary>Measures each time the whirlix leaves the ground, for those who care how it comes back.</summary>
internal sealed class FlightRecorder(WhirlixController whirlix)
{
    private bool isFlying;
    private float peak;

    public float Seconds { get; private set; }

    /// <summary>From the highest point down to where it is now.</summary>
    public float Drop => MathF.Max(peak - whirlix.Transform.Position.Y, 0);

    /// <summary>The fastest of this flight, in m/s.</summary>
    public float FallSpeed { get; private set; }

    /// <summary>True in the frame of the landing, while the flight can still be read.</summary>
    public bool Update(float delta)
    {
        if (!whirlix.IsAirborne)
        {
            var hasLanded = isFlying;
            isFlying = false;
            return hasLanded;
        }

        if (!isFlying)
            (isFlying, Seconds, FallSpeed, peak) = (true, 0, 0, float.NegativeInfinity);

        Seconds += delta;
        FallSpeed = MathF.Max(FallSpeed, -whirlix.VerticalSpeed);
        peak = MathF.Max(peak, whirlix.Transform.Position.Y);
        return false;
    }

    public void Reset() => isFlying = false;
}
