namespace Engine.UI;

/// <summary>What a pointer does on the interface.</summary>
/// <param name="PointerId">-1 for the mouse, -2 for keys; fingers count from 0.</param>
/// <param name="Position">In pixels from the bottom left of the window.</param>
/// <param name="PressPosition">Where the press began, in pixels.</param>
/// <param name="Point">The position in canvas units, which are the world of the interface.</param>
/// <param name="Delta">Movement since the last frame, in canvas units.</param>
public readonly record struct PointerEvent(int PointerId, Vector2 Position, Vector2 PressPosition, Vector2 Point, Vector2 Delta);

/// <summary>Called when a press begins on the object or on something below it that doesn't take presses itself.</summary>
public interface IPointerDown
{
    void PointerDown(in PointerEvent pointer);
}

/// <summary>Called when a press that began here ends, wherever the pointer is by then.</summary>
public interface IPointerUp
{
    void PointerUp(in PointerEvent pointer);
}

/// <summary>Called when a press began and ended here and was no drag that somebody else took.</summary>
public interface IPointerClick
{
    void PointerClick(in PointerEvent pointer);
}

/// <summary>Called in every frame in which a pressed pointer moves, once it has left the place of its press.</summary>
public interface IPointerDrag
{
    /// <summary>False leaves the drag to the next one above, so that a list inside a list can be drawn sideways.</summary>
    bool TakesDrag(Vector2 way) => true;

    void PointerDrag(in PointerEvent pointer);

    void PointerDragEnd(in PointerEvent pointer)
    {
    }
}

/// <summary>Called when the mouse comes over the object or something below it, and when it leaves.</summary>
public interface IPointerHover
{
    void PointerEnter();

    void PointerExit();
}

/// <summary>Called when the wheel turns over the object.</summary>
public interface IPointerWheel
{
    void PointerWheel(Vector2 lines);
}
