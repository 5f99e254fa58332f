/*
 * Throws the pieces of one crate as rigid bodies when the component is created, then runs the rest
 * of their life by counting physics steps. Along that count the blow is handed back to the crate,
 * the colliders are switched on, and the boards shrink until the object destroys itself. The
 * number of flying boards is shared through PropEffects, so what creation adds, destruction has to
 * take off again.
 */
using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>The boards of a broken crate. They fly apart, fall to the ground and are soon gone; nobody runs into them.</summary>
internal sealed class CrateBoards(WhirlixBreakableCrate crate, IReadOnlyList<ModelNode> pieces, Blow blow, Random random)
    : Component, IPhysicsStep
{
    /// <summary>They leave a lane open, so that the player soon sees the whirlix again.</summary>
    private const float Aside = 1.1f;

    /// <summary>While more are in the air, a crate throws only some of its own: a wall that bursts at once has hundreds.</summary>
    private const int ManyBoards = 60;
    private const int ShareOfMany = 4;

    // In steps: physics must not depend on frames.
    private const int NextCrates = 2;
    private const int Shrinking = 15;

    private readonly List<(RigidBody Body, Collider Shape)> boards = [];
    private CrateSettings settings = null!;
    private PropEffects effects = null!;
    private int steps;

    private float ArmDelay => blow.IsLanding ? settings.ScatterColliderArmDelayLanding : settings.ScatterColliderArmDelay;

    public void PhysicsStep()
    {
        steps++;
        if (steps == NextCrates)
            crate.PassOn(blow);

        // The count is already 1 in the first step, so a delay of 0 steps never matches here;
        // Scatter enables those colliders at once.
        if (steps == StepsIn(ArmDelay))
            Arm();

        // With 15 steps left the scale is 15/15, with one left 1/15, and at 0 the object goes.
        // Coming after Arm, shrinking wins when both fall into one step.
        var left = StepsIn(settings.ScatterCleanupDelay) - steps;
        if (left <= 0)
            Object.Destroy();
        else if (left <= Shrinking)
            ShrinkTo(left / (float)Shrinking);
    }

    protected override void OnCreated()
    {
        settings = World.Settings<RoadThingSettings>().Crate;
        var force = settings.ScatterImpulse * settings.ExplosionScaleAt(Speed.ToKmh(blow.Velocity.Planar().Length()));
        effects = PropEffects.Of(World);
        // The stride is chosen anew after each throw. With 58 boards in the air, a crate of ten
        // pieces throws numbers 0, 1, 5 and 9.
        for (var i = 0; i < pieces.Count; i += effects.FlyingBoards < ManyBoards ? 1 : ShareOfMany)
        {
            Scatter(pieces[i], force);
            effects.FlyingBoards++;
        }
    }

    /// <summary>
    /// Scatter adds one entry per call, so this matches what OnCreated counted.
    /// </summary>
    protected override void OnDestroyed() => effects.FlyingBoards -= boards.Count;

    private static int StepsIn(float seconds) => (int)MathF.Round(seconds / Clock.FixedDelta);

    private void Scatter(ModelNode piece, float force)
    {
        // Stays inactive until its layer, collider and body are set up.
        var board = piece.Instantiate(Transform, active: false);
        board.Layer = Layers.Loose;
        // So it fades where it would hide the whirlix.
        board.Add<LodGroup>().SetLevels(new LodLevel(0, board.Require<MeshRenderer>()));
        var shape = board.Add(new BoxCollider
        {
            Center = piece.Mesh!.Bounds.Center,
            Size = piece.Mesh.Bounds.Size,
            Material = settings.PiecePhysicsMaterial,
            ExcludeLayers = ~TouchedLayers(),
            Enabled = StepsIn(ArmDelay) == 0,
        });
        var body = board.Add(new RigidBody
        {
            Mass = settings.PieceMass,
            LinearDamping = settings.PieceLinearDamping,
            AngularDamping = settings.PieceAngularDamping,
            MaxAngularVelocity = settings.PieceMaxAngularVelocity,
        });
        board.IsActiveSelf = true;
        boards.Add((body, shape));

        // In the crate's own space, from its middle to the piece; turned into world space below.
        var outwards = (piece.Position - new Vector3(0, Crate.Size / 2, 0)).NormalizedOrZero();
        var aside = (body.Position - blow.From).ProjectOnPlane(blow.Velocity).Planar().NormalizedOrZero();
        var way = Transform.TransformDirection(outwards) + (aside * Aside)
            + (random.NextDirection() * settings.ScatterDirectionRandomness) + new Vector3(0, settings.ExplosionUpwardBias, 0);
        // A variation of 0.2 gives 0.8 to 1.2 times the force. The direction is normalized, so its
        // parts steer the board without making it faster.
        var push = force * (1 + (settings.ExplosionSpeedVariation * ((2 * random.NextSingle()) - 1)));
        body.Velocity = (blow.Velocity * settings.InheritVelocityScale) + (way.NormalizedOrZero() * push);
        body.AngularVelocity = random.NextDirection() * float.DegreesToRadians(settings.ScatterTorque * random.NextSingle());
    }

    private int TouchedLayers()
    {
        var ground = LayerMask.Of(Layers.Environment, Layers.Ramp);
        var whirlix = settings.IgnoreWhirlixCollisionOnScatter ? 0 : LayerMask.Of(Layers.Default);
        return ground | whirlix | (settings.IgnoreSiblingCollisionOnScatter ? 0 : LayerMask.Of(Layers.Loose));
    }

    private void Arm()
    {
        foreach (var (_, shape) in boards)
            shape.Enabled = true;
    }

    private void ShrinkTo(float scale)
    {
        // Without a collider a moving body would fall through the ground, so it becomes kinematic
        // too.
        foreach (var (body, shape) in boards)
        {
            (shape.Enabled, body.IsKinematic) = (false, true);
            body.Transform.LocalScale = new Vector3(scale);
        }
    }
}
