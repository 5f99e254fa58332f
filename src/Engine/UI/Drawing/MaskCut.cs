/*
 * Narrows a window rectangle mask by mask and clips finished quads to it. And intersects the
 * rectangle and keeps the shape; Apply works on the tail of a quad list, passing each quad through
 * a Polygon and appending what is left. Only the rectangle is cut here, the shape is merely
 * carried along.
 */
namespace Engine.UI;

/// <summary>What masks leave of what lies below them: an upright rectangle of the window, in pixels, and perhaps a shape.</summary>
internal readonly record struct MaskCut(Vector2 Min, Vector2 Max, MaskShape? Shape)
{
    /// <summary>
    /// Infinite limits make this the neutral start: And with an area yields just that area,
    /// rounded.
    /// </summary>
    public static readonly MaskCut None = new(new Vector2(float.NegativeInfinity), new Vector2(float.PositiveInfinity), null);

    /// <summary>Edges on whole pixels stay sharp.</summary>
    public MaskCut And(Rect area) => this with
    {
        Min = Vector2.Max(Min, new Vector2(MathF.Round(area.X), MathF.Round(area.Y))),
        Max = Vector2.Min(Max, new Vector2(MathF.Round(area.Right), MathF.Round(area.Top))),
    };

    public bool Overlaps(Rect area) => area.X < Max.X && area.Y < Max.Y && area.Right > Min.X && area.Top > Min.Y;

    /// <summary>Cuts the quads from this vertex on.</summary>
    public void Apply(QuadList quads, int start)
    {
        if (IsInside(quads.Vertices[start..]))
            return;

        Span<UiVertex> corners = stackalloc UiVertex[Polygon.Capacity];
        Span<UiVertex> spare = stackalloc UiVertex[Polygon.Capacity];
        // Take shortens the list to the start and hands out a copy, so appending below can't
        // overwrite quads still to be read.
        var whole = quads.Take(start);
        for (var i = 0; i < whole.Length; i += 4)
        {
            var polygon = new Polygon(corners, spare);
            polygon.Start(whole.Slice(i, 4));
            if (!IsInside(polygon.Corners))
            {
                polygon.Cut(Vector2.UnitX, Min.X);
                // A negated normal turns the upper limit into a lower one: with Max.X 200, a
                // corner at 250 gives -250, below -200, and goes.
                polygon.Cut(-Vector2.UnitX, -Max.X);
                polygon.Cut(Vector2.UnitY, Min.Y);
                polygon.Cut(-Vector2.UnitY, -Max.Y);
            }

            polygon.AppendTo(quads);
        }
    }

    private bool IsInside(ReadOnlySpan<UiVertex> vertices)
    {
        foreach (ref readonly var vertex in vertices)
        {
            if (Vector2.Clamp(vertex.Position, Min, Max) != vertex.Position)
                return false;
        }

        return true;
    }
}
