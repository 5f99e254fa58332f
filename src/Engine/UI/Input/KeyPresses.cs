/*
 * Begin sends the down and keeps the press in a list; EndReleased goes through that list and sends
 * the up, with a click if the control can still be hit at its middle.
 */
using Engine.Input;

namespace Engine.UI;

/// <summary>Lets keys press controls as a pointer at their middle would: down, up and click.</summary>
internal sealed class KeyPresses(PlayerInput input, HitTester hits, CanvasSpace space)
{
    private readonly List<(Key Key, Control Target, PointerPress Press)> held = [];

    public void Begin(Key key, Control target)
    {
        var press = new PointerPress(PlayerInput.Keys, target.Object);
        held.Add((key, target, press));
        press.Begin(Describe(target));
    }

    public void EndReleased()
    {
        for (var i = held.Count - 1; i >= 0; i--)
        {
            var (key, target, press) = held[i];
            if (input.IsHeld(key))
                continue;

            // Going backwards, a removal leaves the indices still to come as they are.
            held.RemoveAt(i);
            if (!target.Exists())
                continue;

            var pointer = Describe(target);
            // A key that is neither held nor released passes null: the control gets its up, but no
            // click.
            press.End(pointer, input.IsReleased(key) ? hits.Topmost(pointer.Position)?.Object : null);
        }
    }

    private PointerEvent Describe(Control target)
    {
        var middle = target.Rect.WorldCenter;
        var pixel = space.ToPixels(middle);
        return new PointerEvent(PlayerInput.Keys, pixel, pixel, middle, default);
    }
}
