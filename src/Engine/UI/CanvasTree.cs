using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>
/// All running canvases as one flat list, parents before children, so that a frame in which nothing changes only walks an
/// array. It is made anew when objects come, go or change places.
/// </summary>
internal sealed class CanvasTree
{
    private readonly List<CanvasNode> nodes = [];
    private readonly List<Canvas> canvases = [];
    private readonly List<int> drawOrder = [];
    private bool isStale = true;

    /// <summary>Grows when the list is made anew.</summary>
    public int Version { get; private set; }

    public ReadOnlySpan<CanvasNode> Nodes => CollectionsMarshal.AsSpan(nodes);

    /// <summary>Nodes with something to draw, from back to front.</summary>
    public ReadOnlySpan<int> DrawOrder => CollectionsMarshal.AsSpan(drawOrder);

    /// <summary>Canvases with a lower order are neither drawn nor met by pointers and keys.</summary>
    public int LowestOrder
    {
        get;
        set
        {
            field = value;
            MarkChanged();
        }
    } = int.MinValue;

    public void MarkChanged() => isStale = true;

    public void Add(Canvas canvas)
    {
        canvases.Add(canvas);
        isStale = true;
    }

    public void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);
        isStale = true;
    }

    public void Refresh()
    {
        if (!isStale && !HasNewOrder())
            return;

        isStale = false;
        Version++;
        nodes.Clear();
        drawOrder.Clear();
        canvases.Sort(static (a, b) => a.Id.CompareTo(b.Id));
        foreach (var canvas in canvases)
        {
            if (canvas.SortingOrder >= LowestOrder && canvas.Transform.Parent?.Object.GetInParents<Canvas>() is null)
                Collect(canvas.Transform, -1, canvas);
        }

        SortDrawOrder();
    }

    private bool HasNewOrder()
    {
        foreach (ref readonly var node in Nodes)
        {
            if (node.Transform.ChildrenVersion != node.ChildrenVersion)
                return true;
        }

        return false;
    }

    private void Collect(Transform at, int parent, Canvas canvas)
    {
        var target = at.Object;
        if (!target.IsActive || target.IsDestroyed)
            return;

        if (target.Get<Canvas>() is { Enabled: true, IsSorted: true } own)
            canvas = own;

        var index = nodes.Count;
        nodes.Add(new CanvasNode(at, parent, canvas));
        for (var i = 0; i < at.Children.Count; i++)
            Collect(at.Children[i], index, canvas);
    }

    private void SortDrawOrder()
    {
        for (var i = 0; i < nodes.Count; i++)
        {
            if (nodes[i].Graphic is not null)
                drawOrder.Add(i);
        }

        drawOrder.Sort(CompareDepth);
    }

    private int CompareDepth(int a, int b)
    {
        var (first, second) = (nodes[a].Canvas, nodes[b].Canvas);
        if (first == second)
            return a.CompareTo(b);

        var order = first.SortingOrder.CompareTo(second.SortingOrder);
        return order != 0 ? order : a.CompareTo(b);
    }
}
