using JBody = Jitter2.Dynamics.RigidBody;
using MotionAxes = Jitter2.Dynamics.MotionAxes;
using MotionType = Jitter2.Dynamics.MotionType;

namespace Engine.Physics.Simulation;

/// <summary>
/// The simulated side of a <see cref="RigidBody"/>: hands its state to the solver before a step and takes the result
/// back after it, and decides which pose the transform shows.
/// </summary>
internal sealed class BodyMotion
{
    private readonly RigidBody owner;
    private readonly List<ColliderBinding> colliders = [];
    private Vector3 centerOfMass;
    private Pose previous;
    private Pose current;
    private Pose shown;
    private int shownVersion;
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
        Scale = Transform.LossyScale;
        current = previous = shown = new Pose(Transform.Position, Transform.Rotation);
        shownVersion = Transform.Version;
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
            return current;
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
    public Pose FromPivot(Pose pose) => pose with { Position = pose.Position - centerOfMass };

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

    public void JumpTo(Vector3 position) => Jump(current with { Position = position }, isMove: true, isTurn: false);

    public void JumpTo(Quaternion rotation) => Jump(current with { Rotation = rotation }, isMove: false, isTurn: true);

    /// <summary>Finds out whether somebody else moved the object since we last did.</summary>
    public void TakeTransform()
    {
        if (Transform.Version == shownVersion)
            return;

        shownVersion = Transform.Version;
        var (position, rotation) = (Transform.Position, Transform.Rotation);
        var (isMove, isTurn) = (position != shown.Position, rotation != shown.Rotation);
        shown = new Pose(position, rotation);
        if (isMove || isTurn)
            Take(new Pose(isMove ? position : current.Position, isTurn ? rotation : current.Rotation), isMove, isTurn);
    }

    /// <summary>Takes over how the colliders lie within the body.</summary>
    public void FollowColliders()
    {
        var haveMoved = false;

        // From the end, because a collider that has left the body takes itself out of the list.
        for (var i = colliders.Count - 1; i >= 0; i--)
            haveMoved |= colliders[i].FollowWithinCarrier();

        if (haveMoved)
            RefreshBoxes();
    }

    /// <summary>Shows the simulated pose, for code that runs within a physics step.</summary>
    public void ShowSimulated()
    {
        TakeTransform();
        if (shown != current)
            Show(current);
    }

    /// <summary>Shows a pose between the last two steps, for frames and cameras.</summary>
    public void ShowBetweenSteps(float fraction)
    {
        TakeTransform();
        var pose = Pose.Between(previous, current, fraction);
        if (shown != pose)
            Show(pose);
    }

    /// <summary>Everything that happens to the body before the solver sees it.</summary>
    public void Prepare(Vector3 gravity, float delta)
    {
        TakeTransform();
        previous = current;
        isSolved = IsAwake;
        if (!isSolved)
            return;

        isWoken = false;
        if (settingsChanged)
            UpdateSettings();

        if (massChanged)
            UpdateMass();

        FollowColliders();
        if (owner.TakeMoves(ref current))
            Place();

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
        current = new Pose((Vector3)data.Position - Vector3.Transform(centerOfMass, rotation), rotation);
    }

    private void Jump(Pose pose, bool isMove, bool isTurn)
    {
        Take(pose, isMove, isTurn);
        Show(new Pose(isMove ? pose.Position : shown.Position, isTurn ? pose.Rotation : shown.Rotation));
    }

    private void Take(Pose pose, bool isMove, bool isTurn)
    {
        current = pose;
        previous = new Pose(isMove ? pose.Position : previous.Position, isTurn ? pose.Rotation : previous.Rotation);
        Place();
    }

    private void Show(Pose pose)
    {
        Transform.SetPose(pose.Position, pose.Rotation);

        // Below a parent, what one reads is not to the last digit what one wrote.
        shown = Transform.Parent is null ? pose : new Pose(Transform.Position, Transform.Rotation);
        shownVersion = Transform.Version;
    }

    private void Place()
    {
        Handle.Data.Orientation = current.Rotation;
        if (!IsDynamic)
        {
            // Tells the simulation about both, and wakes what lies on the body.
            Handle.Position = current.Transform(centerOfMass);
            return;
        }

        // The same, but without taking every shape out of the tree and putting it back. Tops turn in every step.
        Handle.Data.Position = current.Transform(centerOfMass);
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
