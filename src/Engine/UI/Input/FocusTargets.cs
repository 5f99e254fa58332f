using Engine.Input;

namespace Engine.UI;

/// <summary>Knows which controls a pointer could press now, and how they lie to each other.</summary>
internal sealed class FocusTargets(CanvasTree tree, HitTester hits, CanvasSpace space)
{
    /// <summary>In canvas units. What differs by less stands in one row.</summary>
    private const float RowHeight = 32;

    /// <summary>What lies aside counts so much more than what lies ahead, and beyond this slope not at all.</summary>
    private const float AsideWeight = 2;
    private const float SteepestSlope = 3;

    private readonly List<Control> found = [];

    /// <summary>A popup or a full screen leaves nothing of the world to a pointer, not even at the window's edge.</summary>
    public bool IsWorldCovered => hits.Topmost(Vector2.One) is not null;

    /// <summary>Whether a pointer at its middle would meet it. What a list has scrolled away counts as long as nothing covers the list.</summary>
    public bool IsInReach([NotNullWhen(true)] Control? control)
    {
        if (!control.Exists() || !control.IsRunning)
            return false;

        var middle = control.Rect.WorldCenter;
        if (control.Object.GetInParents<ScrollView>() is { } list && !list.Rect.ContainsWorld(middle))
            return hits.Topmost(space.ToPixels(list.Rect.WorldCenter)) is not { } over || over.Object.Transform.IsBelow(list.Transform);

        return space.Window.Contains(middle)
            && hits.Topmost(space.ToPixels(middle)) is { } hit
            && Abilities<IPointerDown>.FindOwner(hit.Object) == control.Object;
    }

    /// <summary>All that can be used now, in reading order.</summary>
    public List<Control> Collect()
    {
        found.Clear();
        tree.Refresh();
        foreach (ref readonly var node in tree.Nodes)
        {
            if (node.Transform.Object.Get<Control>() is { IsUsable: true } control && IsInReach(control))
                found.Add(control);
        }

        found.Sort(CompareOrder);
        return found;
    }

    /// <summary>The one that had the focus last, or else the largest. What only closes a popup comes after all others.</summary>
    public Control? FindMain() =>
        Collect().MaxBy(static control => (control.Key != Key.Escape, control.FocusAge, control.Rect.Size.X * control.Rect.Size.Y));

    /// <summary>The next in reading order, or the one before. Null past the end.</summary>
    public Control? FindNext(Control? from, bool isBackwards)
    {
        var all = Collect();
        return isBackwards
            ? all.FindLast(control => from is null || CompareOrder(control, from) < 0)
            : all.Find(control => from is null || CompareOrder(control, from) > 0);
    }

    public Control? FindNearest(Control from, Vector2 way)
    {
        var (start, nearest, least) = (from.Rect.WorldCenter, (Control?)null, float.PositiveInfinity);
        foreach (var control in Collect())
        {
            var offset = control.Rect.WorldCenter - start;
            var ahead = Vector2.Dot(offset, way);
            var aside = (offset - (way * ahead)).Length();
            var distance = ahead + (aside * AsideWeight);
            if (control != from && ahead > 0 && aside <= ahead * SteepestSlope && distance < least)
                (nearest, least) = (control, distance);
        }

        return nearest;
    }

    private static int CompareOrder(Control a, Control b)
    {
        var (first, second) = (a.Rect.WorldCenter, b.Rect.WorldCenter);
        var rows = Row(second).CompareTo(Row(first));
        return rows != 0 ? rows : first.X.CompareTo(second.X);
    }

    private static float Row(Vector2 point) => MathF.Round(point.Y / RowHeight);
}
