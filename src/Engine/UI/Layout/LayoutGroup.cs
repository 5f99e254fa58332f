namespace Engine.UI;

/// <summary>Space kept free inside the edges.</summary>
public readonly record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all)
    {
    }

    public float Along(Axis axis) => axis == Axis.Horizontal ? Left + Right : Top + Bottom;

    public float Before(Axis axis) => axis == Axis.Horizontal ? Left : Top;
}

/// <summary>
/// Places the rectangles directly below it. Switched off, it leaves them where they are, so that they can be moved freely;
/// switched on again, it puts them back.
/// </summary>
public abstract class LayoutGroup : UiComponent, ILayoutSized
{
    private readonly List<UiRect> members = [];
    private int childrenVersion;

    public Padding Padding { get; set => Change(ref field, value); }

    /// <summary>Where the members gather when there is room left: fractions of the rectangle, (0, 1) is the top left corner.</summary>
    public Vector2 Alignment { get; set => Change(ref field, value); } = new(0, 1);

    /// <summary>Members in sibling order, without inactive ones and those that ignore the layout.</summary>
    private protected List<UiRect> Members
    {
        get
        {
            members.Clear();
            var children = Transform.Children;
            for (var i = 0; i < children.Count; i++)
            {
                if (children[i].Object is { IsDestroyed: false, IsActiveSelf: true } element
                    && element.Get<UiRect>() is { } rect
                    && element.Get<LayoutElement>() is not { Enabled: true, IgnoresLayout: true })
                    members.Add(rect);
            }

            return members;
        }
    }

    public abstract LayoutSize Measure(Axis axis);

    internal abstract void Place(Axis axis);

    /// <summary>Children that change places raise no call, so the frame asks.</summary>
    internal void CheckOrder()
    {
        if (childrenVersion == Transform.ChildrenVersion)
            return;

        childrenVersion = Transform.ChildrenVersion;
        Mark();
    }

    protected override void OnEnabled()
    {
        childrenVersion = Transform.ChildrenVersion;
        Ui.Layouts.Add(this);
        Mark();
    }

    protected override void OnDisabled()
    {
        Ui.Layouts.Remove(this);
        Mark();
    }

    private protected void Change<T>(ref T field, T value)
    {
        if (Replace(ref field, value) && IsRunning)
            Mark();
    }

    /// <summary>Puts a member's edge so far from the group's left or top edge, without touching its other axis.</summary>
    private protected static void SetPlace(UiRect member, Axis axis, float distance, float length)
    {
        var i = (int)axis;
        var fromStart = axis == Axis.Horizontal
            ? distance + (length * member.Pivot.X)
            : -distance - (length * (1 - member.Pivot.Y));
        member.AnchorMin = With(member.AnchorMin, i, i);
        member.AnchorMax = With(member.AnchorMax, i, i);
        member.SizeDelta = With(member.SizeDelta, i, length);
        member.AnchoredPosition = With(member.AnchoredPosition, i, fromStart);
    }

    private static Vector2 With(Vector2 vector, int index, float value) => index == 0 ? vector with { X = value } : vector with { Y = value };

    private void Mark() => Ui.Layouts.Mark(Rect);
}
