using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine.Physics.Simulation;

/// <summary>A convex shape that may turn and move within its body from step to step without losing its contacts.</summary>
internal sealed class PosedShape : RigidBodyShape, IColliderProxy
{
    private readonly RigidBodyShape inner;
    private readonly Vector3 offset;
    private readonly float reach;
    private JVector position;
    private JQuaternion rotation = JQuaternion.Identity;
    private bool turns;

    /// <param name="offset">From the collider's transform to the middle of the shape.</param>
    public PosedShape(Collider collider, RigidBodyShape inner, Vector3 offset)
    {
        Collider = collider;
        this.inner = inner;
        this.offset = offset;
        position = offset;
        inner.CalculateBoundingBox(JQuaternion.Identity, JVector.Zero, out var box);
        reach = JVector.Max(JVector.Abs(box.Min), JVector.Abs(box.Max)).Length();
        UpdateWorldBoundingBox();
    }

    public Collider Collider { get; }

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

    /// <param name="isTurning">The pose may change again and again, without a word to the simulation.</param>
    public void SetPose(Pose pose, bool isTurning)
    {
        JVector newPosition = pose.Transform(offset);
        JQuaternion newRotation = pose.Rotation;
        if (newPosition == position && newRotation == rotation)
            return;

        (position, rotation) = (newPosition, newRotation);
        if (turns || !isTurning)
            return;

        turns = true;
        RigidBody.World.DynamicTree.Update(this);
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

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector origin, out JBoundingBox box)
    {
        if (!turns)
        {
            inner.CalculateBoundingBox(orientation * rotation, JVector.Transform(position, orientation) + origin, out box);
            return;
        }

        // Right for every rotation, so a turn within the body needn't update the tree.
        var radius = new JVector(position.Length() + reach);
        box = new JBoundingBox(origin - radius, origin + radius);
    }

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
