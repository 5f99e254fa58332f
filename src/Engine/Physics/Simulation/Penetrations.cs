/*
 * Goes through the proxies around a shape where it stands and keeps the deepest overlap with the
 * one collider asked for, which may have many triangles. Ground, and a triangle that the shape
 * stands on, are measured against their surface, the rest by the general overlap test. A depth of
 * zero or less counts as none.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;

namespace Engine.Physics.Simulation;

/// <summary>Measures how deep a convex shape lies in another collider.</summary>
internal static class Penetrations
{
    public static bool TryFind(PosedShape shape, Collider other, Candidates candidates, out Vector3 direction, out float depth)
    {
        (direction, depth) = (default, 0);
        foreach (var proxy in candidates.OnTheWay(shape, Vector3.Zero))
        {
            if (proxy.Collider == other && proxy != shape && TryMeasure(shape, proxy, out var way, out var found) && found > depth)
                (direction, depth) = (way, found);
        }

        return depth > 0;
    }

    private static bool TryMeasure(PosedShape shape, IColliderProxy other, out Vector3 direction, out float depth)
    {
        if (other is GroundTile tile)
        {
            var lowest = shape.FarthestPoint(-Vector3.UnitY, shape.RigidBody.Data);
            var isAbove = tile.TrySample(lowest, out var height, out direction);
            // The gap is vertical; times the normal's Y it becomes the distance to the sloped
            // surface: 0.5 at 0.8 gives 0.4.
            depth = (height - lowest.Y) * direction.Y;
            return isAbove;
        }

        if (other is MeshTriangle triangle && triangle.IsUnder(shape, out _, out direction, out depth))
            return true;

        var second = (RigidBodyShape)other;
        ref var a = ref shape.RigidBody.Data;
        ref var b = ref second.RigidBody.Data;

        // Without the last argument the depth would be off by up to 2 mm.
        var overlaps = NarrowPhase.MprEpa(
            shape, second, a.Orientation, b.Orientation, a.Position, b.Position, out _, out _, out var normal, out depth, 0f);
        // Turned round to point out of the other collider, as the surface normals above do.
        direction = -(Vector3)normal;
        return overlaps;
    }
}
