using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>A convex shape that may turn and move within its body from step to step without losing its contacts.</summary>
internal sealed class PosedShape : RigidBodyShape, IColliderProxy
{
    private readonly RigidBodyShape inner;
    private readonly Vector3 offset;
    private JVector position;
    private JQuaternion rotation = JQuaternion.Identity;

    /// <param name="offset">From the collider's transform to the middle of the shape.</param>
    public PosedShape(Collider collider, RigidBodyShape inner, Vector3 offset)
    {
        Collider = collider;
        this.inner = inner;
        this.offset = offset;
        position = offset;
        UpdateWorldBoundingBox();
    }

    public Collider Collider { get; }

    public BodyMotion? Carrier => (BodyMotion?)RigidBody.Tag;

    /// <summary>In the world.</summary>
    public Vector3 Middle
    {
        get
        {
            GetCenter(out var center);
            ref var body = ref RigidBody.Data;
            return JVector.Transform(center, body.Orientation) + body.Position;
        }
    }

    /// <returns>Whether the pose differs from the one before. If so, <see cref="RefreshBox"/> must follow.</returns>
    public bool SetPose(Pose pose)
    {
        JVector newPosition = pose.Transform(offset);
        JQuaternion newRotation = pose.Rotation;
        if (newPosition == position && newRotation == rotation)
            return false;

        (position, rotation) = (newPosition, newRotation);
        return true;
    }

    /// <summary>To be called after the shape or its body has moved.</summary>
    public void RefreshBox()
    {
        UpdateWorldBoundingBox();
        var tree = RigidBody.World.DynamicTree;

        // The tree leaves some room around every shape. Putting it elsewhere in the tree takes longer than all the rest.
        if (!tree.Nodes[((IDynamicTreeProxy)this).NodePtr].ExpandedBox.Contains(WorldBoundingBox))
            tree.Update(this);
    }

    /// <summary>In the world.</summary>
    public Vector3 FarthestPoint(Vector3 direction, in RigidBodyData body)
    {
        SupportMap(JVector.ConjugatedTransform(direction, body.Orientation), out var point);
        return JVector.Transform(point, body.Orientation) + body.Position;
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        JVector.ConjugatedTransform(direction, rotation, out var local);
        inner.SupportMap(local, out result);
        JVector.Transform(result, rotation, out result);
        result += position;
    }

    public override void GetCenter(out JVector point)
    {
        inner.GetCenter(out point);
        JVector.Transform(point, rotation, out point);
        point += position;
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector origin, out JBoundingBox box) =>
        inner.CalculateBoundingBox(orientation * rotation, JVector.Transform(position, orientation) + origin, out box);

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var localOrigin = JVector.ConjugatedTransform(origin - position, rotation);
        var hit = inner.LocalRayCast(localOrigin, JVector.ConjugatedTransform(direction, rotation), out normal, out lambda);
        JVector.Transform(normal, rotation, out normal);
        return hit;
    }

    public override void CalculateMassInertia(out JSymmetricMatrix inertia, out JVector com, out float mass) =>
        new TransformedShape(inner, position, JMatrix.CreateFromQuaternion(rotation)).CalculateMassInertia(out inertia, out com, out mass);
}
