namespace Engine.Physics;

// Queries fill the caller's buffer, nearest first where there is a distance, and return how many entries they wrote. When the
// buffer is too small, the farthest are left out. Only colliders that are switched on are found.
public sealed partial class PhysicsWorld
{
    /// <summary>The nearest hit.</summary>
    /// <param name="ignored">A body whose colliders the ray passes through, usually one's own.</param>
    public bool RayCast(
        Vector3 origin, Vector3 direction, float distance, out RayHit hit, int layers = Layers.All, bool triggers = false, RigidBody? ignored = null)
        => throw new NotSupportedException();

    /// <summary>All hits, one a collider. Rays that start inside a collider don't hit it.</summary>
    public int RayCastAll(
        Vector3 origin, Vector3 direction, float distance, Span<RayHit> hits, int layers = Layers.All, bool triggers = false, RigidBody? ignored = null)
        => throw new NotSupportedException();

    /// <summary>Where one given collider is hit, whatever lies in front of it.</summary>
    public bool RayCast(Collider collider, Vector3 origin, Vector3 direction, float distance, out RayHit hit)
        => throw new NotSupportedException();

    /// <summary>What the switched-on colliders of a body meet when it moves along a line, triggers left out.</summary>
    public int Sweep(RigidBody body, Vector3 direction, float distance, Span<SweepHit> hits, int layers = Layers.All)
        => throw new NotSupportedException();

    public int OverlapBox(
        Vector3 center, Vector3 halfExtents, Quaternion rotation, Span<Collider> found, int layers = Layers.All, bool triggers = true)
        => throw new NotSupportedException();

    public int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int layers = Layers.All, bool triggers = true)
        => throw new NotSupportedException();

    /// <summary>How deep two colliders overlap at the poses of their transforms, switched on or not.</summary>
    /// <param name="direction">Moving the first collider this way by <paramref name="depth"/> parts them.</param>
    public bool Penetration(Collider first, Collider second, out Vector3 direction, out float depth)
        => throw new NotSupportedException();
}
