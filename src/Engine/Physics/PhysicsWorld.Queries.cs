/*
 * Answers rays, sweeps and overlap tests against the colliders in the simulation. Each query asks
 * the candidates for proxies near its path or volume, drops the unwanted ones with IsWanted and
 * only then runs the exact test. Ground tiles bring their own tests, while other proxies are
 * treated as the library's shapes. Rays and sweeps gather results in a HitList over the caller's
 * buffer; overlaps have no distance and write theirs in the order found.
 */
using Engine.Physics.Simulation;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine.Physics;

// Queries fill the caller's buffer, nearest first where there is a distance, and return how many entries they wrote. When the
// buffer is too small, the farthest are left out. Only colliders that are switched on are found.
public sealed partial class PhysicsWorld
{
    /// <summary>The nearest hit.</summary>
    /// <param name="ignored">A body whose colliders the ray passes through, usually one's own.</param>
    public bool RayCast(
        Vector3 origin, Vector3 direction, float distance, out RayHit hit,
        int layers = LayerMask.All, bool triggers = false, RigidBody? ignored = null)
    {
        // Must be assigned before a span can refer to it, and stays like this on a miss. As a
        // buffer of one entry it keeps the nearest hit.
        hit = default;
        return RayCastAll(origin, direction, distance, new Span<RayHit>(ref hit), layers, triggers, ignored) > 0;
    }

    /// <summary>All hits, one a collider. Rays don't hit what they start in, nor meshes and ground from behind.</summary>
    public int RayCastAll(
        Vector3 origin, Vector3 direction, float distance, Span<RayHit> hits,
        int layers = LayerMask.All, bool triggers = false, RigidBody? ignored = null)
    {
        // Makes distances count in world units however long the given direction is: (0, -2, 0)
        // with a distance of 20 ends 20 below the origin, not 40.
        direction = direction.NormalizedOrZero();
        var found = new HitList<RayHit>(hits);
        foreach (var proxy in candidates.Between(origin, origin + (direction * distance)))
        {
            if (IsWanted(proxy.Collider, layers, triggers, ignored) && TryHit(proxy, origin, direction, distance, out var hit))
                found.Add(hit);
        }

        return found.Count;
    }

    /// <summary>
    /// What the switched-on colliders of a body would meet on a straight way. Triggers, and what the body touches already, are left out.
    /// </summary>
    public int Sweep(RigidBody body, Vector3 direction, float distance, Span<SweepHit> hits, int layers = LayerMask.All)
    {
        var way = direction.NormalizedOrZero() * distance;
        var found = new HitList<SweepHit>(hits);
        foreach (var own in body.Motion.Colliders)
        {
            // Only convex forms can be swept, so a collider without one adds nothing to the
            // result.
            if (own.Collider is not { IsPresent: true, IsTrigger: false } || own.Form?.Convex is not { } shape)
                continue;

            foreach (var proxy in candidates.OnTheWay(shape, way))
            {
                // Passing the body as the ignored one keeps its colliders from meeting each other.
                if (!IsWanted(proxy.Collider, layers, triggers: false, body)
                    || !Sweeping.TryMeet(shape, proxy, way, out var normal, out var part))
                {
                    continue;
                }

                // The part is the share of the way covered at the touch: with a distance of 5 and
                // a part of 0.4 the body gets 2 far. The normal is worked out again for the shape
                // moved that far.
                normal = Sweeping.WithoutJoints(shape, proxy, way * part, normal);
                found.Add(new SweepHit { Collider = proxy.Collider, Normal = normal, Distance = distance * part });
            }
        }

        return found.Count;
    }

    /// <summary>
    /// Unlike rays, overlap tests find triggers unless told otherwise.
    /// </summary>
    public int OverlapBox(
        Vector3 center, Vector3 halfExtents, Quaternion rotation, Span<Collider> found, int layers = LayerMask.All, bool triggers = true) =>
        Overlap(SupportPrimitives.CreateBox(halfExtents), center, rotation, found, layers, triggers);

    public int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int layers = LayerMask.All, bool triggers = true) =>
        Overlap(SupportPrimitives.CreateSphere(radius), center, Quaternion.Identity, found, layers, triggers);

    /// <summary>
    /// The test for null matters: without it, a query that ignores nobody would drop every collider
    /// whose Body is null.
    /// </summary>
    private static bool IsWanted(Collider collider, int layers, bool triggers, RigidBody? ignored) =>
        collider.IsPresent && LayerMask.Contains(layers, collider.Object.Layer) && (triggers || !collider.IsTrigger)
        && (ignored is null || collider.Body != ignored);

    /// <summary>
    /// The direction must have length 1, or the value the library returns would not be a distance.
    /// </summary>
    private static bool TryHit(IColliderProxy proxy, Vector3 origin, Vector3 direction, float distance, out RayHit hit)
    {
        hit = default;
        Vector3 normal;
        float at;
        if (proxy is GroundTile tile)
        {
            if (!tile.RayCast(origin, direction, distance, out at, out normal))
                return false;
        }
        else
        {
            // The library's ray has no end, so hits beyond the distance are dropped here; one at
            // exactly the distance counts. A zero normal means that the ray began inside the
            // shape.
            if (!((RigidBodyShape)proxy).RayCast(origin, direction, out var found, out at) || at > distance || found == JVector.Zero)
                return false;

            normal = found;
        }

        hit = new RayHit { Collider = proxy.Collider, Position = origin + (direction * at), Normal = normal, Distance = at };
        return true;
    }

    private int Overlap<T>(in T shape, Vector3 center, Quaternion rotation, Span<Collider> found, int layers, bool triggers)
        where T : ISupportMappable
    {
        // The upright box around the turned shape only narrows the search. For a sphere of radius
        // 2 it also takes in the point (1.9, 1.9, 0), which is about 2.7 from the centre, so
        // Overlaps has to decide.
        ShapeHelper.CalculateBoundingBox(shape, rotation, center, out var box);
        var count = 0;
        foreach (var proxy in candidates.In(box.Min, box.Max))
        {
            // The cheap tests come first. A full or empty buffer ends the work for each further
            // proxy, and a collider with several proxies is entered once.
            if (count < found.Length && IsWanted(proxy.Collider, layers, triggers, ignored: null)
                && !found[..count].Contains(proxy.Collider) && Overlaps(shape, center, rotation, proxy))
            {
                found[count++] = proxy.Collider;
            }
        }

        return count;
    }

    private static bool Overlaps<T>(in T shape, Vector3 center, Quaternion rotation, IColliderProxy proxy) where T : ISupportMappable
    {
        if (proxy is GroundTile tile)
            return tile.Overlaps(shape, center, rotation);

        var other = (RigidBodyShape)proxy;
        // This is the solver's pose, counted from the centre of mass, not the smoothed one that
        // the transform shows between steps.
        ref var body = ref other.RigidBody.Data;
        return NarrowPhase.Overlap(shape, other, rotation, body.Orientation, center, body.Position);
    }
}
