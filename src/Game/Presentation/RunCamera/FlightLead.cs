using Engine.Physics;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// How much higher a flying whirlix will be in a moment. A camera that heads for there follows softly and yet keeps it in the
/// middle of the picture. It rises before a fast whirlix has reached a ramp, slows down before the landing, and gives way a
/// little after it: the deeper the fall, the more.
/// </summary>
internal sealed class FlightLead(PhysicsWorld physics, WhirlixController whirlix)
{
    private const float BlendSeconds = 0.15f;

    /// <summary>Above the pin. There the whirlix would touch a ramp somewhere between its foot and its lip.</summary>
    private const float LookAheadHeight = 0.8f;

    /// <summary>The upward part of a normal. Steeper things are walls.</summary>
    private const float LeastUpright = 0.5f;

    private static readonly int RampMask = LayerMask.Of(Layers.Ramp);

    private Damped height;

    /// <summary>In metres; below 0 when the whirlix comes down.</summary>
    public float Height => height.Value;

    /// <summary>A ramp already belongs to the flight, and a rail rises and falls as much.</summary>
    private bool IsFlying => whirlix.Ramps.IsHolding || whirlix.IsOnRail || whirlix.IsAirborne;

    /// <param name="seconds">From now to that moment: how late the camera is.</param>
    public void Update(float seconds, float delta) =>
        height.Follow(IsFlying ? GainIn(seconds) : GainFromRampAhead(seconds), BlendSeconds, delta);

    public void Reset() => height.Set(0);

    private float GainIn(float seconds)
    {
        var (from, way) = (whirlix.Transform.Position, whirlix.Body.Velocity * seconds);
        return way.Y < 0 && physics.RayCast(from, way, way.Length(), out var landing, Layers.GroundMask, ignored: whirlix.Body)
            ? landing.Position.Y - from.Y
            : way.Y;
    }

    private float GainFromRampAhead(float seconds)
    {
        var velocity = whirlix.Body.Velocity;
        var speed = velocity.Length();
        var from = whirlix.Transform.Position + new Vector3(0, LookAheadHeight, 0);
        // The blend takes its time, so the camera looks farther ahead than it is late.
        if (!physics.RayCast(from, velocity, speed * (seconds + BlendSeconds), out var ramp, RampMask, ignored: whirlix.Body)
            || ramp.Normal.Y < LeastUpright)
            return 0;

        var climb = velocity.ProjectOnPlane(ramp.Normal).NormalizedOrZero().Y * speed;
        return MathF.Max(climb, 0) * MathF.Min(seconds + BlendSeconds - (ramp.Distance / speed), seconds);
    }
}
