using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Foresees how long a flight will last, if nobody steers.</summary>
public sealed class FlightForecast(WhirlixMotion motion, GroundAdherence adherence, Downforce downforce, PhysicsWorld physics)
{
    private const float Step = 0.1f;
    private const float Longest = 5;

    /// <summary>From now to the landing; infinite where no ground is in sight.</summary>
    public float Seconds()
    {
        var (place, velocity) = (motion.Position, motion.Velocity);
        for (var seconds = 0f; seconds < Longest; seconds += Step)
        {
            var pull = downforce.PullInAir(adherence.AirborneSeconds + seconds + (Step / 2), velocity.Y);
            var way = (velocity + (pull * (Step / 2))) * Step;
            if (physics.RayCast(place, way, way.Length(), out var hit, motion.Handling.GroundProbeLayers, ignored: motion.Body))
                return seconds + (Step * hit.Distance / way.Length());

            place += way;
            velocity += pull * Step;
        }

        return float.PositiveInfinity;
    }

    /// <summary>Whether the ground is at least so far below.</summary>
    public bool IsAbove(float height, float lift, float reach)
    {
        var from = motion.Position + (Vector3.UnitY * lift);
        var isHit = physics.RayCast(from, -Vector3.UnitY, lift + reach, out var hit, motion.Handling.GroundProbeLayers, ignored: motion.Body);
        return isHit && hit.Distance - lift >= height;
    }
}
