using Engine.Physics;
using Game.Presentation;

namespace Kestrun.Whirlix;

/// <summary>
/// How much higher a flying whirlix will be in a moment. A camera that heads for there follows softly and yet keeps it in the
/// middle of the picture. It slows down before the landing, and gives way a little after it: the deeper the fall, the more.
/// </summary>
internal sealed class FlightLead(PhysicsWorld physics, WhirlixController whirlix)
{
    private const float BlendSeconds = 0.15f;

    private static readonly int GroundLayers = LayerMask.Of(Layers.Walkable, Layers.Environment);

    private Damped height;

    /// <summary>In metres; below 0 when the whirlix comes down.</summary>
    public float Height => height.Value;

    /// <summary>A ramp already belongs to the flight.</summary>
    private bool IsFlying => whirlix.Ramps.IsHolding || whirlix.IsAirborne;

    /// <param name="seconds">From now to that moment: how late the camera is.</param>
    public void Update(float seconds, float delta) => height.Follow(IsFlying ? GainIn(seconds) : 0, BlendSeconds, delta);

    public void Reset() => height.Set(0);

    private float GainIn(float seconds)
    {
        var (from, way) = (whirlix.Transform.Position, whirlix.Body.Velocity * seconds);
        return way.Y < 0 && physics.RayCast(from, way, way.Length(), out var landing, GroundLayers, ignored: whirlix.Body)
            ? landing.Position.Y - from.Y
            : way.Y;
    }
}
