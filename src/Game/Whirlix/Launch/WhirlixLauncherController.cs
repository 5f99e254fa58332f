using Engine.Content;
using Engine.Physics;
using Game.Economy;
using Kestrun.Whirlix.UpgradeableParts;

namespace Kestrun.Whirlix;

/// <summary>
/// Turns the player's one gesture into a run: pull back, aim, let go. Between runs it holds the whirlix on its sled, on
/// show or ready to be pulled.
/// </summary>
public sealed class WhirlixLauncherController : Component, IFrameUpdate, IPhysicsStep
{
    private LauncherHandlingSO handling = null!;
    private LauncherVisualHost shell = null!;
    private PullInput pull = null!;
    private SledMotion sled = null!;
    private MountMotion mount = null!;
    private FreePull free = null!;
    private WhirlixController? whirlix;
    private RigidBody body = null!;
    private float aimDegrees;
    private float aimSpeed;

    /// <summary>Handed in before the launcher wakes.</summary>
    [Inject]
    public ILaunchEnergy? Energy { get; set; }

    public WhirlixController? CurrentWhirlix => whirlix.OrNull();

    /// <summary>What the whirlix is pulled away from; cameras look at it too.</summary>
    public Transform PullAnchor => shell.PullAnchor ?? Transform;

    public bool IsPulling => pull.IsPulling;

    /// <summary>The player has let go, and the whirlix is on its way off the launcher.</summary>
    public bool IsThrowing { get; private set; }

    /// <summary>How far the launcher is pulled or, during a run, was pulled for it; 0 to 100.</summary>
    public float ChargePercent => pull.Gesture.Charge * 100;

    /// <summary>Takes a new whirlix, or none.</summary>
    public void AssignWhirlixBody(RigidBody? newBody)
    {
        whirlix = newBody?.Object.Require<WhirlixController>();
        if (whirlix is not null)
        {
            body = newBody!;
            TakeBack();
        }
    }

    /// <summary>Shows the whirlix for upgrades, before a run. A throw goes on.</summary>
    public void RequestUpgradePhase()
    {
        if (!IsThrowing)
            CurrentWhirlix?.EnterUpgrade();
    }

    /// <summary>Makes the whirlix ready to be pulled. A press that the player is holding goes on as a pull.</summary>
    public void RequestAttachedPhase() => CurrentWhirlix?.ReturnToAttached();

    /// <summary>The same for a press that began on something else, which has made way for it.</summary>
    public void TakeOverPress()
    {
        pull.TakeOverPress();
        RequestAttachedPhase();
    }

    /// <summary>Takes the whirlix back after a run, or out of one.</summary>
    public void ResetAfterRun()
    {
        if (CurrentWhirlix is null)
            return;

        CurrentWhirlix.ResetRun();
        TakeBack();
    }

    /// <summary>Lets prices in diamonds start again from 1, as they do after each run.</summary>
    public static void ResetUpgradeRoundCounters() => UpgradeCounters.ResetAll();

    /// <summary>
    /// Takes the whirlix back before its run has ended. A throw goes on, because its energy is paid; and what has ended is booked
    /// and has its result shown.
    /// </summary>
    public void GiveUpRun()
    {
        if (!IsThrowing && CurrentWhirlix is { Phase: WhirlixPhase.Attached or WhirlixPhase.Spinning })
            ResetAfterRun();
    }

    public void FrameUpdate()
    {
        if (shell.PullAnchor is null)
            return;

        var delta = World.Clock.Delta;
        if (IsThrowing)
        {
            shell.PullMechanism?.SetPull(Numbers.Lerp(sled.PreviousPull, sled.Pull, World.Clock.StepFraction));
        }
        else if (CurrentWhirlix is { HasLaunched: false } held)
        {
            var isLetGo = pull.Update(held.IsAttached && !IdleScreenInputGate.IsSuspendedByPopup && Energy?.IsEnergyScreenPending != true);
            sled.Follow(held.IsAttached ? handling.PullAt(pull.Gesture.Charge) : 0, delta);
            TurnAndSit(held.IsAttached, delta);
            Seat();
            if (isLetGo)
                LetGo();
        }
        else
        {
            sled.SwingOut(delta);
            shell.PullMechanism?.SetPull(sled.Pull);
        }
    }

    /// <summary>The throw goes by physics steps, so that the whirlix leaves the launcher without a jolt at every frame rate.</summary>
    public void PhysicsStep()
    {
        if (!IsThrowing || CurrentWhirlix is not { } thrown || shell.PullMechanism is not { } mechanism)
            return;

        IsThrowing = !sled.Throw(Clock.FixedDelta);
        TurnAndSit(isMounted: true, Clock.FixedDelta);
        // A hasty player still gets all of the aim, and the whirlix sits before it leaves.
        aimDegrees = Numbers.Lerp(aimDegrees, pull.Gesture.AimDegrees, sled.StepShare);
        mount.Hurry(sled.StepShare);
        mechanism.SetPull(sled.Pull);
        var (position, rotation) = SeatPose();
        if (IsThrowing)
        {
            body.MovePosition(position);
            body.MoveRotation(rotation);
        }
        else
        {
            Launch(thrown, mechanism.WhirlixRestPoint.Position, mechanism.WhirlixRestPoint.Rotation);
        }
    }

