using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix.Surface;
using QL.Haptic;
using QL.Sound;

namespace Kestrun.Whirlix;

/// <summary>What the whirlix is put together from, and what others ask of its parts.</summary>
public sealed partial class WhirlixController
{
    private WhirlixMotion motion = null!;
    private ColliderRig colliders = null!;
    private ColliderTilt colliderTilt = null!;
    private GroundContacts contacts = null!;
    private GroundProbe ground = null!;
    private GroundAdherence adherence = null!;
    private Downforce downforce = null!;
    private LandingSweep landingSweep = null!;
    private SurfaceTracker surface = null!;
    private TerrainPhysics terrain = null!;
    private WhirlixSteering steering = null!;
    private WhirlixHeading heading = null!;
    private SpeedShaping shaping = null!;
    private PlayerBoost boost = null!;
    private TipOver tip = null!;
    private ImpactJudge impacts = null!;
    private Disassembly disassembly = null!;
    private VisualRig visuals = null!;

    public event Action<WhirlixSurfaceType, WhirlixSurfaceSample>? SurfaceChanged;

    public event Action<WhirlixSurfaceSample>? SurfaceSampled;

    public event Action<WhirlixTerrainPhysicsDisplayData>? TerrainPhysicsChanged;

    public event Action? BoostActivated;

    /// <summary>Handed in before the whirlix wakes.</summary>
    [Inject]
    public WhirlixServices Services { get; set; } = new();

    /// <summary>The game's own, unless another was set before the whirlix wakes.</summary>
    public WhirlixHandlingSO Handling
    {
        get => field ??= World.Get<SettingsStore>().Get<WhirlixHandlingSO>();
        set;
    }

    public Vector3 Velocity => motion.Velocity;

    public float VerticalSpeed => motion.Velocity.Y;

    public bool IsOnGround => ground.IsHit || surface.IsGrounded;

    public bool IsAirborne => !IsOnGround;

    /// <summary>Whether the pin is down. <see cref="IsOnGround"/> also counts ground a little below it.</summary>
    public bool IsTouchingGround => contacts.IsTouching(motion.Step);

    public bool IsDisassembled => disassembly.IsBroken;

    public WhirlixSurfaceType CurrentSurfaceType => surface.Type;

    public WhirlixSurfaceSample CurrentSurfaceSample => surface.Sample;

    public float CurrentTerrainDynamicFriction => terrain.CurrentDynamicFriction;

    public float VisualSpinDegreesPerSecond => visuals.SpinRate;

    /// <summary>A boost is bought and this run has one left.</summary>
    public bool CanStartBoost => MayBoost && Services.Boosts?.GetBoost(evenIfLocked: false) is { IsValid: true };

    /// <summary>Of the running boost, 1 to 0.</summary>
    public float BoostRemainingFraction => boost.RemainingFraction;

    private bool MayBoost => Phase.IsMoving() && !IsDisassembled && !boost.IsActive && boost.Charges > 0;

    public float GetPlanarSpeedKmh() => motion.SpeedKmh;

    /// <summary>The highest speed of this run.</summary>
    public float TopSpeedKmh => motion.PeakSpeedKmh;

    /// <summary>Of length 1: where the whirlix moves or, nearly at rest, where it faces.</summary>
    public Vector3 GetTravelDirection() => heading.Travel;

    /// <summary>The direction at the end of the last step, before an impact could change it. False at rest.</summary>
    public bool TryGetStepEndTravelDirection(out Vector3 direction)
    {
        direction = motion.StepEndVelocity.Planar().NormalizedOrZero();
        return direction != Vector3.Zero;
    }

    public Transform GetMotionOffsetPivot() => visuals.MotionOffsetPivot;

    /// <summary>Winds the top up while the launcher is pulled.</summary>
    /// <param name="fraction">How far, 0 to 1.</param>
    /// <param name="degrees">The angle of a full pull.</param>
    public void SetLauncherWindUp(float fraction, float degrees) => visuals.WindUpDegrees = Numbers.Clamp01(fraction) * degrees;

    /// <param name="bypassAvailability">Developers may boost without having bought one.</param>
    public bool TryStartBoost(bool bypassAvailability = false)
    {
        if (!MayBoost || Services.Boosts?.GetBoost(bypassAvailability) is not { IsValid: true } settings)
            return false;

        boost.Start(settings with { AllowExceedMaxSpeedCap = Handling.PlayerBoostAllowExceedMaxSpeedCap });
        SoundService.Play(SoundPresetId.PowerUp);
        BoostActivated?.Invoke();
        return true;
    }

