namespace Engine.UI;

/// <summary>A letter with its place: x from the start of its line, y from the baseline, both in canvas units.</summary>
internal readonly record struct PlacedGlyph(FontFace Face, ushort Id, float X, float Y, float Size, int Span);

/// <param name="Start">The index of its first character.</param>
internal readonly record struct TextLine(int Start, int FirstGlyph, int GlyphCount, float Width);

/// <summary>A text set in lines. Keeps its memory, so that a number may change every frame.</summary>
internal sealed class TextLayout
{
    public List<PlacedGlyph> Glyphs { get; } = [];

    public List<TextLine> Lines { get; } = [];

    public List<TextSpan> Spans { get; } = [];

    public bool IsRightToLeft { get; set; }

    public float Width
    {
        get
        {
            var width = 0f;
            foreach (var line in Lines)
                width = MathF.Max(width, line.Width);

            return width;
        }
    }

    public void Clear()
    {
        Glyphs.Clear();
        Lines.Clear();
    }
}
