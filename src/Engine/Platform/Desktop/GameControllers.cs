using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>Finds game controllers whenever one is plugged in. The one used last counts.</summary>
internal sealed unsafe class GameControllers(GameHost host) : IDisposable
{
    private readonly List<GameController> controllers = [];

    /// <summary>The one used last. Once it has gone, another one only takes its place when somebody uses that.</summary>
    private GameController? current;

    /// <summary>Whether the player looks at the game.</summary>
    private bool isHeeded = true;

    /// <summary>Whether any can be felt.</summary>
    public bool CanRumble => controllers.Exists(static controller => controller.CanRumble);

    public bool IsOpen { get; private set; }

    /// <summary>Also finds those that are there already. The system looks through its devices, so do it when nobody waits.</summary>
    public void Open()
    {
        IsOpen = true;
        // Or none would do anything where no window ever has the focus, as without a window manager.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            Log.Warning($"Game controllers can't be used: {SDL_GetError()}");
    }

    public void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                Add(e.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                Remove(e.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                if (Find(e.gbutton.which) is { } pressed)
                    Press(pressed, Keys.FromSystem(e.gbutton.Button), e.gbutton.down);

                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                if (Find(e.gaxis.which) is { } pushed)
                    HandleAxis(pushed, e.gaxis);

                break;
        }
    }

    /// <summary>Nothing may move in a game that nobody looks at, and what was held as the player turned away is cancelled.</summary>
    public void Heed(bool isLookedAt)
    {
        if (isHeeded == isLookedAt)
            return;

        isHeeded = isLookedAt;
        Begin();
    }

    /// <summary>Goes on until it is told otherwise.</summary>
    /// <param name="strength">0 to 1.</param>
    public void Rumble(float strength) => current?.Rumble(strength);

    public void Dispose()
    {
        controllers.ForEach(static controller => controller.Dispose());
        controllers.Clear();
        current = null;
        if (IsOpen)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

        IsOpen = false;
    }

    private GameController? Find(SDL_JoystickID id)
    {
        foreach (var controller in controllers)
        {
            if (controller.Id == id)
                return controller;
        }

        return null;
    }

    /// <summary>Unattended runs only know those that their input files plug in, or they would not repeat.</summary>
    private void Add(SDL_JoystickID id)
    {
        if ((host.Options.IsUnattended && !SDL_IsJoystickVirtual(id)) || GameController.TryOpen(id) is not { } controller)
            return;

        controllers.Add(controller);
        if (current is null)
            Use(controller);
    }

    private void Remove(SDL_JoystickID id)
    {
        if (Find(id) is not { } controller)
            return;

        controllers.Remove(controller);
        controller.Dispose();
        if (controller != current)
            return;

        current = null;
        Begin();
    }

    private void Use(GameController controller)
    {
        if (controller == current)
            return;

        current?.Rumble(0);
        current = controller;
        Begin();
    }

    private void Begin()
    {
        host.Input.Send(InputEvent.Controller(current?.Kind ?? ControllerKind.None));
        if (isHeeded && current is { } controller && controller.Stick != default)
            host.Input.Send(InputEvent.Stick(controller.Stick));
    }

    private void HandleAxis(GameController controller, in SDL_GamepadAxisEvent e)
    {
        if (e.Axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER)
        {
            if (controller.Pull(e.Axis, e.value, out var isDown))
                Press(controller, e.Axis == SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER ? Key.LeftTrigger : Key.RightTrigger, isDown);

            return;
        }

        var before = controller.Stick;
        controller.ReadSticks();
        if (!isHeeded || controller.Stick == before)
            return;

        // One that lies on its stick doesn't take over again and again.
        if (controller.Stick.Length() > PlayerInput.StickUse && before.Length() <= PlayerInput.StickUse)
            Use(controller);

        if (controller == current)
            host.Input.Send(InputEvent.Stick(controller.Stick));
    }

    private void Press(GameController controller, Key key, bool isDown)
    {
        if (!isHeeded || key == Key.None)
            return;

        if (isDown)
            Use(controller);

        if (controller == current)
            host.Input.Send(InputEvent.Key(key, isDown));
    }
}
