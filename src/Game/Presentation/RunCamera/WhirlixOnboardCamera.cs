using Engine.Content;
using Engine.Graphics;
using Engine.Physics;

namespace Kestrun.Whirlix;

/// <summary>
/// The camera of a run, carried by its whirlix and off between runs. It takes the view over from the launcher's camera, flies
/// along behind the whirlix and comes to rest with it.
/// </summary>
[ExecutionOrder(LateOrder.CameraRig)]
public sealed class WhirlixOnboardCamera : Component, ILateUpdate
{
    private const float Room = 2;

    /// <summary>A run often ends at a tree. That belongs to the picture, unlike one that stands before the camera.</summary>
    private const float RoomAtEnd = 5;

    private const float Reach = 1.1f;
    private const float Radius = 1.7f;

    // Who breaks on a tree does so within its crown, which has to open.
    private const float ReachInCrash = -0.4f;
    private const float RadiusInCrash = 2.6f;

    /// <summary>Seen through a small gap in a rail, the whirlix would seem to ride on it. This one shows the ground, too.</summary>
    private const float RadiusBelow = 5;

    private WhirlixController whirlix = null!;
    private GroundClearance clearance = null!;
    private Skyline skyline = null!;
    private ChaseCamera chase = null!;
    private LaunchGlide launch = null!;
    private StopGlide stop = null!;
    private StraightGlide straightStop = null!;
    private ChasmView chasm = null!;
    private WinnerView winner = null!;
    private ViewWidening widening = null!;
    private Overhead overhead = null!;

    /// <summary>In the last picture. The whirlix carries the camera along, and may tip over, before the next.</summary>
    private (Vector3 Position, Quaternion Rotation) shown;

    /// <summary>Of the camera, between the last two pictures.</summary>
    private Vector3 velocity;

    /// <summary>The game's own, unless another was set before the camera wakes.</summary>
    public WhirlixOnboardCameraHandlingSO Handling
    {
        get => field ??= World.Settings<WhirlixOnboardCameraHandlingSO>();
        set;
    }

    public Camera Camera { get; private set; } = null!;

    public bool IsActive => Camera.Exists() && Camera.Enabled;

    /// <summary>Of the picture, on its way from the launcher's and widened by speed.</summary>
    private float FieldOfView => launch.FieldOfView(Handling.FieldOfView) + widening.Degrees;

    private bool HasEnded => !whirlix.IsCoasting && (whirlix.Phase is WhirlixPhase.Stopped or WhirlixPhase.Win || whirlix.IsDisassembled);

    /// <summary>Between the walls of a chasm there is no room for a camera, which stays above them.</summary>
    private bool HasFallen => whirlix.Phase == WhirlixPhase.Stopped && LastRunResult.Current.Fail is { IsIntoChasm: true };

    /// <summary>Takes the view over and goes on from the picture of another camera.</summary>
    public void Activate(Vector3 position, Quaternion rotation, float fromFieldOfView)
    {
        Camera.Enabled = true;
        stop.Reset();
        straightStop.Reset();
        chasm.Reset();
        winner.Reset();
        widening.Reset();
        overhead.Reset();
        chase.Begin(position);
        launch.Begin(position, rotation, fromFieldOfView);
        Show(position, rotation, fromFieldOfView);
        velocity = Vector3.Zero;
    }

    public void Deactivate()
    {
        if (IsActive)
            Camera.Enabled = false;
    }

    public void LateUpdate()
    {
        if (!Camera.Enabled)
            return;

        var delta = World.Clock.Delta;
        var last = shown.Position;
        overhead.Update(HasFallen, delta);
        if (HasFallen)
            LookIntoChasm(delta);
        else if (HasEnded && Handling.LockCameraOnStop)
            Rest(delta);
        else if (!HasEnded || whirlix.Phase == WhirlixPhase.Win)
            Follow(delta);
        else
            Stay();

        if (delta > 0)
            velocity = (shown.Position - last) / delta;
    }

