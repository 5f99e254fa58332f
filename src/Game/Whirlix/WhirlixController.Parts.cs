using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix.Surface;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;

namespace Kestrun.Whirlix;

/// <summary>What the whirlix is put together from, and what others ask of its parts.</summary>
public sealed partial class WhirlixController
{
    /// <summary>In metres. Over dunes a fast whirlix makes many lower ones.</summary>
    private const float SmallestHop = 0.25f;

    private readonly List<RunPart> runParts = [];
    private WhirlixMotion motion = null!;
    private ColliderRig colliders = null!;
    private ColliderTilt colliderTilt = null!;
    private LandingColliderSwap landingSwap = null!;
    private GroundContacts contacts = null!;
    private GroundProbe ground = null!;
    private GroundAdherence adherence = null!;
    private Downforce downforce = null!;
    private LandingSweep landingSweep = null!;
    private WhirlixSteering steering = null!;
    private Slide slide = null!;
    private WhirlixHeading heading = null!;
    private SpeedShaping shaping = null!;
    private TipOver tip = null!;
    private StopDetector stopDetector = null!;
    private StopLog stopLog = null!;
    private Hillside hillside = null!;
    private SlopeRest slopeRest = null!;
    private FailCoast coast = null!;
    private ImpactJudge impacts = null!;
    private Disassembly disassembly = null!;
    private VisualRig visuals = null!;
    private RunReach reach = null!;

    /// <summary>Handed in before the whirlix wakes.</summary>
    [Inject]
    public WhirlixServices Services { get; set; } = new();

    /// <summary>The game's own, unless another is set.</summary>
    public WhirlixHandlingSO Handling
    {
        get => field ??= World.Settings<WhirlixHandlingSO>();
        set
        {
            field = value;
            if (IsRunning)
                TakeSettings();
        }
    }

    private GameSetttingsSO Settings => field ??= World.Settings<GameSetttingsSO>();

    public PlayerBoost Boost { get; private set; } = null!;

    public WhirlixRamps Ramps { get; private set; } = null!;

    public RampFlight Flight { get; private set; } = null!;

    public RampStunt Stunt { get; private set; } = null!;

    public LauncherSkip Skip { get; private set; } = null!;

    public RailRide Rail { get; private set; } = null!;

    public RailBumper Bumper { get; private set; } = null!;

    public SurfaceTracker Surface { get; private set; } = null!;

    public TerrainPhysics Terrain { get; private set; } = null!;

    public RigidBody Body => motion.Body;

    public Vector3 Velocity => motion.Velocity;

    public float VerticalSpeed => motion.Velocity.Y;

    public bool IsOnGround => Surface.IsOnGround;

    public bool IsOnRail => Rail.IsOn;

    public bool IsAirborne => !IsOnGround && !IsOnRail;

    /// <summary>Whether the pin is down. <see cref="IsOnGround"/> also counts ground a little below it.</summary>
    public bool IsTouchingGround => contacts.IsTouching;

    /// <summary>Whether the pin leaves a track. Hops that nobody sees don't cut it, and a ramp keeps none.</summary>
    public bool DrawsTrack => DrawsTrackWithin(SmallestHop);

    /// <summary>From shortly after take-off until it has settled on the ground.</summary>
    public bool IsLandingColliderActive => landingSwap.IsActive;

    public bool IsDisassembled => disassembly.IsBroken;

    /// <summary>The obstacle that ended the run; null without one.</summary>
    public CrashSite? Crash => impacts.Crash;

    /// <summary>The run has failed, but the whirlix still moves on by itself.</summary>
    public bool IsCoasting => coast.IsActive;

    /// <summary>The middle of the whirlix or, once it is broken, of its pieces. In water the place above it, where one sees it.</summary>
    public Vector3 Center
    {
        get
        {
            var middle = IsDisassembled ? disassembly.Room.Center : Transform.TransformPoint(new Vector3(0, 0.75f, 0));
            return coast.Fail?.SurfaceHeight is { } surface ? middle with { Y = MathF.Max(middle.Y, surface) } : middle;
        }
    }

