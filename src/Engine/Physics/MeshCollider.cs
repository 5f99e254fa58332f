using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>
/// The triangles of a mesh, which stop things on their outside only. Moving bodies and triggers use the hull around the
/// mesh instead, and so does everything with <see cref="IsConvex"/>.
/// </summary>
public sealed class MeshCollider : Collider
{
    public CollisionMesh? Mesh
    {
        get;
        set
        {
            field = value;
            Rebuild();
        }
    }

    public bool IsConvex
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Rebuild();
        }
    }

    public override Bounds Bounds => Mesh is null
        ? Bounds.FromCenter(Transform.Position, Vector3.Zero)
        : Mesh.Bounds.Transform(Transform.LocalToWorld);

    internal override ColliderForm? CreateForm(Vector3 scale, bool isCarried)
    {
        if (Mesh is null)
            return null;

        return isCarried || IsConvex || IsTrigger
            ? new ConvexForm(this, Mesh.Hull(scale))
            : new MeshForm(this, Mesh.Scaled(scale));
    }
}
