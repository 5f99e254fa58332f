using Engine.Input;

namespace Engine.UI;

/// <summary>
/// Lets keys and the buttons of a game controller do what pointers do. Tab, the arrows and the stick lead a focus from control to control, Enter
/// presses the one that has it, and some have a <see cref="Control.Key"/> of their own. There is a focus only while the player uses keys.
/// </summary>
/// <remarks>
/// Where the world can be touched, it is one more stop: Tab past the last control leads there, an arrow down from the lowest one, and Escape.
/// Space is always the world's there, and presses as Enter does elsewhere. On a popup the focus comes by itself. Keys that are pressed together
/// with Ctrl or Alt are left to tools and to the system.
/// </remarks>
public sealed class KeyFocus
{
    /// <summary>As the wheel counts them.</summary>
    private const float LinesAnArrow = 2;

    /// <summary>In pixels a frame. Typing shakes the mouse beside the keyboard.</summary>
    private const float LongestTremble = 3;

    /// <summary>A focus that has just gone by itself was still meant to be pressed.</summary>
    private const double SecondsToSeeItGone = 0.4;

    /// <summary>Nobody decides any faster to pay for what has just come up.</summary>
    private const double SecondsToSeePrice = 0.6;

    private readonly PlayerInput input;
    private readonly FocusTargets targets;
    private readonly KeyPresses presses;
    private readonly Clock clock;
    private readonly HastyTaps hastyTaps;
    private readonly FocusSteps steps;
    private bool usesKeys;
    private int moves;
    private double goneAt = double.NegativeInfinity;

    /// <summary>When the focus came with a new screen, without the player's doing.</summary>
    private double cameAt = double.NegativeInfinity;

    /// <summary>
    /// The player's choice where the world can be touched; null is the world itself. It gets the focus back after popups, and after a screen
    /// has made room for something.
    /// </summary>
    private Control? chosenBesideWorld;
    private bool hasChosen;

    /// <summary>What covers the world next says what it wants pressed, although the focus may be on something that it lifts.</summary>
    private bool awaitsCover;

    internal KeyFocus(PlayerInput input, FocusTargets targets, KeyPresses presses, Clock clock)
    {
        (this.input, this.targets, this.presses, this.clock) = (input, targets, presses, clock);
        (hastyTaps, steps) = (new HastyTaps(clock), new FocusSteps(input, clock));
    }

    /// <summary>After <see cref="Current"/> has changed.</summary>
    public event Action? Changed;

    /// <summary>Has the focus, and can be seen unless <see cref="IsScrolledAway"/>.</summary>
    public Control? Current { get; private set; }

    /// <summary>
    /// What players probably want to press next where the world can be touched. It has the focus there until they lead it elsewhere, or
    /// can't use what they have chosen any more. Without it the world has.
    /// </summary>
    public Control? Proposal { get; set; }

    /// <summary>The player reads on in a list. The next press only leads back.</summary>
    public bool IsScrolledAway => ListAround(Current) is { } list && !list.Rect.ContainsWorld(Current!.Rect.WorldCenter);

    /// <summary>A popup or a full screen leaves nothing of the world to the player.</summary>
    public bool IsWorldCovered => targets.IsWorldCovered;

    /// <summary>Set while the game needs these keys itself. Then there is no focus, but controls keep keys of their own.</summary>
    public bool IsOff { get; set; }

    private bool IsShortcut => input.IsHeld(Key.Control) || input.IsHeld(Key.Alt) || input.IsHeld(Key.Command);

    /// <summary>
    /// Whether a key that goes down now is left to the game: Space wherever nothing covers the world, Enter while nothing has the focus.
    /// </summary>
    public bool IsForWorld(Key key) => (key == Key.Space || (Current is null && clock.UnscaledTime - goneAt > SecondsToSeeItGone)) && !IsWorldCovered;

    internal void Run()
    {
        presses.EndReleased();
        if (IsOff && (input.IsHeld(Key.Space) || input.IsHeld(Key.Enter)))
            hastyTaps.HearPlay();

        // Who plays with a controller finds the focus on what follows a run.
        usesKeys |= IsOff && input.Device == InputDevice.Controller;
        var way = TakeStep();
        if (input.Pointer.IsPressed || input.Pointer.Delta.Length() > LongestTremble || input.Wheel != Vector2.Zero)
            usesKeys = false;
        else if (input.TextReceiver is TextField field)
            FollowTyping(field, way);
        else if ((input.HasKeyPress || way != Vector2.Zero) && input.TextReceiver is null && !IsShortcut)
            TakeKeys(way);

        Settle();
    }

    private static ScrollView? ListAround(Control? control) => control.OrNull()?.Object.GetInParents<ScrollView>();

    /// <summary>Where the world can be touched, a stick that is pulled towards the player is left to the game.</summary>
    private Vector2 TakeStep()
    {
        if (IsOff)
        {
            steps.Rest();
            return Vector2.Zero;
        }

        var way = steps.Take();
        return way.Y < 0 && steps.IsByStick && !IsWorldCovered ? Vector2.Zero : way;
    }