    protected override void OnCreated()
    {
        handling = World.Settings<LauncherHandlingSO>();
        shell = Object.Require<LauncherVisualHost>();
        pull = new PullInput(World, handling);
        sled = new SledMotion(handling);
        mount = new MountMotion(handling);
        free = new FreePull(handling);
    }

    protected override void OnDestroyed() => AssignWhirlixBody(null);

    private void TurnAndSit(bool isMounted, float delta)
    {
        mount.Update(isMounted, delta);
        aimDegrees = Smoothing.Damp(aimDegrees, pull.Gesture.AimDegrees, ref aimSpeed, handling.FollowSeconds, delta);
        free.Follow(pull.Gesture.SideMetres, delta);
    }

    private void Seat()
    {
        shell.PullMechanism?.SetPull(sled.Pull, handling.StaticOffset(sled.Pull));
        (body.Position, body.Rotation) = SeatPose();
        CurrentWhirlix!.SetLauncherWindUp(pull.Gesture.Charge, handling.LauncherWindUpTotalDegrees);
    }

    /// <summary>Turns the launcher to where it aims, and tells where the whirlix is then.</summary>
    private (Vector3 Position, Quaternion Rotation) SeatPose()
    {
        shell.ShellParent.LocalRotation = Rotations.AngleAxis(aimDegrees, Vector3.UnitY);
        var (position, rotation) = shell.PullMechanism?.WhirlixRestPoint is { } seat
            ? (seat.Position, seat.Rotation)
            : free.PoseAt(PullAnchor, sled.Pull);
        if (!handling.AlignCarYawToPullDirection)
            rotation = Transform.Rotation;

        return (position + (Vector3.UnitY * mount.Lift), rotation * Rotations.AngleAxis(mount.YawDegrees, Vector3.UnitY));
    }

    private void LetGo()
    {
        if (pull.IsTap)
        {
            pull.Cancel();
            Energy?.ShowEnergyScreenIfEmpty();
        }
        else if (Energy?.TryConsumeLaunch() == false)
        {
            pull.Cancel();
            Energy.ShowEnergyScreenIfEmpty();
            // Nothing here invites the player to pull any more.
            RequestUpgradePhase();
        }
        else if (shell.PullMechanism is null)
        {
            shell.ShellParent.LocalRotation = Rotations.AngleAxis(pull.Gesture.AimDegrees, Vector3.UnitY);
            Launch(CurrentWhirlix!, body.Position, free.WayOf(PullAnchor, pull.Gesture));
        }
        else
        {
            IsThrowing = true;
            sled.BeginThrow(pull.Gesture.Charge * CurrentWhirlix!.GetLaunchPowerBreakdown().LaunchSpeed, handling.PullAt(pull.Gesture.Charge));
        }
    }

    private void Launch(WhirlixController thrown, Vector3 from, Quaternion way)
    {
        var direction = Vector3.Transform(Vector3.UnitZ, way).Planar().NormalizedOrZero();
        var power = thrown.GetLaunchPowerBreakdown();
        body.IsKinematic = false;
        (body.Position, body.Rotation) = (from, handling.AlignCarYawToPullDirection ? way : Transform.Rotation);
        body.Velocity = body.AngularVelocity = Vector3.Zero;
        body.Accelerate(direction * (power.Applied(pull.Gesture.Charge) * LaunchPowerBreakdown.PushPerPower));
        LogPower(power);
        thrown.Launch(direction);
        GameEvents.WhirlixLaunched.Raise();
    }

    private void LogPower(in LaunchPowerBreakdown power) => GameLog.Info(string.Create(
        CultureInfo.InvariantCulture,
        $"[Whirlix] Launch power — Total: {power.Total:0.#} | Base: {power.Base:0.#} | Launcher: {power.Launcher:0.#} | "
        + $"Spinner: {power.Spinner:0.#} | Charge: {ChargePercent:0.#}% | Applied: {power.Applied(pull.Gesture.Charge):0.#}"));

    /// <summary>Holds the whirlix on the sled, whatever happened before.</summary>
    private void TakeBack()
    {
        IsThrowing = false;
        aimDegrees = aimSpeed = 0;
        pull.Cancel();
        sled.Reset();
        mount.Reset();
        free.Reset();
        body.IsKinematic = true;
        if (shell.PullAnchor is not null)
            Seat();
    }
}
