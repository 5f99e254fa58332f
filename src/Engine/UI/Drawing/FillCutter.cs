/*
 * Trims the quads of a partly filled image to the part that shows. Cut takes the finished quads
 * out of the list, describes the visible area by one or two lines, and Keep clips each quad
 * against them and appends what is left. It therefore has to run after the image has added all its
 * quads.
 */
namespace Engine.UI;

/// <summary>Leaves of an image only what its fill amount shows.</summary>
internal static class FillCutter
{
    public static void Cut(QuadList quads, Rect box, Image image)
    {
        var whole = quads.Take(0);
        var amount = image.FillAmount;
        switch (image.Fill)
        {
            case FillKind.FromLeft:
                // With X 10, width 200 and amount 0.25 the limit is -60, and -x >= -60 keeps all
                // up to x = 60.
                Keep(quads, whole, new Line(-Vector2.UnitX, -(box.X + (box.Width * amount))));
                break;
            case FillKind.FromRight:
                Keep(quads, whole, new Line(Vector2.UnitX, box.Right - (box.Width * amount)));
                break;
            case FillKind.FromBottom:
                Keep(quads, whole, new Line(-Vector2.UnitY, -(box.Y + (box.Height * amount))));
                break;
            case FillKind.FromTop:
                Keep(quads, whole, new Line(Vector2.UnitY, box.Top - (box.Height * amount)));
                break;
            default:
                CutRadially(quads, whole, box.Center, image, amount * 360);
                break;
        }
    }

    /// <summary>More than half a turn is no convex shape and so is made of two.</summary>
    private static void CutRadially(QuadList quads, ReadOnlySpan<UiVertex> whole, Vector2 center, Image image, float degrees)
    {
        // 270 degrees become the sectors 0 to 180 and 180 to 270. At exactly 180 both edges
        // describe the same half plane, so one sector is enough.
        var first = MathF.Min(degrees, 180);
        KeepSector(quads, whole, center, image, 0, first);
        if (degrees > 180)
            KeepSector(quads, whole, center, image, 180, degrees);
    }

    private static void KeepSector(QuadList quads, ReadOnlySpan<UiVertex> whole, Vector2 center, Image image, float from, float to) =>
        Keep(quads, whole, Edge(center, image, from, inside: 1), Edge(center, image, to, inside: -1));

    private static Line Edge(Vector2 center, Image image, float degrees, float inside)
    {
        var turn = image.FillsClockwise ? 1 : -1;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(image.FillStartDegrees + (degrees * turn)));
        // The hand points to (sin, cos); clockwise of it lies (cos, -sin).
        var normal = new Vector2(cos, -sin) * turn * inside;
        // The limit puts the line through the centre. Clockwise from 0, the edge at 90 degrees has
        // the normal (0, -1) with inside 1 and keeps what lies below; with -1 it keeps what lies
        // above.
        return new Line(normal, Vector2.Dot(normal, center));
    }

    private static void Keep(QuadList quads, ReadOnlySpan<UiVertex> whole, params ReadOnlySpan<Line> lines)
    {
        // Reserved once, outside the loop, since stack memory is only given back when the method
        // returns.
        Span<UiVertex> corners = stackalloc UiVertex[Polygon.Capacity];
        Span<UiVertex> spare = stackalloc UiVertex[Polygon.Capacity];
        for (var i = 0; i < whole.Length; i += 4)
        {
            var polygon = new Polygon(corners, spare);
            polygon.Start(whole.Slice(i, 4));
            foreach (var line in lines)
                polygon.Cut(line.Normal, line.Limit);

            polygon.AppendTo(quads);
        }
    }

    private readonly record struct Line(Vector2 Normal, float Limit);
}
