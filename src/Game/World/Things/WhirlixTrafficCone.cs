using Engine.Physics;
using Kestrun.Whirlix;
using QL.Sound;

namespace Environment.Props;

/// <summary>
/// Stands until the whirlix or another cone runs into it; only then does it get a body. A cone that was knocked over is taken away when the
/// next run is prepared, and stays away on this level.
/// </summary>
/// <param name="hull">With which it rolls over the ground. Off while it stands.</param>
/// <param name="id">Under which it is remembered.</param>
public sealed class WhirlixTrafficCone(Collider hull, string id) : Component, ITriggerListener
{
    private const float PositionThreshold = 0.25f;
    private const float RotationThresholdDeg = 12;

    private TumblingCone? tumbling;
    private Vector3 restPosition;
    private Quaternion restRotation;

    [Inject]
    public RemovedTrafficConesPersistence? Removed { get; set; }

    public bool IsKnockedOver => tumbling is not null
        && (Vector3.Distance(Transform.Position, restPosition) > PositionThreshold
            || Rotations.Angle(Transform.Rotation, restRotation) > RotationThresholdDeg);

    public void TriggerEntered(Collider own, Collider other)
    {
        if (other.IsTrigger || other.Body is not { } body)
            return;

        if (body.Object.Get<WhirlixController>() is { } whirlix && whirlix.Phase.IsMoving())
        {
            Loosen().PushBy(whirlix);
            SoundService.Play(SoundPresetId.ConeKnock, Numbers.Clamp01(0.3f + (whirlix.GetPlanarSpeedKmh() / 80)));
        }
        else if (body.Object.Get<WhirlixTrafficCone>() is not null)
        {
            Loosen();
        }
    }

    protected override void OnCreated()
    {
        if (Removed?.IsRemoved(id) == true)
            Object.Destroy();
    }

    protected override void OnDestroyed() => CurrentWhirlix.Instance.RunReset -= TakeAway;

    private TumblingCone Loosen()
    {
        if (tumbling is null)
        {
            (restPosition, restRotation) = (Transform.Position, Transform.Rotation);
            hull.Enabled = true;
            tumbling = Object.Add(new TumblingCone());
            // Heard also while its tile sleeps.
            CurrentWhirlix.Instance.RunReset += TakeAway;
        }

        tumbling.Enabled = true;
        return tumbling;
    }

    private void TakeAway()
    {
        if (!IsKnockedOver)
            return;

        Removed?.MarkRemoved(id);
        Object.Destroy();
    }
}

/// <summary>The body of a cone that was hit. It rests as soon as the cone lies still, so that ground which falls asleep can't drop it.</summary>
internal sealed class TumblingCone : Component, IPhysicsStep
{
    /// <summary>From the middle of the whirlix.</summary>
    private const float Reach = 1;

    private const float HighestSpeed = 28;

    private RigidBody body = null!;

    public void PhysicsStep()
    {
        if (CurrentWhirlix.Instance.Controller is { IsDisassembled: false } whirlix && whirlix.Phase.IsMoving()
            && Vector3.DistanceSquared(whirlix.Center, body.Position) < Reach * Reach)
        {
            PushBy(whirlix);
        }
        else if (body.IsSleeping)
        {
            Enabled = false;
        }
    }

    /// <summary>Out of the way of a spinning top, which also flings it aside.</summary>
    public void PushBy(WhirlixController whirlix)
    {
        var away = (body.Position - whirlix.Center).Planar().NormalizedOrZero();
        if (away == Vector3.Zero)
            away = whirlix.GetTravelDirection();

        var way = Vector3.Normalize(away + (0.45f * Vector3.Cross(Vector3.UnitY, away)));
        var approach = whirlix.Velocity - body.Velocity;
        // A whirlix that comes from above squeezes it out.
        var closing = MathF.Max(Vector3.Dot(approach, away), -0.4f * approach.Y);
        if (closing <= 0)
            return;

        var speed = MathF.Min(1 + (1.1f * closing), HighestSpeed);
        body.Velocity += (way * speed) + new Vector3(0, 1 + (0.2f * speed), 0);
        body.AngularVelocity = Vector3.Cross(Vector3.UnitY, way) * MathF.Min(1.5f * speed, 14);
    }

    protected override void OnCreated() =>
        body = Object.Add(new RigidBody { Mass = 1, LinearDamping = 0.5f, AngularDamping = 1.2f, MaxAngularVelocity = 16 });

    protected override void OnEnabled() => body.IsKinematic = false;

    protected override void OnDisabled() => body.IsKinematic = true;
}
