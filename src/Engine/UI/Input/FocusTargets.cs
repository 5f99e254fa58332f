using Engine.Input;

namespace Engine.UI;

/// <summary>Knows which controls a pointer could press now, and how they lie to each other.</summary>
internal sealed class FocusTargets(CanvasTree tree, HitTester hits, CanvasSpace space)
{
    /// <summary>In canvas units. What differs by less stands in one row.</summary>
    private const float RowHeight = 32;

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

    /// <summary>
    /// Whether it may have the focus without the player's doing. A card in a list keeps it while it can't be used, such as until there
    /// is another advert: what lies beside it is something else, perhaps far away.
    /// </summary>
    public static bool KeepsFocus(Control control) =>
        control.IsUsable || (control.FocusedAt > 0 && control.Object.GetInParents<ScrollView>() is not null);

    /// <summary>What a control lies on, such as a card with a small "i". Null for most.</summary>
    public static Control? CardUnder(Control control) => control.Transform.Parent?.Object.GetInParents<Control>();

    /// <summary>All that can be used now, in reading order.</summary>
    public List<Control> Collect() => Collect(static control => control.IsUsable);

    /// <summary>
    /// What arrows and Tab lead to, in reading order. Beside the world they pass over what lies on a card, and what is for sale has its place
    /// whether or not it can be paid.
    /// </summary>
    private List<Control> CollectStops() => IsWorldCovered
        ? Collect()
        : Collect(static control => (control.IsUsable || control.IsCostly) && CardUnder(control) is null);

    private List<Control> Collect(Func<Control, bool> isWanted)
    {
        found.Clear();
        tree.Refresh();
        foreach (ref readonly var node in tree.Nodes)
        {
            if (node.Transform.Object.Get<Control>() is { } control && isWanted(control) && IsInReach(control))
                found.Add(control);
        }

        found.Sort(CompareOrder);
        return found;
    }

    /// <summary>
    /// The one that had the focus last, or else the main one, or else the largest of those that cost nothing. What takes a tap anywhere comes
    /// after all buttons, and what only leads back last.
    /// </summary>
    public Control? FindMain()
    {
        // A screen to tap anywhere asks in every frame, and MaxBy would leave garbage.
        Control? main = null;
        foreach (var control in Collect(KeepsFocus))
        {
            if (main is null || Weight(control).CompareTo(Weight(main)) > 0)
                main = control;
        }

        return main;
    }

    /// <summary>The next in reading order, or the one before. Null past the end.</summary>
    public Control? FindNext(Control? from, bool isBackwards)
    {
        var all = CollectStops();
        return isBackwards
            ? all.FindLast(control => from is null || CompareOrder(control, from) < 0)
            : all.Find(control => from is null || CompareOrder(control, from) > 0);
    }

    /// <summary>The nearest in a direction: past the edge of this control, or lying on it. What lies more aside than ahead doesn't count.</summary>
    public Control? FindNearest(Control from, Vector2 way)
    {
        var (nearest, least) = ((Control?)null, float.PositiveInfinity);
        foreach (var control in CollectStops())
        {
            var liesOnIt = from.Rect.ContainsWorld(control.Rect.WorldCenter);
            var offset = control.Rect.WorldCenter - from.Rect.WorldCenter;
            var across = new Vector2(way.Y, way.X);
            var (ahead, aside) = (Vector2.Dot(offset, way), MathF.Abs(Vector2.Dot(offset, across)));
            // Where a wide one begins counts more than where its middle is.
            var gap = MathF.Max(0, aside - HalfLength(control, across));
            // The card that this one lies on comes after all else there.
            var rest = control.Rect.ContainsWorld(from.Rect.WorldCenter) ? HalfLength(control, way) : 0;
            var distance = ahead + aside + (2 * gap) + rest;
            // What lies on it is met where it mostly lies, or it would come before all beside it.
            var isPast = liesOnIt ? ahead > 0 && ahead >= aside : ahead > HalfLength(from, way);
            if (isPast && gap <= ahead && distance < least)
                (nearest, least) = (control, distance);
        }

        return nearest;
    }

    /// <summary>Goes round all that lies on a card, and the card itself.</summary>
    public Control FindOnCard(Control from)
    {
        var card = CardUnder(from) ?? from;
        var all = Collect(control => CardUnder(control) == card);
        return all.Find(control => from == card || CompareOrder(control, from) > 0) ?? card;
    }

    /// <summary>The list that a pointer could scroll now, if there is one.</summary>
    public ScrollView? FindList()
    {
        tree.Refresh();
        foreach (ref readonly var node in tree.Nodes)
        {
            if (node.Transform.Object.Get<ScrollView>() is { IsRunning: true } list
                && hits.Topmost(space.ToPixels(list.Rect.WorldCenter)) is { } hit && hit.Object.Transform.IsBelow(list.Transform))
                return list;
        }

        return null;
    }

    /// <summary>What comes first decides. So a main one that also leads back is no worse than others.</summary>
    private static (bool, bool, int, bool, bool, float) Weight(Control control) => (
        control.IsMain || !IsWayBack(control), !control.IsWholeScreen, control.FocusedAt,
        control.IsMain, !control.IsCostly, control.Rect.Size.X * control.Rect.Size.Y);

    /// <summary>A cross or an arrow. A button with a word does more, although Escape may press it too.</summary>
    private static bool IsWayBack(Control control) => control.Key == Key.Escape && control.Rect.Size.X < control.Rect.Size.Y * 1.5f;

    private static float HalfLength(Control control, Vector2 axis) => MathF.Abs(Vector2.Dot(control.Rect.Size, axis)) / 2;

    private static int CompareOrder(Control a, Control b)
    {
        var (first, second) = (a.Rect.WorldCenter, b.Rect.WorldCenter);
        var rows = Row(second).CompareTo(Row(first));
        return rows != 0 ? rows : first.X.CompareTo(second.X);
    }

    private static float Row(Vector2 point) => MathF.Round(point.Y / RowHeight);
}
