namespace Engine.Input;

public enum InputKind { Press, Move, Release, Button, Key, Wheel, Text, Stick, Controller }

/// <summary>One thing that the player did. Real, replayed and test events are the same.</summary>
public readonly record struct InputEvent
{
    private InputEvent(InputKind kind) => Kind = kind;

    public InputKind Kind { get; internal init; }

    /// <summary>The pointer, or the number of the mouse button.</summary>
    public int Id { get; internal init; }

    public Key KeyCode { get; internal init; }

    public bool IsDown { get; internal init; }

    /// <summary>In pixels from the bottom left; for a wheel the lines turned, for a stick where it is pushed.</summary>
    public Vector2 Position { get; internal init; }

    public string? Characters { get; internal init; }

    /// <summary>An end that the player did not mean, see <see cref="Cancel"/>.</summary>
    public bool IsCancelled { get; internal init; }

    internal bool IsOfController => Kind is InputKind.Stick or InputKind.Controller || KeyCode >= Input.Key.PadSouth;

    public static InputEvent Press(Vector2 position, int id = PlayerInput.Mouse) =>
        new(InputKind.Press) { Id = id, Position = position, IsDown = true };

    public static InputEvent Move(Vector2 position, int id = PlayerInput.Mouse) =>
        new(InputKind.Move) { Id = id, Position = position };

    public static InputEvent Release(int id = PlayerInput.Mouse) => new(InputKind.Release) { Id = id };

    /// <summary>The system took the pointer away, as when another window gets the focus: what it was doing must not be carried out.</summary>
    public static InputEvent Cancel(int id = PlayerInput.Mouse) => new(InputKind.Release) { Id = id, IsCancelled = true };

    /// <summary>The right (1) or middle (2) mouse button. The left one is a pointer.</summary>
    public static InputEvent Button(int button, bool down) => new(InputKind.Button) { Id = button, IsDown = down };

    public static InputEvent Key(Key key, bool down) => new(InputKind.Key) { KeyCode = key, IsDown = down };

    /// <summary>The system took a held key away, like a pointer with <see cref="Cancel"/>.</summary>
    public static InputEvent CancelKey(Key key) => new(InputKind.Key) { KeyCode = key, IsCancelled = true };

    public static InputEvent Wheel(Vector2 lines) => new(InputKind.Wheel) { Position = lines };

    /// <param name="position">From -1 to 1; to the right and ahead are positive.</param>
    public static InputEvent Stick(Vector2 position) => new(InputKind.Stick) { Position = position };

    /// <summary>From now on this game controller counts, or none. What one held is cancelled, as by <see cref="Cancel"/>.</summary>
    public static InputEvent Controller(ControllerKind kind) => new(InputKind.Controller) { Id = (int)kind };

    public static InputEvent Text(string characters) => new(InputKind.Text) { Characters = characters };
}
