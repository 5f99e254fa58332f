namespace Engine.UI;

/// <summary>
/// The layouts that something has changed in; once a frame they are brought up to date. Widths go first, then heights,
/// since a text's height depends on its width.
/// </summary>
internal sealed class LayoutQueue
{
    private readonly List<LayoutGroup> groups = [];
    private readonly List<UiRect> marked = [];
    private bool isRunning;

    public static LayoutSize Measure(SceneObject target, Axis axis)
    {
        var content = LayoutSize.None;
        var components = target.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ILayoutSized sized && components[i] is { Enabled: true, IsDestroyed: false })
                content = LayoutSize.Max(content, sized.Measure(axis));
        }

        return target.Get<LayoutElement>() is { Enabled: true } element ? element.Over(content, axis) : content;
    }

    public void Add(LayoutGroup group) => groups.Add(group);

    public void Remove(LayoutGroup group) => groups.Remove(group);

    /// <summary>The content of the rectangle's parent wants another size or place.</summary>
    public void MarkParent(UiRect rect)
    {
        if (rect.ParentRect is { } parent)
            Mark(parent);
    }

    public void MarkResized(UiRect rect)
    {
        if (IsLayout(rect))
            Mark(rect);
    }

    /// <summary>Marks the outermost layout that the rectangle has a say in.</summary>
    public void Mark(UiRect rect)
    {
        // What a layout changes itself asks for no further one.
        if (isRunning)
            return;

        UiRect? root = null;
        for (var at = rect; at is not null && (at == rect || IsLayout(at)); at = at.ParentRect)
        {
            if (IsLayout(at))
                root = at;
        }

        if (root is not null && !marked.Contains(root))
            marked.Add(root);
    }

    public void RunMarked()
    {
        for (var i = 0; i < groups.Count; i++)
            groups[i].CheckOrder();

        for (var i = 0; i < marked.Count; i++)
        {
            if (marked[i] is { IsDestroyed: false, Object.IsActive: true } rect)
                Run(rect);
        }

        marked.Clear();
    }

    public void Run(UiRect root)
    {
        isRunning = true;
        try
        {
            Apply(root, Axis.Horizontal);
            Apply(root, Axis.Vertical);
        }
        finally
        {
            isRunning = false;
        }
    }

    private static bool IsLayout(UiRect rect) =>
        rect.Object.Get<LayoutGroup>() is { Enabled: true } || rect.Object.Get<SizeFitter>() is { Enabled: true };

    private static void Apply(UiRect rect, Axis axis)
    {
        if (rect.Object.Get<SizeFitter>()?.Fits(axis) == true)
        {
            var wanted = Measure(rect.Object, axis).Preferred;
            rect.Size = axis == Axis.Horizontal ? rect.Size with { X = wanted } : rect.Size with { Y = wanted };
        }

        if (rect.Object.Get<LayoutGroup>() is { Enabled: true } group)
            group.Place(axis);

        var children = rect.Transform.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Object is { IsDestroyed: false, IsActiveSelf: true } element && element.Get<UiRect>() is { } below)
                Apply(below, axis);
        }
    }
}
