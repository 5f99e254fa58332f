namespace Engine.UI;

/// <summary>One press from its begin to its end, and who takes part in it.</summary>
internal sealed class PointerPress(int pointerId, SceneObject hit)
{
    /// <summary>In canvas units. A finger that wants to tap wanders this far.</summary>
    private const float DragThreshold = 18;

    /// <summary>Fingers that come down within this time tap together.</summary>
    private const double SameTapSeconds = 0.08;

    private readonly SceneObject? clickTarget = Abilities<IPointerClick>.FindOwner(hit);
    private SceneObject? pressTarget;
    private IPointerDrag? dragger;
    private bool isClick = true;
    private bool isDecided;

    public int PointerId { get; } = pointerId;

    public double BeginTime { get; init; }

    /// <summary>A tap with two fingers is still one tap: the second clicks nothing.</summary>
    public void JoinTap(PointerPress first) =>
        isClick &= clickTarget is null || clickTarget != first.clickTarget || BeginTime - first.BeginTime > SameTapSeconds;

    public void Begin(in PointerEvent pointer)
    {
        pressTarget = Abilities<IPointerDown>.FindOwner(hit);
        Abilities<IPointerDown>.Call(pressTarget, pointer, static (target, pointer) => target.PointerDown(pointer));
    }

    public void Move(in PointerEvent pointer, float pixelsPerUnit)
    {
        if (!isDecided)
            Decide(pointer, (pointer.Position - pointer.PressPosition) / pixelsPerUnit);

        CallDragger(pointer, static (target, pointer) => target.PointerDrag(pointer));
    }

    /// <param name="under">What the pointer is over; without anything there is no click.</param>
    public void End(in PointerEvent pointer, SceneObject? under)
    {
        CallDragger(pointer, static (target, pointer) => target.PointerDragEnd(pointer));
        Release(pointer);
        if (isClick && clickTarget.Exists() && under is not null && Abilities<IPointerClick>.FindOwner(under) == clickTarget)
            Abilities<IPointerClick>.Call(clickTarget, pointer, static (target, pointer) => target.PointerClick(pointer));
    }

    /// <summary>
    /// What was pressed itself follows the pointer from the first pixel; something above it, such as a list around a
    /// button, takes over only after a real pull, and then there is no click.
    /// </summary>
    private void Decide(in PointerEvent pointer, Vector2 way)
    {
        if (way == Vector2.Zero || !hit.Exists())
            return;

        var found = FindDragger(way);
        var isOwn = found is Component component && component.Object == pressTarget;
        if (!isOwn && way.Length() < DragThreshold)
            return;

        isDecided = true;
        dragger = found;
        if (found is null || isOwn)
            return;

        isClick = false;
        Release(pointer);
    }

    private IPointerDrag? FindDragger(Vector2 way)
    {
        for (var at = hit.Transform; at is not null; at = at.Parent)
        {
            if (at.Object.Get<IPointerDrag>() is { } found && Abilities<IPointerDrag>.IsRunning(found) && found.TakesDrag(way))
                return found;
        }

        return null;
    }

    private void CallDragger(in PointerEvent pointer, Action<IPointerDrag, PointerEvent> call)
    {
        if (dragger is Component { IsDestroyed: false } component)
            component.World.Guard(component, (dragger, pointer, call), static each => each.call(each.dragger, each.pointer));
    }

    private void Release(in PointerEvent pointer)
    {
        Abilities<IPointerUp>.Call(pressTarget, pointer, static (target, pointer) => target.PointerUp(pointer));
        pressTarget = null;
    }
}
