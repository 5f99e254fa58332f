using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Kestrun.Whirlix;

namespace Environment.Props;

/// <summary>The boards of a broken crate. They fly apart, fall to the ground and are soon gone; nobody runs into them.</summary>
internal sealed class CrateBoards(WhirlixBreakableCrate crate, IReadOnlyList<ModelNode> pieces, Blow blow, Random random)
    : Component, IPhysicsStep
{
    private const float PieceMass = 0.3f;
    private const float ScatterImpulse = 8;
    private const float ScatterTorqueDegrees = 540;
    private const float ScatterDirectionRandomness = 0.45f;
    private const float ExplosionUpwardBias = 0.5f;
    private const float ExplosionSpeedVariation = 0.3f;
    private const float ExplosionScaleMinSpeedKmh = 5;
    private const float ExplosionScaleMaxSpeedKmh = 100;
    private const float ExplosionScaleAtMinSpeed = 0.25f;

    /// <summary>Enough for the eye to follow them before the camera has passed.</summary>
    private const float InheritVelocityScale = 0.75f;

    /// <summary>They leave a lane open, so that the player soon sees the whirlix again.</summary>
    private const float Aside = 1.1f;

    // In steps: physics must not depend on frames.
    private const int NextCrates = 2;
    private const int Shrink = 185;
    private const int Gone = 200;

    private readonly List<(RigidBody Body, Collider Shape)> boards = [];
    private int steps;

    public void PhysicsStep()
    {
        steps++;
        if (steps == NextCrates)
            crate.PassOn(blow);
        else if (steps == Gone)
            Object.Destroy();
        else if (steps >= Shrink)
            ShrinkTo(1 - ((steps - Shrink) / (float)(Gone - Shrink)));
    }

    protected override void OnCreated()
    {
        var force = ScatterImpulse * Numbers.Lerp(
            ExplosionScaleAtMinSpeed,
            1,
            Numbers.InverseLerp(ExplosionScaleMinSpeedKmh, ExplosionScaleMaxSpeedKmh, Speed.ToKmh(blow.Velocity.Planar().Length())));
        foreach (var piece in pieces)
            Scatter(piece, force);
    }

    private void Scatter(ModelNode piece, float force)
    {
        var board = piece.Instantiate(Transform, active: false);
        board.Layer = Layers.Loose;
        // So it dissolves where it would hide the whirlix.
        board.Add<LodGroup>().SetLevels(new LodLevel(0, board.Require<MeshRenderer>()));
        var shape = board.Add(new BoxCollider
        {
            Center = piece.Mesh!.Bounds.Center,
            Size = piece.Mesh.Bounds.Size,
            ExcludeLayers = ~LayerMask.Of(Layers.Environment, Layers.Ramp),
        });
        var body = board.Add(new RigidBody { Mass = PieceMass, LinearDamping = 0.35f, AngularDamping = 0.8f, MaxAngularVelocity = 12 });
        board.IsActiveSelf = true;
        boards.Add((body, shape));

        var outwards = (piece.Position - new Vector3(0, Crate.Size / 2, 0)).NormalizedOrZero();
        var aside = (body.Position - blow.From).ProjectOnPlane(blow.Velocity).Planar().NormalizedOrZero();
        var way = Transform.TransformDirection(outwards) + (aside * Aside)
            + (random.NextDirection() * ScatterDirectionRandomness) + new Vector3(0, ExplosionUpwardBias, 0);
        var push = force * (1 + (ExplosionSpeedVariation * ((2 * random.NextSingle()) - 1)));
        body.Velocity = (blow.Velocity * InheritVelocityScale) + (way.NormalizedOrZero() * push);
        body.AngularVelocity = random.NextDirection() * float.DegreesToRadians(ScatterTorqueDegrees * random.NextSingle());
    }

    private void ShrinkTo(float scale)
    {
        foreach (var (body, shape) in boards)
        {
            (shape.Enabled, body.IsKinematic) = (false, true);
            body.Transform.LocalScale = new Vector3(scale);
        }
    }
}
