using System.Runtime.InteropServices;
using Engine.Input;
using SDL;
using static SDL.SDL3;

namespace Engine.Platform.Desktop;

/// <summary>Hands what the system reports to the modules of the world.</summary>
internal sealed unsafe class WindowEvents(Window window, GameHost host, GameControllers controllers)
{
    private readonly List<SDL_FingerID> fingers = [];
    private bool isMouseDown;
    private bool takesText;

    /// <summary>Whether this window had the focus as the last key went down. Without a window manager none ever has it.</summary>
    private bool hadKeyFocus;

    public void Pump()
    {
        if (takesText != host.Input.TextReceiver is not null)
            window.TakeText(takesText = !takesText);

        SDL_Event systemEvent;
        while (SDL_PollEvent(&systemEvent))
            Handle(systemEvent);

        controllers.Heed(host.Application is { HasFocus: true, IsPaused: false });
    }

    /// <summary>Sleeps while the window is hidden, until it is shown or the program has to end.</summary>
    public void WaitUntilShown()
    {
        while (host.Application is { IsPaused: true, IsQuitting: false })
        {
            SDL_WaitEventTimeout(null, 100);
            Pump();
        }
    }

    private void Handle(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_TERMINATING:
                host.Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                window.ApplyTo(host.Screen);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                host.Application.Flush?.Invoke();
                // Unattended runs have no use for it, and whoever started one may work on.
                host.Application.HasFocus = host.Options.IsUnattended;
                CancelPointers();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                host.Application.HasFocus = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
            case SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                host.Application.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                host.Application.SetPaused(false);
                break;
            default:
                HandleInput(e);
                break;
        }
    }

    private void HandleInput(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                host.Input.Send(InputEvent.Move(FromPoints(e.motion.x, e.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when !host.Input.Pointer.IsHeld:
                // Or what it crossed last would stay lit.
                host.Input.Send(InputEvent.Move(-Vector2.One));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                HandleButton(e.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                host.Input.Send(InputEvent.Wheel(new Vector2(e.wheel.x, e.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                HandleKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                host.Input.Send(InputEvent.Text(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger((SDL_EventType)e.type, e.tfinger);
                break;
            default:
                controllers.Handle(e);
                break;
        }
    }

    /// <summary>As in most programs.</summary>
    private static bool AsksForFullScreen(in SDL_KeyboardEvent e) =>
        e.key == SDL_Keycode.SDLK_F11 || (e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    /// <summary>When another window takes the focus, the system reports all held keys as let go.</summary>
    private void HandleKey(in SDL_KeyboardEvent e)
    {
        if (e.down && AsksForFullScreen(e))
        {
            if (!e.repeat)
                window.ToggleFullScreen();

            return;
        }

        var hasFocus = SDL_GetKeyboardFocus() is not null;
        // The last repeats of a held key may come when the focus has already gone.
        if (e.down && !e.repeat)
            hadKeyFocus = hasFocus;

        if (Keys.FromSystem(e.key) is not Key.None and var key)
            host.Input.Send(hadKeyFocus && !hasFocus ? InputEvent.CancelKey(key) : InputEvent.Key(key, e.down));
    }

    private void HandleButton(in SDL_MouseButtonEvent e)
    {
        if (e.button == SDL_BUTTON_LEFT)
            host.Input.Send((isMouseDown = e.down) ? InputEvent.Press(FromPoints(e.x, e.y)) : InputEvent.Release());
        else if (e.button is (byte)SDL_BUTTON_RIGHT or (byte)SDL_BUTTON_MIDDLE)
            host.Input.Send(InputEvent.Button(e.button == SDL_BUTTON_RIGHT ? 1 : 2, e.down));
    }

    /// <summary>Where they are let go over another window, nobody tells. A replayed mouse is none of the system's.</summary>
    private void CancelPointers()
    {
        if (isMouseDown)
            host.Input.Send(InputEvent.Cancel());

        isMouseDown = false;
        for (var id = 0; id < fingers.Count; id++)
        {
            if (fingers[id] != default)
                host.Input.Send(InputEvent.Cancel(id));
        }

        fingers.Clear();
    }

    private void HandleFinger(SDL_EventType type, in SDL_TouchFingerEvent e)
    {
        // Those on a trackpad move the mouse, and some systems report them as well.
        if (SDL_GetTouchDeviceType(e.touchID) is SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE
            or SDL_TouchDeviceType.SDL_TOUCH_DEVICE_INDIRECT_RELATIVE)
            return;

        var position = new Vector2(e.x, 1 - e.y) * host.Screen.Size;
        if (type == SDL_EventType.SDL_EVENT_FINGER_DOWN)
            host.Input.Send(InputEvent.Press(position, TakeId(e.fingerID)));
        else if (fingers.IndexOf(e.fingerID) is >= 0 and var id)
        {
            host.Input.Send(type switch
            {
                SDL_EventType.SDL_EVENT_FINGER_MOTION => InputEvent.Move(position, id),
                SDL_EventType.SDL_EVENT_FINGER_UP => InputEvent.Release(id),
                _ => InputEvent.Cancel(id),
            });
            if (type != SDL_EventType.SDL_EVENT_FINGER_MOTION)
                fingers[id] = default;
        }
    }

    /// <summary>The system's ids are large and arbitrary; a finger gets the lowest number that is free.</summary>
    private int TakeId(SDL_FingerID finger)
    {
        var id = fingers.IndexOf(default);
        if (id < 0)
        {
            id = fingers.Count;
            fingers.Add(default);
        }

        fingers[id] = finger;
        return id;
    }

    private Vector2 FromPoints(float x, float y)
    {
        var density = host.Screen.Density;
        return new Vector2(x * density, host.Screen.Height - (y * density));
    }
}
