using Engine.Physics.Simulation;

namespace Engine.Physics;

/// <summary>Axes along or about which a body can't move.</summary>
[Flags]
public enum BodyAxes
{
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
}

/// <summary>
/// Moves its object by the laws of motion. Within a physics step, and in its contact calls, the transform holds the
/// simulated pose; outside it holds a pose between the last two steps, so that motion looks smooth at every frame rate.
/// </summary>
/// <remarks>
/// A step first adds accelerations and gravity to the velocity, then damps it, then moves. Writing the transform jumps there;
/// <see cref="MovePosition"/> and <see cref="MoveRotation"/> glide.
/// </remarks>
public sealed class RigidBody : Component
{
    private BodyMotion? motion;
    private Vector3 velocity;
    private Vector3 angularVelocity;
    private Vector3 acceleration;
    private Vector3 velocityChange;
    private Vector3 angularVelocityChange;
    private Vector3? positionMove;
    private Quaternion? rotationMove;

    /// <summary>The simulated position. Setting it jumps there at once and leaves the velocity alone.</summary>
    public Vector3 Position
    {
        get => motion?.Pose.Position ?? Transform.Position;
        set
        {
            positionMove = null;
            if (motion is null)
                Transform.Position = value;
            else
                motion.JumpTo(value, rotation: null);
        }
    }

    /// <summary>The simulated rotation. Setting it jumps there at once and leaves the velocity alone.</summary>
    public Quaternion Rotation
    {
        get => motion?.Pose.Rotation ?? Transform.Rotation;
        set
        {
            rotationMove = null;
            if (motion is null)
                Transform.Rotation = value;
            else
                motion.JumpTo(position: null, value);
        }
    }

    /// <summary>Metres per second.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            // Else the body would be lost, and with it whatever it touches.
            if (!float.IsFinite(value.LengthSquared()))
                throw new ArgumentOutOfRangeException(nameof(value), value, "A velocity must be finite.");

            velocity = value;
            WakeFor(value);
        }
    }

    /// <summary>Radians per second about the world's axes.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity;
        set
        {
            angularVelocity = value;
            WakeFor(value);
        }
    }

    /// <summary>Faster turns are cut to this, in radians per second.</summary>
    public float MaxAngularVelocity { get; set; } = 50;

    /// <summary>Kilograms.</summary>
    public float Mass
    {
        get;
        set
        {
            if (!(value > 0))
                throw new ArgumentOutOfRangeException(nameof(value), value, "A body needs a mass.");

            field = value;
            motion?.NoteMass();
        }
    } = 1;

    /// <summary>The part of the velocity lost per second.</summary>
    public float LinearDamping { get; set; }

    /// <summary>The part of the angular velocity lost per second.</summary>
    public float AngularDamping { get; set; } = 0.05f;

    public bool UsesGravity { get; set; } = true;

    /// <summary>
    /// Held by code: nothing pushes it and it keeps still until moved. Switching it on stops the body.
    /// </summary>
    public bool IsKinematic
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (value)
                Stop();

            motion?.NoteSettings();
        }
    }

    public BodyAxes FrozenAxes
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            motion?.NoteSettings();
        }
    }

    /// <summary>
    /// For the few bodies that are fast: stops them at thin walls, lets them meet obstacles at full speed and slide
    /// smoothly over the joints between meshes.
    /// </summary>
    public bool IsContinuous { get; set; }

    /// <summary>More iterations settle contacts more exactly. The solver takes the largest number that a body asks for.</summary>
    public int SolverIterations { get; set; } = 6;

    /// <summary>How fast overlaps push the body out, in metres per second.</summary>
    public float MaxDepenetrationSpeed { get; set; } = 10;

    /// <summary>A body that lies still stops costing time and gets no more contact calls until something wakes it.</summary>
    public bool CanSleep
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            motion?.NoteSettings();
        }
    } = true;

    public bool IsSleeping => motion is { IsAwake: false };

    /// <summary>Its counterpart in the simulation, made when it is first needed.</summary>
    internal BodyMotion Motion => motion ??= World.Get<PhysicsWorld>().AddBody(this);

    /// <summary>Adds up until the next step, whatever the mass; a velocity set in the meantime doesn't cancel it.</summary>
    public void Accelerate(Vector3 change)
    {
        acceleration += change;
        WakeFor(change);
    }

    /// <summary>Adds to the velocity in the next step, whatever the mass; a velocity set in the meantime doesn't cancel it.</summary>
    public void ChangeVelocity(Vector3 change)
    {
        velocityChange += change;
        WakeFor(change);
    }

    /// <summary>Like <see cref="ChangeVelocity"/>, in radians per second.</summary>
    public void ChangeAngularVelocity(Vector3 change)
    {
        angularVelocityChange += change;
        WakeFor(change);
    }

    /// <summary>Moves with the next step, smoothly for the eye, and leaves the velocity alone.</summary>
    public void MovePosition(Vector3 position)
    {
        positionMove = position;
        motion?.WakeUp();
    }

    /// <summary>Turns with the next step, smoothly for the eye, and leaves the velocity alone.</summary>
    public void MoveRotation(Quaternion rotation)
    {
        rotationMove = rotation;
        motion?.WakeUp();
    }

    /// <summary>Applies what has added up since the last step.</summary>
    internal (Vector3 Linear, Vector3 Angular) Integrate(Vector3 gravity, float delta)
    {
        var pull = acceleration + (UsesGravity ? gravity : Vector3.Zero);
        var linear = (velocity + velocityChange + (pull * delta)) * MathF.Max(0, 1 - (LinearDamping * delta));
        var angular = (angularVelocity + angularVelocityChange) * MathF.Max(0, 1 - (AngularDamping * delta));
        acceleration = velocityChange = angularVelocityChange = Vector3.Zero;
        return (linear * Free(BodyAxes.PositionX), angular.ClampLength(MaxAngularVelocity) * Free(BodyAxes.RotationX));
    }

    /// <returns>Where the body was told to move or turn since the last step, or null.</returns>
    internal Pose? TakeMoves(Pose pose)
    {
        if (positionMove is null && rotationMove is null)
            return null;

        pose = new Pose(positionMove ?? pose.Position, rotationMove ?? pose.Rotation);
        positionMove = null;
        rotationMove = null;
        return pose;
    }

    internal void TakeVelocities(Vector3 linear, Vector3 angular) => (velocity, angularVelocity) = (linear, angular);

    protected override void OnCreated() => Motion.AdoptColliders();

    protected override void OnEnabled() => Motion.NoteSettings();

    protected override void OnDisabled() => Motion.NoteSettings();

    protected override void OnDestroyed()
    {
        World.Get<PhysicsWorld>().RemoveBody(Motion);
        motion = null;
    }

    private void Stop()
    {
        velocity = angularVelocity = Vector3.Zero;
        acceleration = velocityChange = angularVelocityChange = Vector3.Zero;
    }

    /// <summary>1 for each axis that isn't frozen, beginning with the given one.</summary>
    private Vector3 Free(BodyAxes x)
    {
        var frozen = (int)FrozenAxes / (int)x;
        return new Vector3(1 - (frozen & 1), 1 - (frozen >> 1 & 1), 1 - (frozen >> 2 & 1));
    }

    private void WakeFor(Vector3 change)
    {
        if (change != Vector3.Zero)
            motion?.WakeUp();
    }
}
