namespace Kestrun.Whirlix;

/// <summary>Limits on the speed away from a surface and towards it. Along the surface nothing changes.</summary>
public static class Separation
{
    /// <summary>Lets a body leave a surface no faster than the limit.</summary>
    public static Vector3 Limit(Vector3 velocity, Vector3 normal, float limit)
    {
        var unit = normal.NormalizedOrZero();
        var excess = Vector3.Dot(velocity, unit) - MathF.Max(limit, 0);
        return excess > 0 ? velocity - (unit * excess) : velocity;
    }

    /// <summary>
    /// Lets a body close at most its gap to a surface, less a skin, in one step. So it arrives instead of being pushed
    /// out again.
    /// </summary>
    public static Vector3 LimitArrival(Vector3 velocity, Vector3 normal, float gap, float skin, float delta)
    {
        var unit = normal.NormalizedOrZero();
        if (delta <= 0 || unit == Vector3.Zero)
            return velocity;

        var allowed = MathF.Max(gap - MathF.Max(skin, 0), 0) / delta;
        var excess = -Vector3.Dot(velocity, unit) - allowed;
        return excess > 0 ? velocity + (unit * excess) : velocity;
    }
}
