/*
 * Walks the draw order from the last drawn graphic to the first, so the first hit target that
 * contains the point and is let through by the groups and masks above it is the one on top.
 */
namespace Engine.UI;

/// <summary>Finds the graphic under a point.</summary>
internal sealed class HitTester(CanvasTree tree, CanvasSpace space)
{
    public Graphic? Topmost(Vector2 position)
    {
        tree.Refresh();
        var point = space.FromPixels(position);
        for (var i = tree.DrawOrder.Length - 1; i >= 0; i--)
        {
            var node = tree.Nodes[tree.DrawOrder[i]];
            if (node.Graphic is { IsHitTarget: true, IsDestroyed: false } graphic && graphic.Rect.ContainsWorld(point) && IsLetIn(node, point))
                return graphic;
        }

        return null;
    }

    /// <summary>Asks the groups and masks of the object and all above it.</summary>
    private bool IsLetIn(CanvasNode at, Vector2 point)
    {
        var isKept = false;
        while (true)
        {
            // Once a group with KeepsPointer has been passed, BlocksPointer further up no longer
            // counts, though masks still do. A group's own BlocksPointer is asked before its
            // KeepsPointer.
            if (!isKept && at.Group is { BlocksPointer: false })
                return false;

            isKept |= at.Group is { KeepsPointer: true };
            if ((at.RectMask is not null || at.ShapeMask is not null) && at.Transform.Object.Get<UiRect>()?.ContainsWorld(point) == false)
                return false;

            if (at.Parent < 0)
                return true;

            at = tree.Nodes[at.Parent];
        }
    }
}
