namespace Engine.UI;

/// <summary>A convex shape that can be cut along straight lines. It starts as a quad and gains at most a corner with each cut.</summary>
internal ref struct Polygon(Span<UiVertex> corners, Span<UiVertex> spare)
{
    /// <summary>Room for a quad and eight cuts.</summary>
    public const int Capacity = 12;

    private Span<UiVertex> corners = corners;
    private Span<UiVertex> spare = spare;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<UiVertex> Corners => corners[..Count];

    public void Start(ReadOnlySpan<UiVertex> quad)
    {
        quad.CopyTo(corners);
        Count = quad.Length;
    }

    /// <summary>Keeps the part where the dot product with the normal is at least the limit.</summary>
    public void Cut(Vector2 normal, float limit)
    {
        var kept = 0;
        for (var i = 0; i < Count; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % Count]);
            var fromDistance = Vector2.Dot(from.Position, normal) - limit;
            var toDistance = Vector2.Dot(to.Position, normal) - limit;
            if (fromDistance >= 0)
                spare[kept++] = from;

            if (fromDistance >= 0 != toDistance >= 0)
                spare[kept++] = UiVertex.Lerp(from, to, fromDistance / (fromDistance - toDistance));
        }

        var before = corners;
        corners = spare;
        spare = before;
        Count = kept;
    }

    /// <summary>Writes the shape as quads, the last of which may have two equal corners.</summary>
    public readonly void AppendTo(QuadList quads)
    {
        for (var i = 1; i + 1 < Count; i += 2)
            quads.Add(corners[0], corners[i], corners[i + 1], corners[Math.Min(i + 2, Count - 1)]);
    }
}
