namespace Engine.Input;

/// <summary>
/// What the player does, as it stands in this frame. Real, replayed and test events all come in through <see cref="Send"/>.
/// </summary>
/// <remarks>
/// A press and its release never share a frame: the release, and what follows it, waits for the next one. So code that
/// looks once a frame misses no tap, however slow the frames are.
/// </remarks>
public sealed class PlayerInput
{
    /// <summary>Pointer id of the mouse; fingers count from 0.</summary>
    public const int Mouse = -1;

    /// <summary>Pointer id of keys, which press what has the focus.</summary>
    public const int Keys = -2;

    /// <summary>In pixels. A finger that rests on the screen wanders less.</summary>
    private const float RestingWay = 10;

    /// <summary>A stick that is pushed less may only have been touched.</summary>
    internal const float StickUse = 0.3f;

    private readonly Queue<InputEvent> queue = new();
    private readonly Switches keys = new(Enum.GetValues<Key>().Length);
    private readonly Switches buttons = new(3);
    private readonly List<PointerState> touches = [];
    private PointerState pointer = new(Mouse, default, default, default, PointerPhase.Up);

    /// <summary>
    /// The mouse with its left button, or the first finger on the screen. While that only rests, another one that is drawn takes its place,
    /// as if it had just come down.
    /// </summary>
    public PointerState Pointer => pointer;

    /// <summary>All fingers on the screen, with those that left it in this frame.</summary>
    public IReadOnlyList<PointerState> Touches => touches;

    /// <summary>Lines turned in this frame; y is positive away from the user.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>Text typed in this frame, for text fields.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>The text field that has the focus, if any. Only while there is one does the system send text.</summary>
    public object? TextReceiver { get; set; }

    /// <summary>True in a frame in which any key goes down.</summary>
    public bool HasKeyPress => keys.HasPress;

    /// <summary>Where the stick of the game controller is pushed, from -1 to 1; to the right and ahead are positive.</summary>
    public Vector2 Stick { get; private set; }

    /// <summary>In this frame the stick came to rest without being let go, as when the window lost the focus.</summary>
    public bool IsStickCancelled { get; private set; }

    /// <summary>The game controller that is there.</summary>
    public ControllerKind Controller { get; private set; }

    /// <summary>What the player pressed or pushed last, or is <see cref="Expect">expected</see> to.</summary>
    public InputDevice Device { get; private set; }

    /// <summary>The controller has gone with which the player was playing, and they use nothing else so far.</summary>
    public bool HasLostController => Device == InputDevice.Controller && Controller == ControllerKind.None;

    /// <summary>Sees every event first; what it returns true for never reaches the game. Debug windows take theirs this way.</summary>
    public Func<InputEvent, bool>? Interceptor { get; set; }

    /// <summary>No mouse button is held, and no finger is drawn.</summary>
    private bool IsPointerFree => pointer.Phase == PointerPhase.Up
        || (pointer.Phase == PointerPhase.Held && pointer.Id != Mouse && !IsDrawn(pointer));

    /// <summary>Until something is pressed, this counts as the player's device. A controller only does while there is one.</summary>
    public void Expect(InputDevice device) => Device = device == InputDevice.Controller && Controller == ControllerKind.None ? Device : device;

    /// <summary>A mouse button: 0 left, 1 right, 2 middle.</summary>
    public bool IsButtonPressed(int button) => buttons.IsPressed(button);

    public bool IsButtonHeld(int button) => buttons.IsHeld(button);

    public bool IsButtonReleased(int button) => buttons.IsReleased(button);

    /// <summary>True in the frame in which the key goes down, or one of its <see cref="PadButtons"/>.</summary>
    public bool IsPressed(Key key) => IsAny(key, static (keys, index) => keys.IsPressed(index));

    /// <summary>
    /// For writing, which needs the key itself: true as well whenever the system repeats a held key, at the speed that the player has set.
    /// </summary>
    public bool IsTyped(Key key) => keys.IsPressedAgain((int)key);

    public bool IsHeld(Key key) => IsAny(key, static (keys, index) => keys.IsHeld(index));

    public bool IsReleased(Key key) => !IsHeld(key) && IsAny(key, static (keys, index) => keys.IsReleased(index));

    /// <summary>Takes effect in the next frame. Call it on the main thread.</summary>
    public void Send(in InputEvent input)
    {
        if (Interceptor?.Invoke(input) != true)
            queue.Enqueue(input);
    }