    protected override void OnCreated()
    {
        whirlix = Object.RequireInParents<WhirlixController>();
        Camera = Object.Require<Camera>();
        var physics = World.Get<PhysicsWorld>();
        clearance = new GroundClearance(physics, whirlix, Handling);
        skyline = new Skyline(World);
        chase = new ChaseCamera(whirlix, Camera, clearance, new FlightLead(physics, whirlix), new HillView(whirlix, skyline, Handling), Handling);
        launch = new LaunchGlide(Handling);
        stop = new StopGlide(new RestingPlace(World, physics, clearance, skyline), clearance, Handling);
        straightStop = new StraightGlide(clearance, Handling);
        chasm = new ChasmView();
        winner = new WinnerView(Camera, clearance);
        widening = new ViewWidening(whirlix, Handling);
        overhead = new Overhead(whirlix, World);
    }

    private void Follow(float delta)
    {
        launch.Advance(delta);
        widening.Update(delta);
        chase.Update(delta, isSeen: !launch.IsRunning);
        Show(clearance.Raise(launch.Position(chase)), launch.Rotation(chase), FieldOfView);
    }

    private void Rest(float delta)
    {
        if (whirlix.Phase == WhirlixPhase.Win)
        {
            if (Handling.LooksAfterWinner)
                FollowWinner(delta);
            else
                Stay();

            return;
        }

        launch.Advance(delta);
        widening.Update(delta);
        if (Handling is { EnableStopCoast: true, WalksAroundAtRest: true })
            WalkAround(delta);
        else
            GlideStraight(delta);
    }

    private void LookIntoChasm(float delta)
    {
        if (Handling is { LockCameraOnStop: true, EnableStopCoast: true, WalksAroundAtRest: true })
            FollowFall(delta);
        else
            Stay();
    }

    private void FollowFall(float delta)
    {
        if (!chasm.IsActive)
            chasm.Begin(whirlix, shown.Position, shown.Rotation, velocity, Camera.FieldOfView);

        chasm.Advance(whirlix.Center, delta);
        Show(clearance.Raise(chasm.Position), chasm.Rotation, chasm.FieldOfView);
    }

    private void FollowWinner(float delta)
    {
        if (!winner.IsActive)
            winner.Begin(whirlix, shown.Position, shown.Rotation, skyline.SideOfRoad(whirlix.Center));

        winner.Advance(whirlix.Center, whirlix.Body.Velocity, delta, World.Clock.UnscaledDelta);
        Show(winner.Position, winner.Rotation, winner.Degrees);
    }

    private void WalkAround(float delta)
    {
        if (!stop.IsActive)
            stop.Begin(shown.Position, shown.Rotation, velocity, whirlix.Center, whirlix.IsDisassembled && LastRunResult.Current.Fail is null);

        stop.Advance(whirlix.Center, whirlix.SpreadMetres, delta);
        Show(stop.Position, stop.Rotation, FieldOfView);
    }

    private void GlideStraight(float delta)
    {
        if (!straightStop.IsActive)
            straightStop.Begin(shown.Position, shown.Rotation, whirlix.Center, whirlix.GetSupportNormal());

        straightStop.Advance(delta);
        Show(straightStop.Position, shown.Rotation, FieldOfView);
    }

    private void Stay() => Show(shown.Position, shown.Rotation, Camera.FieldOfView);

    private void Show(Vector3 position, Quaternion rotation, float degrees)
    {
        shown = (position, rotation);
        Transform.SetPose(position, rotation);
        Camera.FieldOfView = degrees;
        Camera.Subject = whirlix.Center;
        Camera.RoomBeforeSubject = HasEnded ? RoomAtEnd : Room;
        (Camera.SubjectReach, Camera.SubjectRadius) = whirlix.Crash is null
            ? (Reach, float.Lerp(Radius, RadiusBelow, overhead.Share))
            : (ReachInCrash, RadiusInCrash);
    }
}
