/*
 * Puts a collider's geometry on a simulation body and takes it off again, in one of three ways: as
 * one convex shape, as one shape per mesh triangle, or as a ground tile that goes straight into
 * the collision tree. Each form enters its ids in the proxy table when added, so that the ids in a
 * contact lead back to colliders, and takes them out when removed. RemoveFrom must get the same
 * body and table as AddTo did.
 */
using Jitter2.Collision.Shapes;
using JBody = Jitter2.Dynamics.RigidBody;
using JWorld = Jitter2.World;
using MassInertiaUpdateMode = Jitter2.Dynamics.MassInertiaUpdateMode;

namespace Engine.Physics.Simulation;

/// <summary>How a collider of one kind stands in the simulation, on one body.</summary>
internal abstract class ColliderForm
{
    public abstract void AddTo(JBody body, ProxyTable proxies);

    public abstract void RemoveFrom(JBody body, ProxyTable proxies);

    /// <summary>Only convex shapes may move within their body, and only they move at all.</summary>
    public virtual PosedShape? Convex => null;
}

internal sealed class ConvexForm(Collider collider, RigidBodyShape shape, Vector3 offset = default) : ColliderForm
{
    public override PosedShape Convex { get; } = new(collider, shape, offset);

    public override void AddTo(JBody body, ProxyTable proxies)
    {
        proxies.Add(Convex.ShapeId, Convex);
        // Preserve leaves the mass and inertia of the body as they are, so colliders can come and
        // go without changing them.
        body.AddShape(Convex, MassInertiaUpdateMode.Preserve);
    }

    public override void RemoveFrom(JBody body, ProxyTable proxies)
    {
        proxies.Remove(Convex.ShapeId);
        body.RemoveShape(Convex, MassInertiaUpdateMode.Preserve);
    }
}

internal sealed class MeshForm : ColliderForm
{
    private readonly MeshTriangle[] triangles;

    public MeshForm(Collider collider, CollisionMesh mesh)
    {
        triangles = new MeshTriangle[mesh.Triangles.Indices.Length];
        for (var i = 0; i < triangles.Length; i++)
            triangles[i] = new MeshTriangle(collider, mesh.Triangles, i);
    }

    public override void AddTo(JBody body, ProxyTable proxies)
    {
        foreach (var triangle in triangles)
            proxies.Add(triangle.ShapeId, triangle);

        body.AddShapes(triangles, MassInertiaUpdateMode.Preserve);
    }

    public override void RemoveFrom(JBody body, ProxyTable proxies)
    {
        foreach (var triangle in triangles)
            proxies.Remove(triangle.ShapeId);

        body.RemoveShapes(triangles, MassInertiaUpdateMode.Preserve);
    }
}

internal sealed class GroundForm(Collider collider, HeightField field) : ColliderForm
{
    private GroundTile? tile;

    public override void AddTo(JBody body, ProxyTable proxies)
    {
        // Two ids in a row are taken for each tile. GroundContacts uses ContactId for ground at a
        // point and ContactId + 1 for a face ahead of it, so both must lead to this tile.
        tile = new GroundTile(collider, field, body, JWorld.RequestId(2).min);
        proxies.Add(tile.ContactId, tile);
        proxies.Add(tile.ContactId + 1, tile);
        // The tile is not added to the body as a shape, so the tree must be told of it here and
        // again in RemoveFrom.
        body.World.DynamicTree.AddProxy(tile, active: false);
    }

    public override void RemoveFrom(JBody body, ProxyTable proxies)
    {
        proxies.Remove(tile!.ContactId);
        proxies.Remove(tile.ContactId + 1);
        body.World.DynamicTree.RemoveProxy(tile);
    }
}
