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
    Position = PositionX | PositionY | PositionZ,
    Rotation = RotationX | RotationY | RotationZ,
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
    /// <summary>The simulated position. Setting it jumps there at once and leaves the velocity alone.</summary>
    public Vector3 Position { get; set; }

    /// <summary>The simulated rotation. Setting it jumps there at once and leaves the velocity alone.</summary>
    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    /// <summary>Metres per second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Radians per second about the world's axes.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>Faster turns are cut to this, in radians per second.</summary>
    public float MaxAngularVelocity { get; set; } = 50;

    /// <summary>Kilograms.</summary>
    public float Mass { get; set; } = 1;

    /// <summary>The part of the velocity lost per second.</summary>
    public float LinearDamping { get; set; }

    /// <summary>The part of the angular velocity lost per second.</summary>
    public float AngularDamping { get; set; } = 0.05f;

    public bool UsesGravity { get; set; } = true;

    /// <summary>
    /// Held by code: nothing pushes it and it keeps still until moved. Switching it on stops the body.
    /// </summary>
    public bool IsKinematic { get; set; }

    public BodyAxes FrozenAxes { get; set; }

    /// <summary>Stops fast bodies at thin walls. Costs a sweep a step, so it is meant for the few that are fast.</summary>
    public bool IsContinuous { get; set; }

    /// <summary>More iterations settle contacts more exactly. The solver takes the largest value of all bodies.</summary>
    public int SolverIterations { get; set; } = 6;

    /// <summary>How fast overlaps push the body out, in metres per second.</summary>
    public float MaxDepenetrationSpeed { get; set; } = 10;

    /// <summary>A body that lies still stops costing time and gets no more contact calls until something wakes it.</summary>
    public bool CanSleep { get; set; } = true;

    public bool IsSleeping => false;

    /// <summary>Adds up until the next step, whatever the mass; a velocity set in the meantime doesn't cancel it.</summary>
    public void Accelerate(Vector3 acceleration) => throw new NotSupportedException("Bodies don't move yet.");

    /// <summary>Adds to the velocity in the next step, whatever the mass; a velocity set in the meantime doesn't cancel it.</summary>
    public void ChangeVelocity(Vector3 change) => throw new NotSupportedException("Bodies don't move yet.");

    public void ChangeAngularVelocity(Vector3 change) => throw new NotSupportedException("Bodies don't move yet.");

    /// <summary>Moves with the next step, smoothly for the eye, and leaves the velocity alone.</summary>
    public void MovePosition(Vector3 position) => throw new NotSupportedException("Bodies don't move yet.");

    /// <summary>Turns with the next step, smoothly for the eye, and leaves the velocity alone.</summary>
    public void MoveRotation(Quaternion rotation) => throw new NotSupportedException("Bodies don't move yet.");

    public void WakeUp()
    {
    }
}
