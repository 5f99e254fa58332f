/*
 * Slows the sinking of a broken piece below the water's surface, then freezes it. Configure sets
 * the limits and starts the clock; PhysicsStep runs until time or low speed ends it, then disables
 * the component.
 */
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>Lets a piece of a broken top sink slowly and come to rest.</summary>
public sealed class UnderwaterPieceSettler : Component, IPhysicsStep
{
    private RigidBody body = null!;
    private PhysicsWorld physics = null!;
    private float surfaceWorldY;
    private float buoyancy;
    private float settleSeconds;
    private float settleSpeed;
    private float elapsed;

    public void Configure(in WhirlixFailZoneDisassemblyRequest request)
    {
        surfaceWorldY = request.SurfaceWorldY;
        // At 0.25 a quarter of gravity is cancelled, at 1 all of it; the clamp keeps the push from
        // exceeding gravity.
        buoyancy = Numbers.Clamp01(request.BuoyancyGravityScale);
        settleSeconds = MathF.Max(request.SettleSeconds, 0.1f);
        settleSpeed = MathF.Max(request.SettleSpeedMps, 0);
        elapsed = 0;
        Enabled = true;
    }

    public void PhysicsStep()
    {
        elapsed += Clock.FixedDelta;
        if (body.Position.Y < surfaceWorldY)
            body.Accelerate(-physics.Gravity * buoyancy);

        // Either limit is enough: the time is up, or the piece is slow enough.
        if (elapsed < settleSeconds && body.Velocity.Length() > settleSpeed)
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
