using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix;
using QL.Sound;

namespace Environment.Props;

/// <summary>
/// Stands until the whirlix or another cone runs into it; only then does it get a body. A cone that was knocked over is taken away when the
/// next run is prepared, and stays away on this level, unless it <see cref="Cone.StandsAgain"/>.
/// </summary>
/// <param name="hull">With which it rolls over the ground. Off while it stands.</param>
/// <param name="cone">As its level has it.</param>
public sealed class WhirlixTrafficCone(Collider hull, Cone cone) : Component, ITriggerListener
{
    /// <summary>Part of the speed of a whirlix that a cone takes along, so that the player sees it fly.</summary>
    private const float CarriedSpeed = 0.6f;

    private TumblingCone? tumbling;
    private ConeSettings settings = null!;
    private Vector3 restPosition;
    private Quaternion restRotation;

    [Inject]
    public RemovedTrafficConesPersistence? Removed { get; set; }

    public bool IsKnockedOver => tumbling is not null
        && (IsBeyond(cone.PositionThreshold ?? settings.PositionThreshold, Vector3.Distance(Transform.Position, restPosition))
            || IsBeyond(cone.RotationThresholdDeg ?? settings.RotationThresholdDeg, Rotations.Angle(Transform.Rotation, restRotation)));

    public void TriggerEntered(Collider own, Collider other)
    {
        if (other.IsTrigger || other.Body is not { } body)
            return;

        if (body.Object.Get<WhirlixController>() is { } whirlix && whirlix.Phase.IsMoving())
        {
            Kick(Loosen(), whirlix.Center, whirlix.Velocity);
            // Each cone of a row has a tone of its own.
            var pitch = 0.85f + (0.3f * Numbers.Repeat(restPosition.Z * 0.382f, 1));
            SoundService.Play(SoundPresetId.ConeKnock, Numbers.Clamp01(0.3f + (whirlix.GetPlanarSpeedKmh() / 80)), pitch);
        }
        else if (body.Object.Get<WhirlixTrafficCone>() is not null)
        {
            Loosen();
        }
    }

    protected override void OnCreated()
    {
        if (Removed?.IsRemoved(cone.Id) == true)
            Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        CurrentWhirlix.Instance.RunReset -= TakeAway;
        // A tile that was left behind goes with all that lies on it. But a level that goes as a whole is a won one, whose records are closed.
        var isLeftBehind = Transform.Parent is { Object.IsDestroyed: false } && CurrentWhirlix.Instance.Phase != WhirlixPhase.Win;
        if (isLeftBehind && !cone.StandsAgain && IsKnockedOver)
            Removed?.MarkRemoved(cone.Id);
    }

    private static bool IsBeyond(float threshold, float change) => threshold > 0 && change > threshold;

    private RigidBody Loosen()
    {
        if (tumbling is null)
        {
            settings = World.Settings<RoadThingSettings>().Cone;
            (restPosition, restRotation) = (Transform.Position, Transform.Rotation);
            tumbling = Object.Add(new TumblingCone());
            // Heard also while its tile sleeps.
            CurrentWhirlix.Instance.RunReset += TakeAway;
        }

        (hull.Enabled, tumbling.Enabled) = (true, true);
        return tumbling.Body;
    }

    /// <summary>Up and out of the way of a whirlix, whose middle is given.</summary>
    private static void Kick(RigidBody body, Vector3 from, Vector3 velocity)
    {
        var speed = velocity.Length();
        var aside = (body.Position - from).ProjectOnPlane(velocity).Planar();
        // One that was hit in the middle goes where the whirlix turns to.
        var way = (aside + (0.15f * Vector3.Cross(Vector3.UnitY, velocity.NormalizedOrZero()))).NormalizedOrZero();
        body.Velocity = (velocity * CarriedSpeed) + (way * (1.5f + (0.3f * speed))) + new Vector3(0, 1.5f + (0.13f * speed), 0);
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, body.Velocity.NormalizedOrZero()) * MathF.Min(3 + (0.5f * speed), 14);
    }

    private void TakeAway()
    {
        if (cone.StandsAgain)
        {
            (hull.Enabled, tumbling!.Enabled) = (false, false);
            Transform.SetPose(restPosition, restRotation);
        }
        else if (IsKnockedOver)
        {
            Object.Destroy();
        }
    }
}

/// <summary>The body of a cone that was hit. It is held as soon as the cone lies still, so that ground which falls asleep can't drop it.</summary>
internal sealed class TumblingCone : Component, IPhysicsStep
{
    public RigidBody Body { get; private set; } = null!;

    public void PhysicsStep()
    {
        if (Body.IsSleeping)
            Enabled = false;
    }

    protected override void OnCreated() =>
        Body = Object.Add(new RigidBody { LinearDamping = 0.4f, AngularDamping = 1.2f, MaxAngularVelocity = 16 });

    protected override void OnEnabled() => Body.IsKinematic = false;

    protected override void OnDisabled() => Body.IsKinematic = true;
}
