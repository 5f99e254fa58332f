namespace Kestrun.Whirlix;

/// <summary>What speeds a run up or slows it down besides the ground itself.</summary>
public static class SpeedRules
{
    /// <summary>The push down a slope, on top of what gravity does.</summary>
    public static Vector3 DownhillAssist(Vector3 planarVelocity, Slope slope, float gravity, WhirlixHandlingSO handling) =>
        handling.EnableSlopeDownhillAssist
        && slope.IsAtLeast(handling.MinSlopeDegForDownhillAssist)
        && ForwardCone.IsDescending(planarVelocity, slope)
            ? slope.Downhill * (MathF.Sin(float.DegreesToRadians(slope.Degrees)) * gravity * MathF.Max(handling.DownhillAssistStrength, 0))
            : Vector3.Zero;

    /// <summary>The brake above the top speed. It grows from nothing at the cap to its full strength 15 % above.</summary>
    public static Vector3 CapBrake(Vector3 planarVelocity, float capKmh, float fullDeceleration)
    {
        var cap = Speed.ToMps(capKmh);
        var speed = planarVelocity.Length();
        if (cap <= 0 || speed <= cap)
            return Vector3.Zero;

        var strength = Numbers.Clamp01((speed - cap) / (0.15f * cap));
        return planarVelocity / speed * (-strength * fullDeceleration);
    }

    /// <summary>The part of the planar speed that a step of coasting leaves. Descents take part of the drag away.</summary>
    public static float CoastDrag(Vector3 planarVelocity, Slope slope, float rate, WhirlixHandlingSO handling, float delta)
    {
        if (slope.IsAtLeast(handling.MinSlopeDegForDownhillAssist)
            && Speed.ToKmh(planarVelocity.Length()) > handling.CreepTopSpeedKmh)
        {
            var descent = MathF.Max(Vector3.Dot(planarVelocity.NormalizedOrZero(), slope.Downhill), 0);
            rate *= 1 - (descent * Numbers.Clamp01(handling.DescentCoastDragReduction));
        }

        return MathF.Exp(-MathF.Max(rate, 0) * delta);
    }
}
