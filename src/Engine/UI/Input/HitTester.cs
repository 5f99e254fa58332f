namespace Engine.UI;

/// <summary>Finds the graphics under a point.</summary>
internal sealed class HitTester(CanvasTree tree, CanvasSpace space)
{
    /// <summary>Adds them topmost first.</summary>
    public void Collect(Vector2 position, Transform? below, List<UiHit> hits)
    {
        tree.Refresh();
        for (var i = tree.DrawOrder.Length - 1; i >= 0; i--)
        {
            var node = tree.Nodes[tree.DrawOrder[i]];
            if ((below is null || node.Transform.IsBelow(below)) && IsHit(node, position))
                hits.Add(new UiHit(node.Graphic!, node.Canvas));
        }
    }

    public UiHit? Topmost(Vector2 position)
    {
        tree.Refresh();
        for (var i = tree.DrawOrder.Length - 1; i >= 0; i--)
        {
            var node = tree.Nodes[tree.DrawOrder[i]];
            if (IsHit(node, position))
                return new UiHit(node.Graphic!, node.Canvas);
        }

        return null;
    }

    private bool IsHit(in CanvasNode node, Vector2 position)
    {
        var point = space.FromPixels(position);
        return node.Graphic is { IsHitTarget: true, IsDestroyed: false } graphic
            && graphic.Rect.ContainsWorld(point)
            && IsLetIn(node, graphic.IsMaskable, point, position);
    }

    /// <summary>Asks the groups, masks and filters of the object and all above it.</summary>
    private bool IsLetIn(in CanvasNode node, bool isMaskable, Vector2 point, Vector2 position)
    {
        var (at, obeysGroups) = (node, true);
        while (true)
        {
            if (obeysGroups && at.Group is { } group)
            {
                if (!group.BlocksPointer)
                    return false;

                obeysGroups = !group.IgnoresParentGroups;
            }

            var isCut = isMaskable && (at.RectMask is not null || at.ShapeMask is not null);
            if (isCut && at.Transform.Object.Get<UiRect>()?.ContainsWorld(point) == false)
                return false;

            if (at.Transform.Object.Get<IHitFilter>() is { } filter && Abilities<IHitFilter>.IsRunning(filter) && !filter.IsHit(position))
                return false;

            if (at.Parent < 0)
                return true;

            at = tree.Nodes[at.Parent];
        }
    }
}
