namespace Kestrun.Whirlix;

/// <summary>The flight after a ramp, in which the whirlix may do tricks. It lasts until the whirlix has landed for good.</summary>
public sealed class RampFlight : RunPart
{
    /// <summary>A shorter touch of the ground is a bounce.</summary>
    private const float LandedSeconds = 0.05f;

    /// <summary>A whirlix that has not left the ground by then never will.</summary>
    private const float LongestStart = 0.4f;

    /// <summary>In less, one only hops off a ramp.</summary>
    private const float ShortestSeconds = 0.4f;

    private bool wasAirborne;
    private bool hasTouchedDown;
    private float groundedSeconds;

    /// <summary>The first touch of the ground after a real flight.</summary>
    public event Action? TouchedDown;

    public bool IsOn { get; private set; }

    public float Seconds { get; private set; }

    /// <summary>Whether it has lasted long enough for a landing that is seen and felt.</summary>
    public bool IsReal => IsOn && Seconds >= ShortestSeconds;

    /// <summary>Out of the ramp that it came from; upwards before the first.</summary>
    public Vector3 RampUp { get; private set; } = Vector3.UnitY;

    /// <summary>Whether that ramp was made for tricks.</summary>
    public bool AllowsFlip { get; private set; } = true;

    public void Begin(Vector3 rampUp, bool allowsFlip)
    {
        (IsOn, RampUp, AllowsFlip) = (true, rampUp, allowsFlip);
        wasAirborne = hasTouchedDown = false;
        Seconds = groundedSeconds = 0;
    }

    public void Update(float delta, bool isOnGround)
    {
        if (!IsOn)
            return;

        Seconds += delta;
        if (isOnGround && wasAirborne && !hasTouchedDown && IsReal)
        {
            hasTouchedDown = true;
            TouchedDown?.Invoke();
        }

        wasAirborne |= !isOnGround;
        groundedSeconds = isOnGround && wasAirborne ? groundedSeconds + delta : 0;
        if (groundedSeconds >= LandedSeconds - 1e-4f || (!wasAirborne && Seconds >= LongestStart - 1e-4f))
            IsOn = false;
    }

    public override void Reset()
    {
        (IsOn, RampUp, AllowsFlip) = (false, Vector3.UnitY, true);
        Seconds = 0;
    }
}
