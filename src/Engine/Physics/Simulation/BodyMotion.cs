using JBody = Jitter2.Dynamics.RigidBody;
using MotionAxes = Jitter2.Dynamics.MotionAxes;
using MotionType = Jitter2.Dynamics.MotionType;

namespace Engine.Physics.Simulation;

/// <summary>
/// The simulated side of a <see cref="RigidBody"/>: hands its state to the solver before a step and takes the result back after it.
/// </summary>
internal sealed class BodyMotion
{
    private readonly RigidBody owner;
    private readonly List<ColliderBinding> colliders = [];
    private readonly BodyPose pose;
    private Vector3 centerOfMass;
    private bool settingsChanged = true;
    private bool massChanged = true;
    private bool isWoken;
    private bool isSolved;

    public BodyMotion(RigidBody owner, PhysicsWorld physics)
    {
        this.owner = owner;
        Transform = owner.Transform;
        Handle = physics.Simulation.CreateRigidBody();
        Handle.Tag = this;
        Handle.AffectedByGravity = false;
        Handle.Damping = (0, 0);
        Handle.Friction = Handle.Restitution = 0;
        Scale = Transform.RoundedScale();
        pose = new BodyPose(Transform);
        Place();
    }

    public RigidBody Owner => owner;

    public JBody Handle { get; }

    public Transform Transform { get; }

    public List<ColliderBinding> Colliders => colliders;

    public Vector3 Scale { get; }

    public bool IsAwake => Handle.IsActive || isWoken;

    public bool IsDynamic => Handle.MotionType == MotionType.Dynamic;

    /// <summary>With what the body went into the solver.</summary>
    public Vector3 VelocityBefore { get; private set; }

    /// <summary>See <see cref="TouchAdvance"/>; 0 when nothing was in the way.</summary>
    public float PartOfStepUsed { get; set; }

    /// <summary>The speed towards ground that the step before the touch has already taken, for the bounce.</summary>
    public (float Speed, long Step) ClosingOnGround { get; set; }

    /// <summary>The simulated pose of the object, including what was written to its transform.</summary>
    public Pose Pose
    {
        get
        {
            TakeTransform();
            return pose.Simulated;
        }
    }

    /// <summary>Takes over the colliders that were there before the body.</summary>
    public void AdoptColliders()
    {
        foreach (var collider in owner.Object.GetAllInChildren<Collider>(includeInactive: true))
            collider.Binding?.FindCarrier();
    }

    /// <summary>Leaves the colliders to the next body above, or to the still world.</summary>
    public void ReleaseColliders()
    {
        for (var i = colliders.Count - 1; i >= 0; i--)
            colliders[i].FindCarrier();
    }

    public void Add(ColliderBinding collider)
    {
        colliders.Add(collider);
        massChanged = true;
    }

    public void Remove(ColliderBinding collider)
    {
        colliders.Remove(collider);
        massChanged = true;
    }

    /// <summary>From the pivot of the object, where transforms count from, to the centre of mass, where the solver does.</summary>
    public Pose FromPivot(Pose local) => local with { Position = local.Position - centerOfMass };

    public void NoteSettings()
    {
        settingsChanged = true;
        WakeUp();
    }

    public void NoteMass()
    {
        massChanged = true;
        WakeUp();
    }

    public void WakeUp()
    {
        // The library wakes it in the course of the next step, too late for what happens before.
        isWoken = true;
        Handle.SetActivationState(true);
    }

    public void JumpTo(Vector3? position, Quaternion? rotation)
    {
        pose.Jump(position, rotation);
        Place();
    }

    /// <summary>Takes over what was written to the transform.</summary>
    public void TakeTransform()
    {
        if (pose.TakeTransform())
            Place();
    }

    /// <summary>Takes over how the colliders lie within the body.</summary>
    public void FollowColliders()
    {
        var haveMoved = false;

        // From the end, because a collider that has left the body takes itself out of the list.
        for (var i = colliders.Count - 1; i >= 0; i--)
            haveMoved |= colliders[i].Collider.IsRunning && colliders[i].FollowWithinCarrier();

        if (haveMoved)
            RefreshBoxes();
    }

    public void ShowSimulated()
    {
        TakeTransform();
        pose.ShowSimulated();
    }

    public void ShowBetweenSteps(float fraction)
    {
        TakeTransform();
        pose.ShowBetweenSteps(fraction);
    }

    /// <summary>Everything that happens to the body before the solver sees it.</summary>
    public void Prepare(Vector3 gravity, float delta)
    {
        TakeTransform();
        pose.BeginStep();
        isSolved = IsAwake;
        if (!isSolved)
            return;

        isWoken = false;
        if (settingsChanged)
            UpdateSettings();

        if (massChanged)
            UpdateMass();

        FollowColliders();
        if (owner.TakeMoves(pose.Simulated) is { } moved)
        {
            pose.Glide(moved);
            Place();
        }

        // Written past the library's properties, which would never let the body fall asleep.
        var (linear, angular) = owner.Integrate(gravity, delta);
        if (!IsDynamic)
        {
            linear = angular = Vector3.Zero;
            owner.TakeVelocities(linear, angular);
        }

        Handle.Data.Velocity = VelocityBefore = linear;
        Handle.Data.AngularVelocity = angular;
    }

    /// <summary>Takes velocities and pose from the solver.</summary>
    public void TakeResult()
    {
        ref var data = ref Handle.Data;
        if (!IsDynamic || (!isSolved && !data.IsActive))
            return;

        if (data.IsActive)
            owner.TakeVelocities(data.Velocity, data.AngularVelocity);
        else
            owner.TakeVelocities(Vector3.Zero, Vector3.Zero);

        Quaternion rotation = data.Orientation;
        pose.Glide(new Pose((Vector3)data.Position - Vector3.Transform(centerOfMass, rotation), rotation));
    }

    private void Place()
    {
        Handle.Data.Orientation = pose.Simulated.Rotation;
        if (!IsDynamic)
        {
            // Tells the simulation about both, and wakes what lies on the body.
            Handle.Position = pose.Simulated.Transform(centerOfMass);
            return;
        }

        // The same, but without taking every shape out of the tree and putting it back. Some bodies turn in every step.
        Handle.Data.Position = pose.Simulated.Transform(centerOfMass);
        Handle.SetMassInertia(Handle.InverseInertia, 1 / Handle.Mass, setAsInverse: true);
        Handle.ClearContactCache();
        Handle.SetActivationState(true);
        RefreshBoxes();
    }

    private void RefreshBoxes()
    {
        foreach (var collider in colliders)
            collider.Form?.Convex?.RefreshBox();
    }

    private void UpdateSettings()
    {
        settingsChanged = false;
        Handle.MotionType = !owner.IsRunning ? MotionType.Static : owner.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        Handle.AllowedMotion = MotionAxes.All & ~Frozen(owner.FrozenAxes);
        Handle.DeactivationTime = owner.CanSleep ? TimeSpan.FromSeconds(1) : TimeSpan.MaxValue;
    }

    private static MotionAxes Frozen(BodyAxes axes)
    {
        // Both are bits in the order x, y, z, first positions, then rotations; ours begin with the second bit.
        return (MotionAxes)((int)axes >> 1);
    }

    private void UpdateMass()
    {
        massChanged = false;
        var distribution = MassDistribution.Of(colliders);
        centerOfMass += distribution.Center;
        Handle.SetMassInertia(distribution.UnitInertia * owner.Mass, owner.Mass);
        FollowColliders();
        Place();
    }
}