    internal void BeginFrame()
    {
        keys.BeginFrame();
        buttons.BeginFrame();
        Wheel = default;
        TypedText = "";
        IsStickCancelled = false;
        pointer = NextFrame(pointer);
        touches.RemoveAll(static touch => !touch.IsHeld);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = NextFrame(touches[i]);

        while (queue.TryPeek(out var next) && TryApply(next))
            queue.Dequeue();

        if (pointer.IsPressed)
            Device = InputDevice.Pointer;
    }

    private static PointerState NextFrame(PointerState state) => state with
    {
        Delta = default,
        Phase = state.IsHeld ? PointerPhase.Held : PointerPhase.Up,
    };

    private bool TryApply(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Press:
                return TryPress(input);
            case InputKind.Move:
                MovePointers(input);
                return true;
            case InputKind.Release:
                return TryRelease(input);
            case InputKind.Button:
                return buttons.TrySet(input.Id, input.IsDown);
            case InputKind.Key when input.IsCancelled:
                keys.Drop((int)input.KeyCode);
                return true;
            case InputKind.Key:
                return TrySetKey(input);
            case InputKind.Stick:
                MoveStick(input.Position);
                return true;
            case InputKind.Controller:
                ChangeController((ControllerKind)input.Id);
                return true;
            case InputKind.Wheel:
                Wheel += input.Position;
                return true;
            default:
                TypedText += input.Characters;
                return true;
        }
    }

    private bool IsAny(Key key, Func<Switches, int, bool> isSo)
    {
        var isAny = isSo(keys, (int)key);
        foreach (var button in PadButtons.Of(key))
            isAny |= isSo(keys, (int)button);

        return isAny;
    }

    private bool TrySetKey(in InputEvent input)
    {
        if (!keys.TrySet((int)input.KeyCode, input.IsDown))
            return false;

        if (input.IsDown)
            Device = input.KeyCode >= Key.PadSouth ? InputDevice.Controller : InputDevice.Keys;

        return true;
    }

    private void MoveStick(Vector2 position)
    {
        Stick = position;
        if (position.Length() > StickUse)
            Device = InputDevice.Controller;
    }

    /// <summary>What was held down is up, and nobody has let it go.</summary>
    private void ChangeController(ControllerKind kind)
    {
        IsStickCancelled |= Stick != default;
        Stick = default;
        for (var key = Key.PadSouth; key <= Key.RightTrigger; key++)
            keys.Drop((int)key);

        Controller = kind;
    }

    private bool TryPress(in InputEvent input)
    {
        if (pointer.Id == input.Id && pointer.Phase is PointerPhase.Released or PointerPhase.Cancelled)
            return false;

        var pressed = new PointerState(input.Id, input.Position, input.Position, default, PointerPhase.Pressed);
        if (input.Id == Mouse && !buttons.TrySet(0, true))
            return false;

        if (input.Id != Mouse)
            touches.Add(pressed);

        // A second finger leaves the first in charge.
        if (pointer.Phase == PointerPhase.Up || (input.Id == Mouse && IsPointerFree))
            pointer = pressed;

        return true;
    }

    private void MovePointers(in InputEvent input)
    {
        var index = TouchIndex(input.Id);
        if (index >= 0)
            touches[index] = Moved(touches[index], input.Position);

        if (pointer.Id == input.Id)
            pointer = Moved(pointer, input.Position);
        else if (input.Id == Mouse && pointer.Phase == PointerPhase.Up)
            pointer = Moved(pointer with { Id = Mouse }, input.Position);
        else if (index >= 0 && IsPointerFree && IsDrawn(touches[index]))
            pointer = touches[index] with { Phase = PointerPhase.Pressed };
    }

    private static bool IsDrawn(in PointerState state) => Vector2.Distance(state.Position, state.PressPosition) > RestingWay;

    private static PointerState Moved(in PointerState state, Vector2 position) =>
        state with { Position = position, Delta = state.Delta + position - state.Position };

    private bool TryRelease(in InputEvent input)
    {
        var id = input.Id;
        var phase = input.IsCancelled ? PointerPhase.Cancelled : PointerPhase.Released;
        var index = TouchIndex(id);
        if ((pointer.Id == id && pointer.IsPressed) || (index >= 0 && touches[index].IsPressed) || (id == Mouse && !buttons.TrySet(0, false)))
            return false;

        if (index >= 0)
            touches[index] = touches[index] with { Phase = phase };

        if (pointer.Id == id && pointer.IsHeld)
            pointer = pointer with { Phase = phase };

        return true;
    }

    private int TouchIndex(int id)
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (touches[i].Id == id && touches[i].IsHeld)
                return i;
        }

        return -1;
    }
}
