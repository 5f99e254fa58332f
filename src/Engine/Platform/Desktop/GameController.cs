using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>One game controller that is there.</summary>
internal sealed unsafe class GameController : IDisposable
{
    /// <summary>Worn sticks never rest quite in the middle.</summary>
    private const float RestingReach = 0.25f;

    /// <summary>Nor does each reach its edge.</summary>
    private const float FullReach = 0.95f;

    private const float TriggerDown = 0.4f;
    private const float TriggerUp = 0.2f;

    private readonly SDL_Gamepad* handle;
    private readonly bool[] areTriggersDown = new bool[2];
    private float strength;

    private GameController(SDL_JoystickID id, SDL_Gamepad* handle)
    {
        this.handle = handle;
        Id = id;
        CanRumble = SDL_GetBooleanProperty(SDL_GetGamepadProperties(handle), SDL_PROP_GAMEPAD_CAP_RUMBLE_BOOLEAN, false);
        Kind = SDL_GetGamepadButtonLabel(handle, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH) switch
        {
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B => ControllerKind.SwappedLetters,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => ControllerKind.Shapes,
            _ => ControllerKind.Letters,
        };
    }

    public SDL_JoystickID Id { get; }

    public ControllerKind Kind { get; }

    public bool CanRumble { get; }

    /// <summary>Of its two sticks the one that is pushed further; to the right and ahead are positive.</summary>
    public Vector2 Stick { get; private set; }

    /// <summary>Null when the system doesn't let us.</summary>
    public static GameController? TryOpen(SDL_JoystickID id)
    {
        var handle = SDL_OpenGamepad(id);
        if (handle is not null)
            return new GameController(id, handle);

        Log.Warning($"The game controller '{SDL_GetGamepadNameForID(id)}' can't be used: {SDL_GetError()}");
        return null;
    }

    public void ReadSticks()
    {
        var left = ReadStick(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY);
        var right = ReadStick(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY);
        Stick = left.LengthSquared() >= right.LengthSquared() ? left : right;
    }

    /// <summary>Takes a trigger for a button that is down from some way on. True when that changes.</summary>
    public bool Pull(SDL_GamepadAxis trigger, short way, out bool isDown)
    {
        ref var wasDown = ref areTriggersDown[trigger - SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER];
        isDown = way > (wasDown ? TriggerUp : TriggerDown) * short.MaxValue;
        var hasChanged = isDown != wasDown;
        wasDown = isDown;
        return hasChanged;
    }

    /// <summary>Goes on until it is told otherwise.</summary>
    /// <param name="wanted">0 to 1.</param>
    public void Rumble(float wanted)
    {
        if (strength == wanted)
            return;

        strength = wanted;
        var speed = (ushort)(Math.Clamp(wanted, 0, 1) * ushort.MaxValue);
        SDL_RumbleGamepad(handle, speed, speed, uint.MaxValue);
    }

    public void Dispose()
    {
        Rumble(0);
        SDL_CloseGamepad(handle);
    }

    private Vector2 ReadStick(SDL_GamepadAxis right, SDL_GamepadAxis down)
    {
        var pushed = new Vector2(SDL_GetGamepadAxis(handle, right), -SDL_GetGamepadAxis(handle, down)) / short.MaxValue;
        var reach = pushed.Length();
        return reach <= RestingReach ? default : pushed / reach * Math.Min(1, (reach - RestingReach) / (FullReach - RestingReach));
    }
}
