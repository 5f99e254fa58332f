using Engine.Graphics;
using Engine.Input;

namespace Kestrun.Whirlix;

/// <summary>Reads the stick as the camera sees it, and turns the velocity towards it.</summary>
public sealed class WhirlixSteering(WhirlixMotion motion, WhirlixServices services, GameWorld world) : RunPart
{
    /// <summary>In physics steps. So long a stick still swings that was let go for the launch.</summary>
    private const int SwingSteps = 8;

    private readonly PlayerInput? player = world.Find<PlayerInput>();
    private readonly RenderScene scene = RenderScene.Of(world);
    private readonly SteerInputRamp ramp = new();
    private ISteeringStick? stick;
    private IWayBack? wayBack;
    private SteerInput? input;
    private long readStep = -1;
    private long firstStep;

    /// <summary>Until this step a push to the same side as <see cref="heldSide"/> is none.</summary>
    private long heldUntil;
    private float heldSide;

    /// <summary>What the player wants in this step; null when the stick is let go, or taken away.</summary>
    public SteerInput? Input
    {
        get
        {
            // The ramp advances with each reading, and several steps of a physics step ask.
            if (readStep != motion.Step)
                input = Read();

            readStep = motion.Step;
            return input;
        }
    }

    /// <summary>The stick on the screen or, while nobody pushes it, the keyboard or a game controller; whether or not it steers.</summary>
    public Vector2 Stick
    {
        get
        {
            var value = stick.Exists() ? stick.Value : Vector2.Zero;
            // Who merely holds the mouse still may steer with the keys.
            if ((value != Vector2.Zero && value.Length() >= motion.Handling.JoystickDeadzone) || player is null)
                return value;

            // Many hold the key for ahead all the time; it must not weaken those for the sides.
            var side = Held(Key.Right, Key.D) - Held(Key.Left, Key.A);
            var ahead = Held(Key.Up, Key.W);
            return side != 0 ? new Vector2(side, 0) : ahead != 0 ? new Vector2(0, ahead) : StickOf(player);
        }
    }

    /// <summary>The usual one, unless a developer tries another response of the stick.</summary>
    private WhirlixHandlingSO Handling => services.Movement?.Overrides.SteerAngleMidStickFraction is { } middle
        ? motion.Handling with { SteerAngleMidStickFraction = middle }
        : motion.Handling;

    /// <summary>What covers the course takes the stick away.</summary>
    private static bool IsSuspended => IdleScreenInputGate.IsSuspendedByPopup || DebugConsoleState.IsDebugConsoleOpen;

    /// <summary>Takes a stick for let go that is held to a side now, until it really is, or for so long.</summary>
    public void IgnoreHeld(float seconds) => (heldSide, heldUntil) = (Stick.X, motion.Step + (long)(seconds / Clock.FixedDelta));

    public void Apply(Vector3 travel, float delta)
    {
        if ((Input ?? Homeward()) is { } wanted)
            motion.Velocity = SteeringRules.Steer(motion.Velocity, travel, wanted, Curvature(), Handling, delta);
    }

    /// <summary>Finds the stick and the road of this run.</summary>
    public override void BeginRun(in RunStart run)
    {
        stick = world.FindFirst<ISteeringStick>(includeInactive: true);
        wayBack = world.FindFirst<IWayBack>();
        ramp.Reset();
        readStep = -1;
        heldUntil = 0;
        firstStep = motion.Step + SwingSteps;
    }

    /// <summary>Where somebody goes who doesn't steer; null for straight on.</summary>
    private SteerInput? Homeward()
    {
        if (motion.IsLed || wayBack is null)
            return null;

        var handling = motion.Handling;
        var stick = motion.IsThrown || IsHeld() ? handling.FlightBackStick : 0;
        if (handling.WayBackStick > stick)
        {
            var lost = Numbers.SmoothStep(handling.WayBackFromMeters, handling.WayBackFullMeters, wayBack.FromRoad(motion.Position));
            stick = MathF.Max(stick, handling.WayBackStick * lost);
        }

        var ahead = MathF.Max(handling.WayBackMinMeters, motion.PlanarVelocity.Length() * handling.WayBackSeconds);
        return stick > 0 ? new SteerInput(wayBack.ToRoad(motion.Position, ahead), stick) : null;
    }

    private SteerInput? Read()
    {
        var (forward, right) = ViewAxes();
        if (IsSuspended || motion.IsLed || IsHeld() || SteerInput.FromStick(Stick, motion.Handling.JoystickDeadzone, forward, right) is not { } read)
        {
            ramp.Reset();
            return null;
        }

        var settings = services.SteerInputRamp?.GetSteerInputRampSettings() ?? MovementAbSteerInputRampSettings.Disabled;
        return read with { Strength = ramp.Apply(read.Direction, read.Strength, Clock.FixedDelta, settings) };
    }

    private bool IsHeld()
    {
        if (motion.Step < heldUntil && Stick.X * heldSide <= 0)
            heldUntil = 0;

        return motion.Step < heldUntil;
    }

    private int Held(Key arrow, Key letter) => player!.IsHeld(arrow) || player.IsHeld(letter) ? 1 : 0;

    /// <summary>One that lies beside the mouse may be touched by anything.</summary>
    private Vector2 StickOf(PlayerInput player) =>
        player.Device == InputDevice.Controller && motion.Step >= firstStep ? player.Stick : Vector2.Zero;

    /// <summary>The camera's forward and right along the ground; those of the course when it looks straight down.</summary>
    private (Vector3 Forward, Vector3 Right) ViewAxes()
    {
        if (!motion.Handling.UseCameraRelativeJoystick || scene.MainCamera is not { } view)
            return (Vector3.UnitZ, Vector3.UnitX);

        var forward = view.Transform.Forward.Planar().NormalizedOrZero();
        var right = view.Transform.Right.Planar().NormalizedOrZero();
        return forward == Vector3.Zero || right == Vector3.Zero ? (Vector3.UnitZ, Vector3.UnitX) : (forward, right);
    }

    private float Curvature()
    {
        var handling = motion.Handling;
        return handling.BlendPathTurnCurvature(
            motion.SpeedKmh,
            services.Movement?.GetPathTurnCurvature(handling) ?? handling.PathTurnCurvature,
            services.Movement?.GetPathTurnCurvatureHighSpeed(handling) ?? handling.PathTurnCurvatureHighSpeed);
    }
}
