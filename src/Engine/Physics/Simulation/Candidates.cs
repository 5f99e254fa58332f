/*
 * Turns a box, a segment or the sweep of a shape into one box query on the collision tree, which
 * hands each hit back through the sink's Add into a single shared list.
 */
using Jitter2.Collision;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>What lies in a part of the world, as far as boxes tell. The result holds until the next question.</summary>
internal sealed class Candidates(DynamicTree tree) : ISink<IDynamicTreeProxy>
{
    private readonly List<IColliderProxy> found = [];

    public List<IColliderProxy> In(Vector3 min, Vector3 max)
    {
        found.Clear();
        var self = this;
        tree.Query(ref self, new JBoundingBox(min, max));
        return found;
    }

    public List<IColliderProxy> Between(Vector3 from, Vector3 to) => In(Vector3.Min(from, to), Vector3.Max(from, to));

    public List<IColliderProxy> OnTheWay(PosedShape shape, Vector3 way)
    {
        ref var body = ref shape.RigidBody.Data;
        shape.CalculateBoundingBox(body.Orientation, body.Position, out var box);
        // The box covers the start, the end and what lies between: from 0 to 1 along an axis, a
        // way of -3 gives -3 to 1.
        return In(Vector3.Min(box.Min, box.Min + way), Vector3.Max(box.Max, box.Max + way));
    }

    void ISink<IDynamicTreeProxy>.Add(in IDynamicTreeProxy proxy) => found.Add((IColliderProxy)proxy);
}