    /// <summary>Breaks the whirlix apart, which ends its run.</summary>
    /// <param name="direction">Where the pieces fly; zero for anywhere.</param>
    /// <param name="velocity">What they keep of the whirlix.</param>
    /// <param name="settings">Null for the force of an ordinary crash.</param>
    public void Disassemble(Vector3 direction, Vector3 velocity, WhirlixDisassemblyScatterSettings? settings = null)
    {
        var scatter = settings ?? Handling.DefaultScatterSettings;
        if (!disassembly.Break(direction, velocity, scatter))
            return;

        HapticService.PlayPreset(scatter.HapticPreset);
        if (scatter.PlaySound)
            SoundService.Play(scatter.SoundPreset);

        boost.End();
        motion.Body.IsKinematic = true;
        RefreshColliderStates();
        if (IsSpinning)
            StopIfNotWon();
        else if (!HasLaunched)
            SetPhase(WhirlixPhase.Stopped);
    }

    /// <summary>Call it after the model was dressed with other parts.</summary>
    public void RebuildColliderRig()
    {
        colliders.Collect(Transform, Handling.GameplayColliderContactOffset);
        colliderTilt.Capture(Transform.Find(ColliderRig.GameplayRoot));
        disassembly.MakePartsVisualOnly();
        visuals.Bind();
        RefreshColliderStates();
    }

    /// <summary>Keeps a newly fitted part out of the simulation until the whirlix breaks.</summary>
    public void MakePartVisualOnly(SceneObject part) => disassembly.MakePartVisualOnly(part);

    public void IgnoreCollisionsWith(IEnumerable<Collider> others, bool ignore) => colliders.IgnoreCollisionsWith(others, ignore);

    /// <summary>Call it after the whirlix was upgraded outside a run.</summary>
    public void RefreshTerrainPhysicsForLevels()
    {
        terrain.BlendTo(surface.Type, SpinnerLevel);
        TerrainPhysicsChanged?.Invoke(terrain.DisplayData);
    }

    protected override void OnCreated()
    {
        var physics = World.Get<PhysicsWorld>();
        motion = new WhirlixMotion(Object.Require<RigidBody>(), World.Clock, Handling);
        colliders = new ColliderRig(physics);
        colliderTilt = new ColliderTilt(motion, physics);
        contacts = new GroundContacts();
        ground = new GroundProbe(motion, physics);
        adherence = new GroundAdherence(motion, contacts);
        downforce = new Downforce(motion, contacts, adherence, physics);
        landingSweep = new LandingSweep(motion, contacts, downforce, physics);
        surface = new SurfaceTracker(motion);
        terrain = new TerrainPhysics(motion, downforce, Services, World);
        steering = new WhirlixSteering(motion, Services, World);
        heading = new WhirlixHeading(motion, ground, steering);
        shaping = new SpeedShaping(motion, ground, steering, physics);
        boost = new PlayerBoost(motion, ground, heading);
        tip = new TipOver(motion);
        impacts = new ImpactJudge(motion);
        disassembly = new Disassembly(motion, Transform, World.NewRandom());
        visuals = new VisualRig(Transform);
        surface.Changed += OnSurfaceChanged;
        surface.Sampled += sample => SurfaceSampled?.Invoke(sample);
        PrepareBody();
        RebuildColliderRig();
    }

    protected override void OnDestroyed() => disassembly.DestroyPieces();

    private void PrepareBody()
    {
        // Asleep, it would hear of no contacts in the middle of a run.
        motion.Body.CanSleep = false;
        motion.Body.IsContinuous = true;
        motion.Body.SolverIterations = Handling.SpinnerSolverVelocityIterations;
        motion.Body.MaxDepenetrationSpeed = Handling.SpinnerMaxDepenetrationVelocity;
        tip.Lock();
    }

    private void BeginMotion()
    {
        ResetMotion();
        steering.BeginRun();
        shaping.BeginRun(launchDirection, stats, SpinnerLevel);
    }

    private void ResetMotion()
    {
        isBraking = false;
        stopDetector.Reset();
        motion.Reset();
        contacts.Reset();
        ground.Reset();
        adherence.Reset();
        downforce.Reset();
        colliderTilt.Reset();
        landingSwap.Reset();
        heading.Reset();
        boost.BeginRun();
        tip.Lock();
    }

    private void RefreshColliderStates() => colliders.Use(
        disassembly.IsBroken ? ColliderSet.None
        : Phase is WhirlixPhase.Win or WhirlixPhase.Stopped || tip.IsSettling ? ColliderSet.Terminal
        : landingSwap.IsActive ? ColliderSet.Landing
        : ColliderSet.Gameplay);

    private void OnSurfaceChanged(WhirlixSurfaceType type, WhirlixSurfaceSample sample)
    {
        // Only a reset takes the surface away, and the next run must not begin with its friction.
        if (type == WhirlixSurfaceType.Unknown)
            terrain.SwitchTo(type, SpinnerLevel);
        else
            terrain.BlendTo(type, SpinnerLevel);

        TerrainPhysicsChanged?.Invoke(terrain.DisplayData);
        SurfaceChanged?.Invoke(type, sample);
    }
}
