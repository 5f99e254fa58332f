/*
 * Builds a small physics world for a test and fills it with ground, meshes, boxes, crates and
 * tops. The constructor sets up the world, the physics module and a scene; the builders then
 * create an object through Object and add a collider or a body to it. Time moves only through
 * Step, or through World.Frame where a test wants frames of another length. Disposing the scene
 * disposes the world. Shapes makes collision meshes from points and triangle indices.
 */
using Engine.Physics;

namespace Engine.Tests.Physics;

/// <summary>A world with physics and the things that the tests put into it.</summary>
internal sealed class PhysicsScene : IDisposable
{
    private readonly Scene scene;

    public PhysicsScene()
    {
        Physics = World.AddModule(new PhysicsWorld(World));
        scene = World.Scenes.Create("Test");
        // Throws with the failure as inner exception, so a component that fails makes the test
        // fail and the cause stays readable.
        World.OnComponentFailed = (_, exception) => throw new InvalidOperationException("A component failed.", exception);
    }

    public GameWorld World { get; } = new();

    public PhysicsWorld Physics { get; }

    /// <summary>
    /// Friction depends on both surfaces of a contact, so the zero alone isn't enough: Minimum lets
    /// it win over the other side's value.
    /// </summary>
    public static PhysicsMaterial Frictionless { get; } =
        new() { DynamicFriction = 0, FrictionCombine = CombineMode.Minimum };

    public void Dispose() => World.Dispose();

    /// <summary>Runs physics steps, one a frame.</summary>
    public void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
            World.Frame(Clock.FixedDelta);
    }

    public SceneObject Object(string name, Vector3 position = default, SceneObject? parent = null)
    {
        var made = parent is null ? new SceneObject(name, scene) : new SceneObject(name, parent.Transform);
        // Local, so with a parent the position counts from the parent.
        made.Transform.LocalPosition = position;
        return made;
    }

    public BoxCollider Box(Vector3 position, Vector3 size, int layer = 0, string name = "box")
    {
        var holder = Object(name, position);
        holder.Layer = layer;
        return holder.Add(new BoxCollider { Size = size });
    }

    /// <summary>
    /// Samples lie one metre apart in rows along x, one more a side than there are cells. The
    /// height function gets world coordinates: with the defaults, sample 257 is column 0 of row 1
    /// and asks for (-128, -127). Tiles laid edge to edge with the same function therefore agree
    /// along their border.
    /// </summary>
    public HeightFieldCollider Ground(
        Func<float, float, float>? height = null, float x = -128, float z = -128, int size = 256, PhysicsMaterial? material = null)
    {
        var heights = new float[(size + 1) * (size + 1)];
        for (var i = 0; i < heights.Length; i++)
            heights[i] = height?.Invoke(x + (i % (size + 1)), z + (i / (size + 1))) ?? 0;

        return Object("ground", new Vector3(x, 0, z))
            .Add(new HeightFieldCollider { Field = new HeightField(heights, size + 1, new Vector2(size)), Material = material });
    }

    public MeshCollider Mesh(Vector3 position, CollisionMesh mesh, PhysicsMaterial? material = null) =>
        Object("mesh", position).Add(new MeshCollider { Mesh = mesh, Material = material });

    /// <summary>A spinning top as the game has it: it slides, stays upright and never sleeps.</summary>
    public RigidBody Top(Vector3 position, bool isBall = true, PhysicsMaterial? material = null)
    {
        var top = Object("top", position);
        var body = top.Add(new RigidBody
        {
            Mass = 5, FrozenAxes = BodyAxes.RotationX | BodyAxes.RotationZ, IsContinuous = true, CanSleep = false, AngularDamping = 0,
        });
        // The two shapes reach down differently, 0.4 and 0.35, so whoever places a top on the
        // ground needs the foot that matches isBall.
        if (isBall)
            top.Add(new SphereCollider { Radius = BallFoot, Material = material });
        else
            top.Add(new MeshCollider { Mesh = Shapes.Top, Material = material });

        return body;
    }

    /// <summary>From the middle of the top down to the ground.</summary>
    public const float BallFoot = 0.4f;

    /// <summary>
    /// The same for the mesh top. MakeTop puts its lowest vertex at this depth, so both change
    /// together.
    /// </summary>
    public const float TipFoot = 0.35f;

    public RigidBody Crate(Vector3 position, float mass = 10)
    {
        var crate = Object("crate", position);
        var body = crate.Add(new RigidBody { Mass = mass });
        crate.Add(new BoxCollider());
        return body;
    }
}

internal static class Shapes
{
    /// <summary>A tip, a wide rim and a flat head.</summary>
    public static readonly CollisionMesh Top = MakeTop();

    /// <summary>A strip of road along z in pieces of one metre, its surface given by the height at each z.</summary>
    public static CollisionMesh Strip(float halfWidth, int length, Func<float, float> height, int across = 1)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (var z = 0; z <= length; z++)
        {
            // Spreads across + 1 points over the width: a half width of 8 with 4 pieces gives -8,
            // -4, 0, 4, 8. The division needs at least one piece.
            for (var x = 0; x <= across; x++)
                vertices.Add(new Vector3(halfWidth * ((2f * x / across) - 1), height(z), z));
        }

        for (var z = 0; z < length; z++)
        {
            for (var x = 0; x < across; x++)
            {
                // With one piece across, z 1 gives near 2 and far 4, and so the triangles 2, 5, 3
                // and 2, 4, 5. This winding makes them face up.
                var near = (z * (across + 1)) + x;
                var far = near + across + 1;
                indices.AddRange([near, far + 1, near + 1, near, far, far + 1]);
            }
        }

        return new CollisionMesh(vertices.ToArray(), indices.ToArray());
    }

    private static CollisionMesh MakeTop()
    {
        var vertices = new List<Vector3> { new(0, -PhysicsScene.TipFoot, 0) };
        for (var i = 0; i < 16; i++)
        {
            // Sixteen directions, 22.5 degrees apart, with three points each; together with the
            // tip that makes 49 vertices.
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 16);
            vertices.Add(new Vector3(0.08f * cosine, -0.33f, 0.08f * sine));
            vertices.Add(new Vector3(0.45f * cosine, 0.05f, 0.45f * sine));
            vertices.Add(new Vector3(0.2f * cosine, 0.3f, 0.2f * sine));
        }

        return new CollisionMesh(vertices.ToArray(), [0, 1, 2]);
    }
}
