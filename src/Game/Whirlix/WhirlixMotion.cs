using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// The body as the steps of a run see it. Each step turns it on from where the one before left it, and the speed before
/// the simulation tells an impact what it cost.
/// </summary>
public sealed class WhirlixMotion(RigidBody body, Clock clock, WhirlixController whirlix) : RunPart
{
    private Quaternion? turned;

    public RigidBody Body => body;

    public WhirlixHandlingSO Handling => whirlix.Handling;

    /// <summary>Counts physics steps, to tell how long ago something was.</summary>
    public long Step => clock.StepCount;

    public Vector3 Position => body.Position;

    /// <summary>With what earlier steps of this physics step wrote.</summary>
    public Quaternion Rotation => turned ?? body.Rotation;

    public Vector3 Velocity
    {
        get => body.Velocity;
        set => body.Velocity = value;
    }

    /// <summary>Along the ground. Setting it keeps the vertical speed.</summary>
    public Vector3 PlanarVelocity
    {
        get => body.Velocity.Planar();
        set => body.Velocity = value with { Y = body.Velocity.Y };
    }

    public float SpeedKmh => Speed.ToKmh(PlanarVelocity.Length());

    /// <summary>The highest since the launch.</summary>
    public float PeakSpeedKmh { get; private set; }

    /// <summary>Before the last simulation: what the whirlix approached an obstacle with.</summary>
    public Vector3 StepEndVelocity { get; private set; }

    /// <summary>Something throws the whirlix up on purpose; whoever wants to hold it on the ground in this step must not.</summary>
    public bool IsThrown { get; set; }

    /// <summary>Something leads the whirlix its own way; in this step nobody steers.</summary>
    public bool IsLed { get; set; }

    public void BeginStep()
    {
        turned = null;
        IsThrown = IsLed = false;
        PeakSpeedKmh = MathF.Max(PeakSpeedKmh, SpeedKmh);
    }

    public void EndStep() => StepEndVelocity = Velocity;

    /// <summary>Turns the body with the next simulation. The solver must not spin it on, so its own turning ends.</summary>
    public void Turn(Quaternion rotation)
    {
        turned = rotation;
        body.MoveRotation(rotation);
        body.AngularVelocity = Vector3.Zero;
    }

    public void Halt()
    {
        body.Velocity = Vector3.Zero;
        body.AngularVelocity = Vector3.Zero;
    }

    public override void Reset()
    {
        // A broken whirlix was held.
        body.IsKinematic = false;
        Halt();
        turned = null;
        PeakSpeedKmh = 0;
        StepEndVelocity = Vector3.Zero;
    }
}
