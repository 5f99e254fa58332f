namespace Engine.UI;

/// <summary>One object of the interface with what drawing and pointers ask about it.</summary>
internal struct CanvasNode(Transform transform, int parent, Canvas canvas)
{
    public readonly Transform Transform = transform;

    /// <summary>Index of the parent's node, or -1.</summary>
    public readonly int Parent = parent;

    /// <summary>The canvas whose place in the order counts here.</summary>
    public readonly Canvas Canvas = canvas;
    public readonly int ChildrenVersion = transform.ChildrenVersion;
    public readonly Graphic? Graphic = Running<Graphic>(transform);
    public readonly CanvasGroup? Group = Running<CanvasGroup>(transform);
    public readonly RectMask? RectMask = Running<RectMask>(transform);
    public readonly ShapeMask? ShapeMask = Running<ShapeMask>(transform);

    private static T? Running<T>(Transform transform) where T : Component =>
        transform.Object.Get<T>() is { Enabled: true } found ? found : null;
}