    private void TakeKeys(Vector2 way)
    {
        var hadFocus = Current is not null;
        // Players who only know that Escape closes a popup have no use for a focus. Who plays with keys has.
        usesKeys |= IsOff;
        if (!hadFocus && TryPressByOwnKey())
            return;

        usesKeys = true;
        Settle();
        // The first key only shows where the focus is.
        var onlyShows = !hadFocus && Current is { IsWholeScreen: false };
        if (onlyShows)
            cameAt = double.NegativeInfinity;

        if (!IsOff && !onlyShows && (TryMove(way) || TryPress()))
            return;

        if (!TryPressByOwnKey() && input.IsPressed(Key.Escape) && !IsWorldCovered)
            Lead(null);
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
            TabFrom(field);
        }
        else if (input.Device == InputDevice.Controller && (way != Vector2.Zero || input.HasKeyPress))
        {
            usesKeys = true;
            field.EndTyping();
            Lead(field);
            TryMove(way);
        }
        else if (usesKeys && Current != field)
            Lead(field);
    }

    /// <summary>Whoever comes to a text field this way wants to write.</summary>
    private void TabFrom(Control? control)
    {
        var isBackwards = input.IsHeld(Key.Shift);
        Lead(targets.FindNext(control, isBackwards) ?? (IsWorldCovered ? targets.FindNext(null, isBackwards) : null));
        (Current as TextField)?.BeginTyping();
    }

    private bool TryMove(Vector2 way)
    {
        if (input.IsPressed(Key.Tab))
            TabFrom(Current);
        else if (way == Vector2.Zero)
            return false;
        else if (Current is null)
            Lead(FindProposed() ?? targets.FindMain());
        else
            Lead(targets.FindNearest(Current, way) ?? ReadOn(way));

        return true;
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
        else if (way.Y < 0 && !IsWorldCovered)
            return null;

        return Current;
    }

    private bool TryPress()
    {
        var key = input.IsPressed(Key.Enter) ? Key.Enter : Key.Space;
        if (!input.IsPressed(key))
            return false;

        if (Current is null)
        {
            hastyTaps.HearNothing();
            return false;
        }

        if (key == Key.Space && (Current.IsCostly || !IsWorldCovered))
            return false;

        if (IsScrolledAway)
        {
            ListAround(Current)!.Reveal(Current.FocusArea);
            return true;
        }

        if (Current.IsCostly && clock.UnscaledTime - cameAt < SecondsToSeePrice)
        {
            hastyTaps.HearPlay();
            return true;
        }

        Remember(Current);
        // Players who keep tapping on no button in particular want to get on.
        if (Current.IsWholeScreen || !hastyTaps.Contain(Current.Object, Vector2.Zero))
            presses.Begin(key, Current);

        return true;
    }

    private bool TryPressByOwnKey()
    {
        if (targets.Collect().Find(control => IsAskedFor(control.Key)) is not { } pressed)
            return false;

        presses.Begin(input.IsPressed(pressed.Key) ? pressed.Key : Key.Enter, pressed);
        return true;
    }

    /// <summary>In play Enter does what Space does.</summary>
    private bool IsAskedFor(Key own) => input.IsPressed(own) || (IsOff && own == Key.Space && input.IsPressed(Key.Enter));

    /// <summary>The player knows where the focus is now.</summary>
    private void Lead(Control? next)
    {
        hastyTaps.Forget();
        Remember(next);
        Show(next);
        cameAt = double.NegativeInfinity;
    }

    private void Remember(Control? chosen)
    {
        chosen?.FocusedAt = ++moves;
        if (!IsWorldCovered)
            (chosenBesideWorld, hasChosen) = (chosen, true);
    }

    /// <summary>Follows what has come, gone or been covered.</summary>
    private void Settle()
    {
        var old = Current;
        if (!usesKeys || IsOff)
        {
            (chosenBesideWorld, hasChosen) = (null, false);
            Show(null);
        }
        else if (!IsWorldCovered)
        {
            awaitsCover = true;
            Show(FindBesideWorld());
        }
        else if (awaitsCover || !targets.IsInReach(Current) || Current.IsWholeScreen || !FocusTargets.KeepsFocus(Current))
        {
            awaitsCover = false;
            Show(FindHeir() ?? targets.FindMain());
        }

        if (old is not null && Current is null && !IsOff)
            goneAt = clock.UnscaledTime;
        // Between the controls of one screen it only follows the player.
        if (Current != old && !targets.IsInReach(old))
            cameAt = clock.UnscaledTime;
    }

    private Control? FindBesideWorld() =>
        hasChosen && (chosenBesideWorld is null || (targets.IsInReach(chosenBesideWorld) && chosenBesideWorld.Interactable)) ? chosenBesideWorld
        : FindProposed();

    private Control? FindProposed() => targets.IsInReach(Proposal) && Proposal.IsUsable ? Proposal : null;

    private void Show(Control? next)
    {
        if (next == Current)
            return;

        Current = next;
        ListAround(next)?.Reveal(next!.FocusArea);
        Changed?.Invoke();
    }
}
