namespace Engine.UI;

/// <summary>The quads of one graphic, in window pixels as seen from its pivot.</summary>
public sealed class UiMesh
{
    private UserInterface? ui;

    /// <summary>Pixels in a canvas unit.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>The rectangle to draw in, its edges on whole pixels.</summary>
    public Rect Box { get; private set; }

    internal QuadList Quads { get; } = new();

    internal int Revision { get; private set; } = -1;

    internal GlyphCache Glyphs => ui!.Glyphs;

    /// <summary>An area that runs from one colour to another, top to bottom.</summary>
    public void Add(Rect area, Color top, Color bottom)
    {
        var white = ui!.Sprites.White;
        Quads.Begin(white.Page);
        Quads.Add(area, white.Uv(1, 1, 1, 1), UiVertex.Premultiply(top), UiVertex.Premultiply(bottom));
    }

    /// <summary>A sprite over an area, with its overhang around.</summary>
    public void Add(Sprite sprite, Rect area, Color color)
    {
        var (width, height) = ((int)MathF.Round(area.Width), (int)MathF.Round(area.Height));
        if (width <= 0 || height <= 0)
            return;

        var pixels = ui!.Sprites.Get(sprite, width, height, PixelsPerUnit);
        Quads.Begin(pixels.Region.Page);
        Span<SlicePiece> columns = stackalloc SlicePiece[3];
        Span<SlicePiece> rows = stackalloc SlicePiece[3];
        columns = columns[..pixels.Columns.GetPieces(pixels.Margin.Left, pixels.Margin.Right, columns)];
        rows = rows[..pixels.Rows.GetPieces(pixels.Margin.Top, pixels.Margin.Bottom, rows)];
        var tint = UiVertex.Premultiply(color);
        foreach (var row in rows)
        {
            foreach (var column in columns)
                AddPiece(pixels, column, row, area, tint);
        }
    }

    /// <summary>
    /// A sprite around a point, turned clockwise; it needs a natural size. All such copies share the pixels of the sprite's natural size, so that
    /// many of them may grow and turn at no cost.
    /// </summary>
    /// <param name="openness">The share of its height that shows while it turns over.</param>
    public void Add(Sprite sprite, Vector2 center, float size, float degrees, Color color, float openness = 1)
    {
        var natural = sprite.Size * PixelsPerUnit;
        var (width, height) = (Math.Max(1, (int)natural.X), Math.Max(1, (int)natural.Y));
        var pixels = ui!.Sprites.GetWhole(sprite, width, height, PixelsPerUnit);
        Quads.Begin(pixels.Region.Page);
        var scale = size / width;
        var (left, top) = ((-width / 2f) - pixels.Margin.Left, (height / 2f) + pixels.Margin.Top);
        var area = new Rect(
            left * scale,
            ((-height / 2f) - pixels.Margin.Bottom) * scale,
            ((width / 2f) + pixels.Margin.Right - left) * scale,
            (top + (height / 2f) + pixels.Margin.Bottom) * scale);
        var start = Quads.Count;
        var tint = UiVertex.Premultiply(color);
        Quads.Add(area, pixels.Region.Uv(), tint, tint);
        var turn = Matrix3x2.CreateScale(1, openness)
            * Matrix3x2.CreateRotation(-float.DegreesToRadians(degrees)) * Matrix3x2.CreateTranslation(center);
        foreach (ref var vertex in Quads.Vertices[start..])
            vertex.Position = Vector2.Transform(vertex.Position, turn);
    }

    internal void Begin(UserInterface owner, Rect box)
    {
        ui = owner;
        Revision = owner.Revision;
        PixelsPerUnit = owner.PaintedScale;
        var (x, y) = (MathF.Round(box.X * PixelsPerUnit), MathF.Round(box.Y * PixelsPerUnit));
        Box = new Rect(x, y, MathF.Round(box.Width * PixelsPerUnit), MathF.Round(box.Height * PixelsPerUnit));
        Quads.Clear();
    }

    private void AddPiece(in SpritePixels pixels, in SlicePiece column, in SlicePiece row, Rect area, Color32 tint)
    {
        var place = new Rect(area.X + column.From, area.Top - row.To, column.To - column.From, row.To - row.From);
        var scale = pixels.Reduction;
        var uv = pixels.Region.Uv(
            column.PixelFrom * scale, row.PixelFrom * scale, (column.PixelTo - column.PixelFrom) * scale, (row.PixelTo - row.PixelFrom) * scale);
        Quads.Add(place, uv, tint, tint);
    }
}
