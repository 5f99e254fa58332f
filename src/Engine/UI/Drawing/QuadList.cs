using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.UI;

/// <summary>Quads in the order of drawing, with the atlas page that each run of them reads. Keeps its memory.</summary>
internal sealed class QuadList
{
    private UiVertex[] vertices = new UiVertex[64];
    private readonly List<QuadRun> runs = [];
    private UiVertex[] taken = [];

    /// <summary>Number of vertices, four a quad.</summary>
    public int Count { get; private set; }

    public Span<UiVertex> Vertices => vertices.AsSpan(0, Count);

    /// <summary>For loops that don't change the list.</summary>
    public ReadOnlySpan<QuadRun> Runs => CollectionsMarshal.AsSpan(runs);

    public void Clear()
    {
        Count = 0;
        runs.Clear();
    }

    /// <summary>What is added from now on reads this page, cut out by this mask.</summary>
    public void Begin(Texture page, MaskShape? mask = null)
    {
        if (runs.Count > 0 && runs[^1] is var last && last.Page == page && last.Mask == mask)
            return;

        if (runs.Count > 0 && runs[^1].First == Count)
            runs.RemoveAt(runs.Count - 1);

        runs.Add(new QuadRun(page, mask, Count));
    }

    public void Add(in UiVertex a, in UiVertex b, in UiVertex c, in UiVertex d)
    {
        var quad = Add(1);
        (quad[0], quad[1], quad[2], quad[3]) = (a, b, c, d);
    }

    /// <summary>An upright rectangle; the colours are those of its upper and lower edge.</summary>
    public void Add(Rect area, Rect uv, Color32 top, Color32 bottom)
    {
        var quad = Add(1);
        quad[0] = new UiVertex(area.Min, new Vector2(uv.X, uv.Top), bottom);
        quad[1] = new UiVertex(new Vector2(area.X, area.Top), uv.Min, top);
        quad[2] = new UiVertex(new Vector2(area.Right, area.Top), new Vector2(uv.Right, uv.Y), top);
        quad[3] = new UiVertex(new Vector2(area.Right, area.Y), new Vector2(uv.Right, uv.Top), bottom);
    }

    /// <summary>Room for more quads of the current run.</summary>
    public Span<UiVertex> Add(int quads)
    {
        var start = Count;
        Count += quads * 4;
        if (vertices.Length < Count)
            Array.Resize(ref vertices, Math.Max(Count, vertices.Length * 2));

        return vertices.AsSpan(start, quads * 4);
    }

    /// <summary>Takes the quads from this vertex on out; they stay readable until the next call.</summary>
    public ReadOnlySpan<UiVertex> Take(int start)
    {
        var length = Count - start;
        if (taken.Length < length)
            taken = new UiVertex[length * 2];

        vertices.AsSpan(start, length).CopyTo(taken);
        Count = start;
        return taken.AsSpan(0, length);
    }
}

/// <summary>Quads that are drawn together: from <paramref name="First"/> to the next run's first vertex.</summary>
internal readonly record struct QuadRun(Texture Page, MaskShape? Mask, int First);
