namespace Engine.Physics;

/// <summary>
/// A shape that things touch. It belongs to the nearest <see cref="RigidBody"/> on its object or above and follows its
/// own transform there; without one it is part of the still world. Switching the component on and off costs nothing.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>Reports what enters and leaves instead of stopping it.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Null uses <see cref="PhysicsMaterial.Default"/>.</summary>
    public PhysicsMaterial? Material { get; set; }

    /// <summary>A mask of layers that this collider passes through, whatever the layer table says.</summary>
    public int ExcludeLayers { get; set; }

    /// <summary>From this distance on, in metres, ground counts as touched.</summary>
    public float ContactOffset { get; set; } = 0.03f;

    /// <summary>Lets <see cref="PhysicsWorld.ContactModifying"/> see and change the contacts of this collider.</summary>
    public bool HasModifiableContacts { get; set; }

    /// <summary>The body that carries the collider, or null.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>The box around the collider in the world, at its transform's pose.</summary>
    public abstract Bounds Bounds { get; }
}

/// <summary>A box in the space of its object.</summary>
public sealed class BoxCollider : Collider
{
    public Vector3 Center { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    public override Bounds Bounds => Bounds.FromCenter(Center, Size).Transform(Transform.LocalToWorld);
}

/// <summary>A ball in the space of its object; the largest scale of the three axes counts.</summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set; }

    public float Radius { get; set; } = 0.5f;

    public override Bounds Bounds
    {
        get
        {
            var scale = Transform.LossyScale;
            var radius = Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            return Bounds.FromCenter(Transform.TransformPoint(Center), new Vector3(2 * radius));
        }
    }
}

/// <summary>
/// The triangles of a mesh, which stop things on their outside only. On a moving body, or when
/// <see cref="IsConvex"/> is set, the hull around the mesh collides instead.
/// </summary>
public sealed class MeshCollider : Collider
{
    public CollisionMesh? Mesh { get; set; }

    public bool IsConvex { get; set; }

    public override Bounds Bounds =>
        Mesh is null ? Bounds.FromCenter(Transform.Position, Vector3.Zero) : Bounds.Of(Mesh.Vertices).Transform(Transform.LocalToWorld);
}

/// <summary>One tile of ground. It follows the position of its object, but neither rotation nor scale.</summary>
public sealed class HeightFieldCollider : Collider
{
    public HeightField? Field { get; set; }

    public override Bounds Bounds => throw new NotSupportedException("Height fields don't collide yet.");

    /// <summary>Height and slope of the ground at a place in the world. Works while the object is switched off, too.</summary>
    public bool TrySample(float x, float z, out float height, out Vector3 normal) =>
        throw new NotSupportedException("Height fields can't be sampled yet.");
}
