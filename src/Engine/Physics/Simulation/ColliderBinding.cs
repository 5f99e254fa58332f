using JBody = Jitter2.Dynamics.RigidBody;
using MotionType = Jitter2.Dynamics.MotionType;

namespace Engine.Physics.Simulation;

/// <summary>
/// Keeps a collider in the simulation: on the body that carries it, or on a still body of its own, at the pose of its transform.
/// </summary>
internal sealed class ColliderBinding
{
    private readonly Collider collider;
    private readonly PhysicsWorld physics;
    private readonly Action noteMove;
    private JBody? body;
    private Vector3 scale;
    private bool isNoted;

    public ColliderBinding(Collider collider, PhysicsWorld physics)
    {
        (this.collider, this.physics) = (collider, physics);
        noteMove = NoteMove;
        Bind();
    }

    /// <summary>The body that carries the collider; null in the still world.</summary>
    public BodyMotion? Carrier { get; private set; }

    /// <summary>Null for a mesh without triangles yet.</summary>
    public ColliderForm? Form { get; private set; }

    public Collider Collider => collider;

    public bool IsAwake => body is { IsActive: true };

    /// <summary>Builds the shape anew, because something it was made from has changed.</summary>
    public void Rebuild()
    {
        Unbind();
        Bind();
    }

    /// <summary>Moves to another carrier if there is a nearer one now, or none any more.</summary>
    public void FindCarrier()
    {
        if (collider.Object.GetInParents<RigidBody>()?.Motion != Carrier)
            Rebuild();
    }

    public void Unbind()
    {
        if (body is null)
            return;

        Form?.RemoveFrom(body, physics.Proxies);
        Form = null;
        if (Carrier is null)
        {
            collider.Transform.Moved -= noteMove;
            physics.Simulation.Remove(body);
        }
        else
        {
            Carrier.Remove(this);
            Carrier = null;
        }

        body = null;
    }

    /// <summary>Follows the transform in the still world, after it moved.</summary>
    public void FollowTransform()
    {
        isNoted = false;
        if (body is null || Carrier is not null)
            return;

        if (collider.Object.GetInParents<RigidBody>() is not null || collider.Transform.RoundedScale() != scale || Form is GroundForm)
            Rebuild();
        else
            Place(body);
    }

    /// <summary>Follows the transform within the carrier. Only what lies between the two counts, not where they are.</summary>
    /// <returns>Whether it has moved there.</returns>
    public bool FollowWithinCarrier()
    {
        if (TryReadPoseWithinCarrier(out var pose, out var newScale) && newScale == scale)
            return Form?.Convex?.SetPose(Carrier!.FromPivot(pose)) ?? false;

        Rebuild();
        return false;
    }

    /// <summary>Takes over what was written to transforms since the last step.</summary>
    public void Update()
    {
        if (Carrier is not null)
        {
            Carrier.TakeTransform();
            if (FollowWithinCarrier())
                Form!.Convex!.RefreshBox();
        }
        else if (isNoted)
        {
            FollowTransform();
        }
    }

    /// <summary>Sleeping things must notice that something beside or below them has come or gone.</summary>
    public void WakeNeighbours()
    {
        if (body is null)
            return;

        body.SetActivationState(true);
        foreach (var contact in body.Contacts)
            (contact.Body1 == body ? contact.Body2 : contact.Body1).SetActivationState(true);
    }

    private void Bind()
    {
        Carrier = collider.Object.GetInParents<RigidBody>()?.Motion;
        body = Carrier?.Handle ?? CreateStillBody();
        var pose = Pose.Identity;
        if (Carrier is null)
            scale = collider.Transform.RoundedScale();
        else
            TryReadPoseWithinCarrier(out pose, out scale);

        Form = collider.CreateForm(scale, isCarried: Carrier is not null);
        if (Carrier is not null)
            Form?.Convex?.SetPose(Carrier.FromPivot(pose));

        Form?.AddTo(body, physics.Proxies);
        Carrier?.Add(this);
    }

    private JBody CreateStillBody()
    {
        var still = physics.Simulation.CreateRigidBody();
        still.MotionType = MotionType.Static;
        still.Friction = still.Restitution = 0;
        Place(still);
        collider.Transform.Moved += noteMove;
        return still;
    }

    private void Place(JBody still)
    {
        // One call that tells the simulation is enough for both.
        still.Data.Orientation = collider.Transform.Rotation;
        still.Position = collider.Transform.Position;
    }

    private void NoteMove()
    {
        if (isNoted)
            return;

        isNoted = true;
        physics.NoteMove(this);
    }

    private bool TryReadPoseWithinCarrier(out Pose pose, out Vector3 newScale)
    {
        var root = Carrier!.Transform;
        pose = Pose.Identity;
        newScale = Vector3.One;
        for (var at = collider.Transform; at != root; at = at.Parent)
        {
            if (at is null)
                return false;

            pose = new Pose(
                at.LocalPosition + Vector3.Transform(pose.Position * at.LocalScale, at.LocalRotation), at.LocalRotation * pose.Rotation);
            newScale *= at.LocalScale;
        }

        pose = pose with { Position = pose.Position * Carrier.Scale };
        newScale = Scales.Round(newScale * Carrier.Scale);
        return true;
    }
}
