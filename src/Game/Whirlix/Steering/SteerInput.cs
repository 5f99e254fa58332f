namespace Kestrun.Whirlix;

/// <summary>A direction along the ground, of length 1, and how far the stick is pushed there, 0 to 1.</summary>
public readonly record struct SteerInput(Vector3 Direction, float Strength)
{
    /// <summary>
    /// Reads a stick position. Pulling back steers like pushing forward, because nothing drives back up the course.
    /// Null within the dead zone.
    /// </summary>
    public static SteerInput? FromStick(Vector2 stick, float deadzone, Vector3 forward, Vector3 right)
    {
        var length = stick.Length();
        if (length < deadzone || length == 0)
            return null;

        var strength = deadzone == 1 ? 0 : Numbers.Clamp01((length - deadzone) / (1 - deadzone));
        var direction = ((right * stick.X) + (forward * MathF.Abs(stick.Y))).Planar();
        return direction.LengthSquared() < 1e-8f ? null : new SteerInput(Vector3.Normalize(direction), strength);
    }

    /// <summary>Reflects a direction that points back to the front, where it lies on the same side.</summary>
    public static Vector3 MirrorToFront(Vector3 direction, Vector3 travel)
    {
        var along = Vector3.Dot(travel, direction);
        return along >= 0 ? direction : (direction - (2 * along * travel)).NormalizedOrZero();
    }
}
