/*
 * Run takes the mouse through Follow first, then sends wheel and hover calls, then follows the
 * touches. Follow begins a PointerPress, moves it and ends it, finding it again in the shared list
 * by pointer id. HandOver starts a press for a held pointer that has none, and doesn't ask
 * hastyTaps.
 */
using Engine.Input;

namespace Engine.UI;

/// <summary>Turns the pointers of a frame into calls on what lies under them.</summary>
internal sealed class PointerDispatcher(PlayerInput input, HitTester hits, CanvasSpace space, Clock clock)
{
    private readonly List<PointerPress> presses = [];
    private readonly HastyTaps hastyTaps = new(clock);
    private SceneObject? hovered;

    public void Run()
    {
        if (input.Pointer.Id == PlayerInput.Mouse)
            Follow(input.Pointer);

        // Looked up after the mouse was followed, since a click may have changed what lies under
        // it.
        var top = hits.Topmost(input.Pointer.Position)?.Object;
        if (input.Wheel != Vector2.Zero && top is not null)
            Abilities<IPointerWheel>.Call(Abilities<IPointerWheel>.FindOwner(top), input.Wheel, static (target, lines) => target.PointerWheel(lines));

        // Fingers don't hover.
        Hover(input.Pointer.Id == PlayerInput.Mouse ? top : null);

        for (var i = 0; i < input.Touches.Count; i++)
            Follow(input.Touches[i]);
    }

    /// <summary>Presses that have met nothing go on at something that came later.</summary>
    public void HandOver(SceneObject target)
    {
        if (input.Pointer.Id == PlayerInput.Mouse)
            HandOver(input.Pointer, target);

        for (var i = 0; i < input.Touches.Count; i++)
            HandOver(input.Touches[i], target);
    }

    private void HandOver(in PointerState pointer, SceneObject target)
    {
        if (pointer.IsHeld && Find(pointer.Id) is null)
            Begin(pointer, target);
    }

    private void Follow(in PointerState pointer)
    {
        // A press that is too new to pay ends the test early, so Contain, which remembers what it
        // is asked about, never hears of it.
        if (pointer.IsPressed && hits.Topmost(pointer.PressPosition) is { } hit && !hastyTaps.IsTooNewToPay(hit.Object)
            && !hastyTaps.Contain(hit.Object, space.FromPixels(pointer.PressPosition)))
            Begin(pointer, hit.Object);

        if (Find(pointer.Id) is not { } press)
            return;

        var moved = Describe(pointer);
        if (pointer.Delta != Vector2.Zero)
            press.Move(moved, space.PixelsPerUnit);

        if (pointer.IsHeld)
            return;

        presses.Remove(press);
        // Without a release there is nothing under the pointer as far as the press knows, so it
        // ends with an up and no click.
        press.End(moved, pointer.IsReleased ? hits.Topmost(pointer.Position)?.Object : null);
    }

    private void Begin(in PointerState pointer, SceneObject target)
    {
        var press = new PointerPress(pointer.Id, target) { BeginTime = clock.UnscaledTime };
        // Compared before it is added: against itself it would find the same target zero seconds
        // apart and lose its click.
        foreach (var other in presses)
            press.JoinTap(other);

        presses.Add(press);
        // The down is reported where the press began, even if the pointer has moved on since.
        press.Begin(Describe(pointer with { Position = pointer.PressPosition, Delta = default }));
    }

    /// <summary>
    /// Dragged from A to B, the held mouse leaves A and doesn't enter B; even back over A, nothing
    /// is entered until it is let go.
    /// </summary>
    private void Hover(SceneObject? top)
    {
        var next = top is null ? null : Abilities<IPointerHover>.FindOwner(top);
        // Whoever pulls or steers with the mouse doesn't mean what it crosses.
        if (next != hovered && input.Pointer.IsHeld)
            next = null;

        if (next == hovered)
            return;

        Abilities<IPointerHover>.Call(hovered, 0, static (target, _) => target.PointerExit());
        hovered = next;
        Abilities<IPointerHover>.Call(next, 0, static (target, _) => target.PointerEnter());
    }

    private PointerPress? Find(int pointerId)
    {
        foreach (var press in presses)
        {
            if (press.PointerId == pointerId)
                return press;
        }

        return null;
    }

    private PointerEvent Describe(in PointerState pointer) => new(
        pointer.Id,
        pointer.Position,
        pointer.PressPosition,
        space.FromPixels(pointer.Position),
        pointer.Delta / space.PixelsPerUnit);
}
