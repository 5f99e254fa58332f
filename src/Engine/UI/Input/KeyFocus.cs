using Engine.Input;

namespace Engine.UI;

/// <summary>
/// Lets keys do what pointers do. Tab and the arrows lead a focus from control to control, Enter and Space press the one that has it, and
/// some have a <see cref="Control.Key"/> of their own. There is a focus only while the player uses keys.
/// </summary>
/// <remarks>
/// Where the world can be touched, it is one more stop: Tab past the last control leads there, an arrow down from the lowest one, and Escape.
/// On a popup the focus comes by itself. Keys that are pressed together with Ctrl or Alt are left to tools and to the system.
/// </remarks>
public sealed class KeyFocus
{
    private static readonly (Key Key, Vector2 Way)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY),
    ];

    /// <summary>As the wheel counts them.</summary>
    private const float LinesAnArrow = 2;

    private readonly PlayerInput input;
    private readonly FocusTargets targets;
    private readonly KeyPresses presses;
    private readonly HastyTaps hastyTaps;
    private bool usesKeys;
    private int moves;

    /// <summary>
    /// The player's choice where the world can be touched. It gets the focus back after popups, and after a screen has made room for something.
    /// </summary>
    private Control? chosenBesideWorld;

    internal KeyFocus(PlayerInput input, FocusTargets targets, KeyPresses presses, Clock clock) =>
        (this.input, this.targets, this.presses, hastyTaps) = (input, targets, presses, new HastyTaps(clock));

    /// <summary>After <see cref="Current"/> has changed.</summary>
    public event Action? Changed;

    /// <summary>Has the focus, and can be seen unless <see cref="IsScrolledAway"/>.</summary>
    public Control? Current { get; private set; }

    /// <summary>The player reads on in a list. The next press only leads back.</summary>
    public bool IsScrolledAway => ListAround(Current) is { } list && !list.Rect.ContainsWorld(Current!.Rect.WorldCenter);

    /// <summary>No control has the focus, and nothing covers the world: Enter and Space are left to the game.</summary>
    public bool IsOnWorld => Current is null && !targets.IsWorldCovered;

    /// <summary>A popup or a full screen leaves nothing of the world to the player.</summary>
    public bool IsWorldCovered => targets.IsWorldCovered;

    /// <summary>Set while the game needs these keys itself. Then there is no focus, but controls keep keys of their own.</summary>
    public bool IsOff { get; set; }

    private bool IsShortcut => input.IsHeld(Key.Control) || input.IsHeld(Key.Alt) || input.IsHeld(Key.Command);

    internal void Run()
    {
        presses.EndReleased();
        if (input.Pointer.IsPressed || input.Pointer.Delta != Vector2.Zero || input.Wheel != Vector2.Zero)
            usesKeys = false;
        else if (input.TextReceiver is TextField field)
            FollowTyping(field);
        else if (input.HasKeyPress && input.TextReceiver is null && !IsShortcut)
            TakeKeys();

        Settle();
    }

    private static ScrollView? ListAround(Control? control) => control.OrNull()?.Object.GetInParents<ScrollView>();

    private void TakeKeys()
    {
        var hadFocus = Current is not null;
        // Players who only know that Escape closes a popup have no use for a focus.
        if (!hadFocus && TryPressByOwnKey())
            return;

        usesKeys = true;
        Settle();
        // On a popup the first key only shows where the focus is.
        var onlyShows = !hadFocus && Current is { IsWholeScreen: false };
        if (!IsOff && !onlyShows && (TryMove() || TryPress()))
            return;

        if (!TryPressByOwnKey() && input.IsPressed(Key.Escape) && !targets.IsWorldCovered)
            Lead(null);
    }

    /// <summary>The field takes all keys but those that lead away from it.</summary>
    private void FollowTyping(TextField field)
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
            TabFrom(field);
        }
        else if (usesKeys && Current != field)
            Lead(field);
    }

    /// <summary>Whoever comes to a text field this way wants to write.</summary>
    private void TabFrom(Control? control)
    {
        var isBackwards = input.IsHeld(Key.Shift);
        Lead(targets.FindNext(control, isBackwards) ?? (targets.IsWorldCovered ? targets.FindNext(null, isBackwards) : null));
        (Current as TextField)?.BeginTyping();
    }

    private bool TryMove()
    {
        if (input.IsPressed(Key.Tab))
        {
            TabFrom(Current);
            return true;
        }

        foreach (var (key, way) in Arrows)
        {
            if (!input.IsPressed(key))
                continue;

            if (Current is null)
                Lead(targets.FindMain());
            else
                Lead(targets.FindNearest(Current, way) ?? ReadOn(way));

            return true;
        }

        return false;
    }

    /// <summary>Players go through a list from top to bottom, also when a row has nothing more to press once it was used.</summary>
    private Control? FindHeir() => ListAround(Current) is { } list
        && targets.FindNearest(Current!, -Vector2.UnitY) is { } next
        && ListAround(next) == list
        ? next
        : null;

    /// <summary>Past the last control there may still be more to read in a list. Without one, an arrow down leads to the world.</summary>
    /// <returns>Who has the focus then.</returns>
    private Control? ReadOn(Vector2 way)
    {
        if (targets.FindList() is { } list)
            list.PointerWheel(way * LinesAnArrow);
        else if (way.Y < 0 && !targets.IsWorldCovered)
            return null;

        return Current;
    }

    private bool TryPress()
    {
        var key = input.IsPressed(Key.Enter) ? Key.Enter : Key.Space;
        if (!input.IsPressed(key) || Current is null)
            return false;

        if (IsScrolledAway)
        {
            ListAround(Current)!.Reveal(Current.FocusArea);
            return true;
        }

        // Players who keep tapping on no button in particular want to get on.
        if (Current.IsWholeScreen || !hastyTaps.Contain(Current.Object, Vector2.Zero))
            presses.Begin(key, Current);

        return true;
    }

    private bool TryPressByOwnKey()
    {
        if (targets.Collect().Find(control => input.IsPressed(control.Key)) is not { } pressed)
            return false;

        presses.Begin(pressed.Key, pressed);
        return true;
    }

    /// <summary>The player knows where the focus is now.</summary>
    private void Lead(Control? next)
    {
        hastyTaps.Forget();
        if (!targets.IsWorldCovered)
            chosenBesideWorld = next;

        Show(next);
    }

    /// <summary>Follows what has come, gone or been covered.</summary>
    private void Settle()
    {
        if (!usesKeys || IsOff)
            Show(chosenBesideWorld = null);
        else if (!targets.IsWorldCovered)
            Show(targets.IsInReach(chosenBesideWorld) ? chosenBesideWorld : null);
        else if (!targets.IsInReach(Current) || Current.IsWholeScreen || !FocusTargets.KeepsFocus(Current))
            Show(FindHeir() ?? targets.FindMain());
    }

    private void Show(Control? next)
    {
        if (next == Current)
            return;

        Current = next;
        next?.FocusedAt = ++moves;
        ListAround(next)?.Reveal(next!.FocusArea);
        Changed?.Invoke();
    }
}
