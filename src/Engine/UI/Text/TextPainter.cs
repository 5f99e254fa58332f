/*
 * Places the letters of a finished layout in the mesh's box and adds them as textured quads. An
 * outline or drop calls for a first pass with edges; the pass with faces follows. Both take the
 * same path: canvas units become pixels, the glyph cache supplies each letter's picture, and its
 * atlas region goes to the mesh's quads.
 */
namespace Engine.UI;

/// <summary>Turns a text set in lines into quads: all edges first, so that no letter's edge covers its neighbour.</summary>
internal readonly ref struct TextPainter(UiMesh mesh, TextStyle style, TextLayout layout, float size)
{
    private readonly float scale = mesh.PixelsPerUnit;

    public void Paint(Vector2 alignment, Color color)
    {
        // Alignment 0 means the side where reading starts, so right-to-left text mirrors it: 0
        // becomes 1, 0.5 stays.
        if (layout.IsRightToLeft)
            alignment.X = 1 - alignment.X;

        if (style.Outline > 0 || style.Drop > 0)
            PaintLines(alignment, color, isFace: false);

        PaintLines(alignment, color, isFace: true);
    }

    private void PaintLines(Vector2 alignment, Color color, bool isFace)
    {
        var box = mesh.Box;
        var lineHeight = size * style.LineHeight * scale;
        var (ascent, descent) = style.Font.Main.Metrics;
        // Negative when the lines are taller than the box. With a box of 100 and two lines of 30,
        // 40 are free, and alignment 0.5 lowers the first line by 20.
        var free = box.Height - (lineHeight * layout.Lines.Count);
        // Half of a larger line distance belongs above the letters.
        var firstBaseline = box.Top - (free * (1 - alignment.Y)) - ((lineHeight + ((ascent - descent) * size * scale)) / 2);
        for (var i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            // The baseline is rounded once for the whole line, so that its letters share a pixel
            // row; x keeps its fraction for the glyph cache.
            var start = new Vector2(
                box.X + ((box.Width - (line.Width * scale)) * alignment.X), MathF.Round(firstBaseline - (lineHeight * i)));
            for (var j = line.FirstGlyph; j < line.FirstGlyph + line.GlyphCount; j++)
                PaintGlyph(layout.Glyphs[j], start, color, isFace);
        }
    }

    private void PaintGlyph(in PlacedGlyph glyph, Vector2 start, Color color, bool isFace)
    {
        var pixelSize = glyph.Size * scale;
        var x = GlyphCache.SplitPlace(start.X + (glyph.X * scale), pixelSize, out var fraction);
        // Edges follow the letter's own size: a span at 200% gets twice the outline.
        var look = isFace ? GlyphLook.Face : new GlyphLook(style.Outline * pixelSize, style.Drop * pixelSize);
        var pixels = mesh.Glyphs.Get(glyph.Face, glyph.Id, pixelSize, fraction, look);
        if (pixels.Region.Page is null)
            return;

        mesh.Quads.Begin(pixels.Region.Page);
        var corner = new Vector2(x, start.Y + MathF.Round(glyph.Y * scale)) + pixels.Corner;
        var area = new Rect(corner.X, corner.Y, pixels.Region.Pixels.Width, pixels.Region.Pixels.Height);
        var span = layout.Spans.Count > 0 ? layout.Spans[glyph.Span] : TextSpan.Plain;
        var alpha = color.A * span.Alpha;
        // Edges take only alpha from the tint, and a span's own colour switches the gradient off.
        if (!isFace)
            AddPlain(area, pixels.Region, style.EdgeColor with { A = style.EdgeColor.A * alpha });
        else if (span.Color is null && style.BottomColor is { } bottom)
            AddGradient(area, pixels.Region, start.Y, style.Color * (color with { A = alpha }), bottom * (color with { A = alpha }));
        else
            AddPlain(area, pixels.Region, (span.Color ?? style.Color) * (color with { A = alpha }));
    }

    private void AddPlain(Rect area, in AtlasRegion region, Color color)
    {
        var vertex = UiVertex.Premultiply(color);
        mesh.Quads.Add(area, region.Uv(), vertex, vertex);
    }

    /// <summary>The colour changes over the middle half of a capital's height, above and below it is even.</summary>
    private void AddGradient(Rect area, in AtlasRegion region, float baseline, Color top, Color bottom)
    {
        // Uses the text's size, not the letter's, so that colours change at one height along a
        // line: for capitals of 40 pixels on a baseline at 100, between 110 and 130.
        var capital = style.Font.Main.CapitalHeight * size * scale;
        var upper = Math.Clamp(baseline + (capital * 0.75f), area.Y, area.Top);
        var lower = Math.Clamp(baseline + (capital * 0.25f), area.Y, area.Top);
        AddBand(area, region, area.Top, upper, top, top);
        // Shades belong to the clamped heights: with those numbers, a letter whose top is at 120
        // starts half way between the colours.
        AddBand(area, region, upper, lower, At(upper), At(lower));
        AddBand(area, region, lower, area.Y, bottom, bottom);

        Color At(float y) => Color.Lerp(bottom, top, (y - baseline - (capital * 0.25f)) / (capital * 0.5f));
    }

    private void AddBand(Rect area, in AtlasRegion region, float from, float to, Color top, Color bottom)
    {
        // Clamping leaves a band without height where the letter does not reach it.
        if (from <= to)
            return;

        mesh.Quads.Add(
            new Rect(area.X, to, area.Width, from - to),
            region.Uv(0, area.Top - from, area.Width, from - to),
            UiVertex.Premultiply(top),
            UiVertex.Premultiply(bottom));
    }
}
