namespace Engine.UI;

/// <summary>
/// A rectangle of the interface. It hangs on its parent's rectangle by two anchors (fractions of the parent, y upwards)
/// and drives the <see cref="Transform"/>. Without a parent it hangs on the reference canvas.
/// </summary>
/// <remarks>
/// Lengths and world positions are units of the reference canvas, origin bottom left; <see cref="CanvasSpace"/> leads
/// to pixels and back. Moving the transform moves <see cref="AnchoredPosition"/> with it.
/// </remarks>
public sealed class UiRect : Component
{
    private static readonly Vector2 Middle = new(0.5f);

    private Vector2 anchorMin = Middle;
    private Vector2 anchorMax = Middle;
    private Vector2 pivot = Middle;
    private Vector2 sizeDelta = new(100);
    private Vector2 size;
    private Vector2 anchorPoint;
    private bool isPlaced;

    /// <summary>The corner of the parent, as fractions, to which the bottom left corner belongs.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    /// <summary>The same for the top right corner. Where the two anchors differ, the rectangle stretches with its parent.</summary>
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    /// <summary>The point of the rectangle, as fractions, that it is placed, scaled and turned by.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>How much larger than the space between its anchors the rectangle is; its size when they coincide.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(ref sizeDelta, value);
    }

    /// <summary>Where the pivot lies, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Place();
            return Transform.LocalPosition.AsVector2() - anchorPoint;
        }
        set
        {
            Place();
            Transform.LocalPosition = new Vector3(anchorPoint + value, Transform.LocalPosition.Z);
        }
    }

    /// <summary>Setting it changes <see cref="SizeDelta"/>; the anchors stay.</summary>
    public Vector2 Size
    {
        get
        {
            Place();
            return size;
        }
        set => SizeDelta = value - (ParentBox().Size * (anchorMax - anchorMin));
    }

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
    public Rect Box
    {
        get
        {
            Place();
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    public Vector2 WorldCenter => Transform.TransformPoint(new Vector3(Box.Center, 0)).AsVector2();

    /// <summary>The rectangle of the parent object, or null at the top.</summary>
    public UiRect? ParentRect => Transform.Parent?.Object.Get<UiRect>();

    /// <summary>Grows with every change of size or pivot; what is drawn inside follows it.</summary>
    internal int Version { get; private set; }

    /// <summary>The upright rectangle around this one in the space of another, which need not be related.</summary>
    public Rect BoundsIn(Transform space)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        GetWorldCorners(corners);
        var toSpace = space.WorldToLocal;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var local = Vector3.Transform(new Vector3(corner, 0), toSpace).AsVector2();
            (min, max) = (Vector2.Min(min, local), Vector2.Max(max, local));
        }

        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector2> corners)
    {
        var box = Box;
        var toWorld = Transform.LocalToWorld;
        corners[0] = Vector2.Transform(box.Min, toWorld);
        corners[1] = Vector2.Transform(new Vector2(box.X, box.Top), toWorld);
        corners[2] = Vector2.Transform(new Vector2(box.Right, box.Top), toWorld);
        corners[3] = Vector2.Transform(new Vector2(box.Right, box.Y), toWorld);
    }

    public bool ContainsWorld(Vector2 point) => Box.Contains(ToLocal(point));

    /// <summary>From the canvas into the rectangle's own space.</summary>
    public Vector2 ToLocal(Vector2 worldPoint) => Vector2.Transform(worldPoint, Transform.WorldToLocal);

    /// <summary>Gives the rectangle its final place in this very call, with all layout groups at and below it.</summary>
    public void RebuildLayout() => World.Get<UserInterface>().Layouts.Run(this);

    protected override void OnCreated() => Place();

    protected override void OnEnabled() => MarkComingOrGoing();

    protected override void OnDisabled() => MarkComingOrGoing();

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;

        Place();
        field = value;
        Refresh();
    }

    /// <summary>The first look at the rectangle hangs it up: before that it has no object or the wrong parent.</summary>
    private void Place()
    {
        if (isPlaced)
            return;

        isPlaced = true;
        Transform.Reparented += OnReparented;
        Refresh();
    }

    private void OnReparented(bool keepWorldPose)
    {
        // A kept pose must survive the new anchor point; a kept local pose means the kept anchored position.
        var position = Transform.LocalPosition;
        Refresh();
        if (keepWorldPose)
            Transform.LocalPosition = position;
    }

    private void Refresh()
    {
        var parent = ParentBox();
        var newSize = (parent.Size * (anchorMax - anchorMin)) + sizeDelta;
        var newPoint = parent.Min + (parent.Size * (anchorMin + ((anchorMax - anchorMin) * pivot)));
        if (newPoint != anchorPoint)
        {
            Transform.LocalPosition += new Vector3(newPoint - anchorPoint, 0);
            anchorPoint = newPoint;
        }

        RefreshSize(newSize);
    }

    private void RefreshSize(Vector2 newSize)
    {
        var resized = newSize != size;
        size = newSize;
        Version++;
        var children = Transform.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Object.Get<UiRect>() is { isPlaced: true } rect)
                rect.Refresh();
        }

        if (resized)
            World.Find<UserInterface>()?.Layouts.MarkResized(this);
    }

    private void MarkComingOrGoing()
    {
        var ui = World.Get<UserInterface>();
        ui.MarkTreeChanged();
        ui.Layouts.MarkParent(this);
    }

    private Rect ParentBox() => ParentRect?.Box ?? new Rect(0, 0, CanvasSpace.Width, CanvasSpace.Height);
}
