/*
 * Works in physics steps: below the surface it cancels part of gravity, and in the end it makes
 * the body kinematic and disables itself, which leaves the piece fixed in place.
 */
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Lets a piece of a broken whirlix sink slowly and come to rest.</summary>
public sealed class UnderwaterPieceSettler : Component, IPhysicsStep
{
    private const float LeastSeconds = 0.1f;

    private RigidBody body = null!;
    private PhysicsWorld physics = null!;
    private float elapsed;

    public required WhirlixUnderwaterDisassemblySO Water { get; init; }

    public required float SurfaceHeight { get; init; }

    public void PhysicsStep()
    {
        elapsed += Clock.FixedDelta;
        if (body.Position.Y < SurfaceHeight)
            body.Accelerate(-physics.Gravity * Numbers.Clamp01(Water.BuoyancyGravityScale));

        // Either condition ends the sinking: with 2.5 s and 0.35 m/s, a piece at 0.3 m/s stops
        // after 1 s, a faster one at 2.5 s.
        if (elapsed < MathF.Max(Water.SettleSeconds, LeastSeconds) && body.Velocity.Length() > Water.SettleSpeedMps)
            return;

        body.IsKinematic = true;
        Enabled = false;
    }

    protected override void OnCreated()
    {
        body = Object.Require<RigidBody>();
        physics = World.Get<PhysicsWorld>();
    }
}
