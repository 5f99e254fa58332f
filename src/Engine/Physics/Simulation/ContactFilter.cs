using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using MotionType = Jitter2.Dynamics.MotionType;

namespace Engine.Physics.Simulation;

/// <summary>Decides for everything that comes near each other whether and how it touches.</summary>
internal sealed class ContactFilter(GroundContacts ground, TriggerReports triggers) : IBroadPhaseFilter, INarrowPhaseFilter
{
    private readonly TriangleEdgeCollisionFilter edges = new();

    /// <summary>False keeps the library from looking for contacts itself.</summary>
    public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
    {
        var (a, b) = (((IColliderProxy)first).Collider, ((IColliderProxy)second).Collider);
        if (!Collider.MayTouch(a, b))
            return false;

        if (a.IsTrigger || b.IsTrigger)
        {
            triggers.Test(first, second);
            return false;
        }

        if ((first as GroundTile ?? second as GroundTile) is not { } tile)
            return true;

        if ((first as PosedShape ?? second as PosedShape) is { } shape)
            Collide(tile, shape);

        return false;
    }

    /// <summary>Corrects a contact that the library has found, or drops it.</summary>
    public bool Filter(
        RigidBodyShape first, RigidBodyShape second, ref JVector firstPoint, ref JVector secondPoint, ref JVector normal, ref float penetration)
    {
        if (!TryUseFace(first, second, ref firstPoint, ref secondPoint, ref normal, ref penetration)
            && !edges.Filter(first, second, ref firstPoint, ref secondPoint, ref normal, ref penetration))
        {
            return false;
        }

        var (a, b) = (((IColliderProxy)first).Collider, ((IColliderProxy)second).Collider);
        var deepest = MathF.Min(Depenetration.DeepestFor(a.Body), Depenetration.DeepestFor(b.Body));
        if (penetration <= deepest)
            return true;

        var middle = (firstPoint + secondPoint) * 0.5f;
        penetration = deepest;
        firstPoint = middle + (normal * (penetration / 2));
        secondPoint = middle - (normal * (penetration / 2));
        return true;
    }

    private void Collide(GroundTile tile, PosedShape shape)
    {
        if (shape.RigidBody.MotionType == MotionType.Dynamic && shape.RigidBody.IsActive)
            ground.Collide(tile, shape);
    }

    /// <summary>
    /// What stands on a triangle touches its face and not an edge. Without this, edges that lie flush in a surface throw fast
    /// bodies into the air.
    /// </summary>
    private static bool TryUseFace(
        RigidBodyShape first, RigidBodyShape second, ref JVector firstPoint, ref JVector secondPoint, ref JVector normal, ref float penetration)
    {
        var isSecond = second is MeshTriangle;
        if ((isSecond ? second : first) is not MeshTriangle triangle || (isSecond ? first : second) is not PosedShape shape
            || !triangle.IsUnder(shape, out var lowest, out var up, out var depth))
        {
            return false;
        }

        JVector onFace = lowest + (up * depth);
        firstPoint = isSecond ? lowest : onFace;
        secondPoint = isSecond ? onFace : lowest;
        normal = isSecond ? -up : up;
        penetration = depth;
        return true;
    }
}
