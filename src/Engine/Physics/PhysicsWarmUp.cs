/*
 * Builds a small physics world, runs it for 25 frames and throws the results away; what counts is
 * that contacts, triggers, joints and queries have run once. Run sets still colliders and two
 * bodies around the origin through Place, and the queries follow each frame, so they meet the
 * state it left.
 */
namespace Engine.Physics;

/// <summary>A small throw-away world in which everything touches everything.</summary>
internal static class PhysicsWarmUp
{
    public static void Run()
    {
        using var world = new GameWorld();
        world.AddModule(new PhysicsWorld(world));
        var scene = world.Scenes.Create("Warm-up");
        var plate = new CollisionMesh([new(-4, 0, 0), new(4, 0, 0), new(4, 0, 8), new(-4, 0, 8)], [0, 2, 1, 0, 3, 2]);
        var wedge = new CollisionMesh([new(-0.3f, 0, 0), new(0.3f, 0, 0), new(0, 0.3f, 0), new(0, 0, 0.3f)], [0, 1, 2]);
        Place(scene, 0, new HeightFieldCollider { Field = new HeightField(new float[400], 20, new Vector2(19, 19), new Vector3(-9, 0, -9)) });
        Place(scene, 0.02f, new MeshCollider { Mesh = plate });
        Place(scene, 0.5f, new BoxCollider { Center = new Vector3(0, 0, 6), IsTrigger = true });
        Place(scene, 0.5f, new BoxCollider { Center = new Vector3(0, 0, 7) });
        Place(scene, 0.6f, new BoxCollider(), new RigidBody());
        // Only a continuous body goes through TouchAdvance and JointWelder. This one starts above
        // the box at the origin and flies along z towards the trigger centred at 6 and the solid
        // box at 7.
        var body = Place(scene, 1.7f, new MeshCollider { Mesh = wedge }, new RigidBody { IsContinuous = true, Velocity = new Vector3(0, -3, 15) });
        body.Add(new Listener());

        var physics = world.Get<PhysicsWorld>();
        for (var i = 0; i < 25; i++)
        {
            world.Frame(Clock.FixedDelta);
            physics.RayCast(new Vector3(0, 9, 3), -Vector3.UnitY, 20, out _);
            physics.Sweep(body.Require<RigidBody>(), new Vector3(0.1f, -1, 0), 5, new SweepHit[4]);
            physics.OverlapSphere(Vector3.Zero, 2, new Collider[4]);
        }
    }

    private static SceneObject Place(Scene scene, float height, params ReadOnlySpan<Component> components)
    {
        var made = new SceneObject("Warm-up", scene);
        // Comes before the components, because a body reads its starting pose from the transform
        // when its motion is made.
        made.Transform.Position = new Vector3(0, height, 0);
        foreach (var component in components)
            made.Add(component);

        return made;
    }

    /// <summary>
    /// The methods stay empty: the calls only need somewhere to arrive.
    /// </summary>
    private sealed class Listener : Component, IContactListener, ITriggerListener
    {
        public void ContactBegan(in Contact contact)
        {
        }

        public void TriggerEntered(Collider own, Collider other)
        {
        }
    }
}
