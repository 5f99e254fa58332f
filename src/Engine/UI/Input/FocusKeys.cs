using Engine.Input;

namespace Engine.UI;

/// <summary>
/// Lets keys and the buttons of a game controller do what pointers do. Tab, the arrows and the stick lead the <see cref="KeyFocus"/> from control
/// to control, Enter presses the one that has it, and some have a <see cref="Control.Key"/> of their own.
/// </summary>
/// <remarks>
/// Space is always the world's where that can be touched, and presses as Enter does elsewhere. Keys that are pressed together with Ctrl or Alt
/// are left to tools and to the system.
/// </remarks>
internal sealed class FocusKeys(PlayerInput input, KeyFocus focus, FocusTargets targets, KeyPresses presses, HastyTaps hastyTaps, Clock clock)
{
    /// <summary>In pixels a frame. Typing shakes the mouse beside the keyboard.</summary>
    private const float LongestTremble = 3;

    private readonly FocusSteps steps = new(input, clock);
    private bool usesKeys;

    private bool IsShortcut => input.IsHeld(Key.Control) || input.IsHeld(Key.Alt) || input.IsHeld(Key.Command);

    /// <summary>To be called once a frame.</summary>
    public void Run()
    {
        presses.EndReleased();
        if (focus.IsOff && (input.IsHeld(Key.Space) || input.IsHeld(Key.Enter)))
            hastyTaps.HearPlay();

        // Who plays with a controller finds the focus on what follows a run.
        usesKeys |= focus.IsOff && input.Device == InputDevice.Controller;
        var way = TakeStep();
        if (input.Pointer.IsPressed || input.Pointer.Delta.Length() > LongestTremble || input.Wheel != Vector2.Zero)
        {
            // The mouse may be steering. So keys go on counting as they do without a focus.
            usesKeys = false;
            focus.Settle(usesKeys);
        }

        if (input.TextReceiver is TextField field)
            FollowTyping(field, way);
        else if ((input.HasKeyPress || way != Vector2.Zero) && input.TextReceiver is null && !IsShortcut)
            TakeKeys(way);

        focus.Settle(usesKeys);
    }

    /// <summary>Where the world can be touched, a stick that is pulled towards the player is left to the game.</summary>
    private Vector2 TakeStep()
    {
        if (focus.IsOff)
        {
            steps.Rest();
            return Vector2.Zero;
        }

        var way = steps.Take();
        return way.Y < 0 && steps.IsByStick && !focus.IsWorldCovered ? Vector2.Zero : way;
    }

    private void TakeKeys(Vector2 way)
    {
        var hadFocus = focus.Current is not null;
        // Players who only know that Escape closes a popup have no use for a focus. Who plays with keys has.
        usesKeys |= focus.IsOff;
        if (!hadFocus && TryPressByOwnKey())
            return;

        usesKeys = true;
        focus.Settle(usesKeys);
        // The first key only shows where the focus is.
        var onlyShows = !hadFocus && focus.Current is { IsWholeScreen: false };
        if (onlyShows)
            focus.HasBeenSeen();

        if (!focus.IsOff && !onlyShows && (TryMove(way) || TryPress()))
            return;

        if (hadFocus && TryPressByOwnKey())
            return;

        if (input.IsPressed(Key.Escape) && !focus.IsWorldCovered)
            focus.Lead(null);
    }

    /// <summary>The field takes all keys but those that lead away from it. A controller writes nothing, so all of it leads away.</summary>
    private void FollowTyping(TextField field, Vector2 way)
    {
        if (input.IsPressed(Key.Escape))
        {
            field.EndTyping();
            TryPressByOwnKey();
        }
        else if (input.IsPressed(Key.Tab))
        {
            usesKeys = true;
            field.EndTyping();
            focus.StepOn(field, input.IsHeld(Key.Shift));
        }
        else if (input.Device == InputDevice.Controller && (way != Vector2.Zero || input.HasKeyPress))
        {
            usesKeys = true;
            field.EndTyping();
            focus.Lead(field);
            TryMove(way);
        }
        else if (usesKeys && focus.Current != field)
            focus.Lead(field);
    }

    private bool TryMove(Vector2 way)
    {
        if (input.IsPressed(Key.Tab))
            focus.StepOn(focus.Current, input.IsHeld(Key.Shift));
        else if (input.IsPressed(Key.I))
            focus.StepOnto();
        else if (way != Vector2.Zero)
            focus.Step(way);
        else
            return false;

        return true;
    }

    private bool TryPress()
    {
        var key = input.IsPressed(Key.Enter) ? Key.Enter : Key.Space;
        if (!input.IsPressed(key))
            return false;

        if (focus.Current is not { } pressed)
        {
            hastyTaps.HearNothing();
            return false;
        }

        if (key == Key.Space && (pressed.IsCostly || !focus.IsWorldCovered))
            return false;

        if (focus.IsScrolledAway)
            focus.ScrollBack();
        else if (focus.IsTooNewToPay)
            Refuse(pressed);
        else
            Press(key, pressed);

        return true;
    }

    private void Refuse(Control pressed)
    {
        hastyTaps.HearTooEarly();
        pressed.Refuse();
    }

    private void Press(Key key, Control pressed)
    {
        focus.Choose(pressed);
        // Players who keep tapping on no button in particular want to get on.
        if (pressed.IsWholeScreen || !hastyTaps.Contain(pressed.Object))
            presses.Begin(key, pressed);
        else if (pressed.IsCostly)
            pressed.Refuse();
    }

    private bool TryPressByOwnKey()
    {
        if (targets.Collect().Find(control => IsAskedFor(control.Key)) is not { } pressed)
            return false;

        presses.Begin(input.IsPressed(pressed.Key) ? pressed.Key : Key.Enter, pressed);
        return true;
    }

    /// <summary>In play Enter does what Space does.</summary>
    private bool IsAskedFor(Key own) => input.IsPressed(own) || (focus.IsOff && own == Key.Space && input.IsPressed(Key.Enter));
}