    /// <summary>How far the pieces of a broken whirlix lie around <see cref="Center"/>; 0 for a whole one.</summary>
    public float SpreadMetres => IsDisassembled ? disassembly.Room.Extents.Planar().Largest() : 0;

    /// <summary>The confirmed surface. It stays while the whirlix is in the air.</summary>
    public WhirlixSurfaceType CurrentSurfaceType => Surface.CurrentSurfaceType;

    /// <summary>The last sample; empty in the air.</summary>
    public WhirlixSurfaceSample CurrentSurfaceSample => Surface.CurrentSurfaceSample;

    public float VisualSpinDegreesPerSecond => visuals.SpinRate;

    /// <summary>How far the player pushes the stick to a side, or its keys: -1 to 1.</summary>
    public float SteeringSide => steering.Stick.X;

    /// <summary>The highest speed of this run.</summary>
    public float TopSpeedKmh => motion.PeakSpeedKmh;

    public float GetPlanarSpeedKmh() => motion.SpeedKmh;

    /// <summary>Of length 1: where the whirlix moves or, nearly at rest, where it faces.</summary>
    public Vector3 GetTravelDirection() => heading.Travel;

    /// <summary>Like <see cref="DrawsTrack"/>, for those who decide themselves how high a hop may be.</summary>
    public bool DrawsTrackWithin(float hopMeters) => CurrentSurfaceSample.Collider.OrNull()?.Object.Layer != Layers.Ramp
        && (IsTouchingGround || Surface.Sampler?.IsGroundWithin(motion.Position, hopMeters) == true);

    /// <summary>What the whirlix stands upright on: the ground, and in the air the world.</summary>
    public Vector3 GetSupportNormal() => ground.SupportNormal;

    public Transform GetMotionOffsetPivot() => visuals.MotionOffsetPivot;

    /// <summary>Winds the whirlix up while the launcher is pulled.</summary>
    /// <param name="fraction">How far, 0 to 1.</param>
    /// <param name="degrees">The angle of a full pull.</param>
    public void SetLauncherWindUp(float fraction, float degrees) => visuals.WindUpDegrees = Numbers.Clamp01(fraction) * degrees;

    /// <summary>Breaks the whirlix apart, which ends its run.</summary>
    /// <param name="direction">Where the pieces fly; null or zero for anywhere.</param>
    /// <param name="velocity">What they keep of the whirlix. Null for the speed that it has, in that direction.</param>
    /// <param name="settings">Null for the force of an ordinary crash.</param>
    public void Disassemble(Vector3? direction = null, Vector3? velocity = null, WhirlixDisassemblyScatterSettings? settings = null)
    {
        var scatter = settings ?? Handling.DefaultScatterSettings;
        if (!disassembly.Break(direction, velocity, scatter))
            return;

        move = null;
        Boost.Reset();
        motion.Body.IsKinematic = true;
        RefreshColliderStates();
        Disassembled?.Invoke(scatter);
        if (IsSpinning)
            StopIfNotWon();
        else if (!HasLaunched)
            SetPhase(WhirlixPhase.Stopped);
    }

    /// <summary>For a model that was changed otherwise than by its <see cref="UpgradeableShellVisuals"/>.</summary>
    public void RebuildColliderRig()
    {
        colliders.Collect(Transform);
        PrepareBody();
        colliderTilt.Capture(Transform.Find(ColliderRig.GameplayRoot));
        disassembly.MakePartsVisualOnly();
        visuals.Bind();
        RefreshColliderStates();
    }

