namespace Engine.Input;

/// <summary>One mouse button or finger in this frame.</summary>
/// <param name="Id">-1 for the mouse; fingers have ids from 0 that stay theirs until they are lifted.</param>
/// <param name="Position">In pixels from the bottom left.</param>
/// <param name="PressPosition">Where the press began; a drag may already have moved on in the same frame.</param>
/// <param name="Delta">Movement since the last frame.</param>
public readonly record struct PointerState(int Id, Vector2 Position, Vector2 PressPosition, Vector2 Delta, PointerPhase Phase)
{
    /// <summary>True in the frame in which the press begins.</summary>
    public bool IsPressed => Phase == PointerPhase.Pressed;

    /// <summary>True from the frame of the press until the one before the release.</summary>
    public bool IsHeld => Phase is PointerPhase.Pressed or PointerPhase.Held;

    /// <summary>True in the frame in which the player lets go. A press can also end without that, see <see cref="InputEvent.Cancel"/>.</summary>
    public bool IsReleased => Phase == PointerPhase.Released;
}

public enum PointerPhase { Up, Pressed, Held, Released, Cancelled }
