using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// Looks ahead of a fast fall and takes off what would drive the whirlix into the ground. So it lands on it, instead of
/// being pushed out and popping up.
/// </summary>
public sealed class LandingSweep(WhirlixMotion motion, GroundContacts contacts, Downforce downforce, PhysicsWorld physics)
{
    private const float LeastFallSpeed = 2;

    /// <summary>Ramps turn all the speed up their slope, so nothing of it may be taken off before.</summary>
    private static readonly int Mask = ~LayerMask.Of(Layers.Ramp);

    private readonly SweepHit[] hits = new SweepHit[8];

    public void Apply(float delta)
    {
        if (!motion.Handling.EnableLandingArrivalSweep || contacts.IsTouching)
            return;

        // The simulation adds gravity and downforce before it moves the body.
        var pull = (physics.Gravity + (physics.Gravity.NormalizedOrZero() * downforce.Acceleration)) * delta;
        var arrival = motion.Velocity + pull;
        if (arrival.Y > -LeastFallSpeed || !TryFindGround(arrival, delta, out var ground))
            return;

        var gap = ground.Distance * MathF.Max(-Vector3.Dot(Vector3.Normalize(arrival), ground.Normal), 0);
        var skin = motion.Handling.LandingArrivalSkinMeters;
        motion.Velocity = Separation.LimitArrival(arrival, ground.Normal, gap, skin, delta) - pull;
    }

    private bool TryFindGround(Vector3 velocity, float delta, out SweepHit ground)
    {
        var reach = motion.Handling.LandingArrivalSkinMeters + (velocity.Length() * delta);
        var count = physics.Sweep(motion.Body, Vector3.Normalize(velocity), reach, hits, Mask);
        foreach (var hit in hits.AsSpan(0, count))
        {
            if (hit.Normal.Y >= 0.5f && GroundContacts.IsGroundLayer(hit.Collider.Object.Layer, motion.Handling))
            {
                ground = hit;
                return true;
            }
        }

        ground = default;
        return false;
    }
}