    protected override void OnCreated()
    {
        var physics = World.Get<PhysicsWorld>();
        upgrades = Add(new RunUpgrades(Services));
        motion = Add(new WhirlixMotion(Object.Require<RigidBody>(), World.Clock, this));
        colliders = new ColliderRig(Settings);
        colliderTilt = Add(new ColliderTilt(motion, physics));
        landingSwap = Add(new LandingColliderSwap());
        contacts = Add(new GroundContacts(motion));
        ground = Add(new GroundProbe(motion, physics));
        adherence = Add(new GroundAdherence(motion, contacts));
        downforce = Add(new Downforce(motion, contacts, adherence, physics));
        landingSweep = new LandingSweep(motion, contacts, downforce, physics);
        steering = Add(new WhirlixSteering(motion, Services, World));
        heading = Add(new WhirlixHeading(motion, ground, steering));
        shaping = Add(new SpeedShaping(motion, ground, steering, physics));
        Boost = Add(new PlayerBoost(motion, ground, heading, Services));
        Boost.BoostActivated += StandUp;
        tip = Add(new TipOver(motion));
        stopDetector = Add(new StopDetector());
        stopLog = Add(new StopLog(motion, stopDetector, tip, World.Settings<DiagnosticsSettings>()));
        hillside = Add(new Hillside(motion, ground));
        slopeRest = Add(new SlopeRest(motion, ground));
        coast = Add(new FailCoast(motion, physics));
        impacts = Add(new ImpactJudge(motion));
        disassembly = Add(new Disassembly(motion, Transform, World.NewRandom()));
        visuals = Add(new VisualRig(Transform));
        reach = Add(new RunReach(this));

        // After the others, because their reset is heard outside.
        Surface = Add(new SurfaceTracker(motion, ground));
        slide = Add(new Slide(motion, Surface, World));
        Terrain = Add(new TerrainPhysics(motion, downforce, Surface, upgrades, Services, World));
        Flight = Add(new RampFlight());
        Ramps = Add(new WhirlixRamps(motion, contacts, shaping, Flight));
        Rail = Add(new RailRide(motion, Surface, steering, Ramps, Flight, colliders, World));
        Bumper = Add(new RailBumper(motion, World));
        Skip = Add(new LauncherSkip(motion, contacts, Flight, upgrades));
        var forecast = new FlightForecast(motion, adherence, downforce, physics);
        Stunt = Add(new RampStunt(motion, Flight, forecast, heading, steering, World.Get<SettingsStore>(), World.NewRandom()));
        // Asleep, it would hear of no contacts in the middle of a run.
        motion.Body.CanSleep = false;
        tip.Reset();
        RebuildColliderRig();
        if (Object.GetInChildren<UpgradeableShellVisuals>(includeInactive: true) is { } shell)
            shell.Dressed += RebuildColliderRig;
    }

    protected override void OnEnabled() => World.Get<SettingsStore>().Changed += TakeSettings;

    protected override void OnDisabled() => World.Get<SettingsStore>().Changed -= TakeSettings;

    protected override void OnDestroyed() => disassembly.DestroyPieces();

    /// <summary>What was made of other numbers is made anew, also in the middle of a run.</summary>
    private void TakeSettings()
    {
        PrepareBody();
        ground.Reset();
        colliderTilt.ForgetGround();
        contacts.Reset();
        adherence.Reset();
        downforce.Reset();
        landingSwap.Reset();
        RefreshColliderStates();
        Terrain.RefreshTerrainPhysicsForLevels();
    }

    private void PrepareBody()
    {
        motion.Body.IsContinuous =
            !Handling.OverrideSpinnerCollisionDetection || Handling.SpinnerCollisionDetectionMode == CollisionDetectionMode.ContinuousDynamic;
        motion.Body.SolverIterations = Handling.SpinnerSolverVelocityIterations;
        motion.Body.MaxDepenetrationSpeed = Handling.SpinnerMaxDepenetrationVelocity;
        colliders.SetContactOffset(Handling.GameplayColliderContactOffset);
    }

    private T Add<T>(T part) where T : RunPart
    {
        runParts.Add(part);
        return part;
    }

    private void RefreshColliderStates() => colliders.Use(
        disassembly.IsBroken ? ColliderSet.None
        : (Phase is WhirlixPhase.Win or WhirlixPhase.Stopped && !IsCoasting) || tip.IsSettling ? ColliderSet.Terminal
        : landingSwap.IsActive ? ColliderSet.Landing
        : ColliderSet.Gameplay);
}
