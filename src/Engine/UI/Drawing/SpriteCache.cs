using SkiaSharp;

namespace Engine.UI;

/// <summary>Paints sprites for the sizes at which they are shown, and remembers them.</summary>
internal sealed class SpriteCache(Atlas atlas)
{
    private const int LargestSide = Atlas.PageSize - 8;

    private readonly Dictionary<(Sprite Sprite, int Width, int Height), SpritePixels> painted = [];
    private AtlasRegion? white;

    /// <summary>Plain white, for areas of one colour.</summary>
    public AtlasRegion White => white ??= atlas.Add(3, 3, static canvas => canvas.Clear(SKColors.White));

    public void Clear()
    {
        painted.Clear();
        white = null;
    }

    /// <summary>The pixels for a rectangle of this size; stretched parts are left out of them.</summary>
    public SpritePixels Get(Sprite sprite, int width, int height, float pixelsPerUnit)
    {
        var columns = Slices.Of(sprite.ColumnSlices, width, pixelsPerUnit);
        var rows = Slices.Of(sprite.RowSlices, height, pixelsPerUnit);
        return Get(sprite, columns, rows, pixelsPerUnit);
    }

    /// <summary>The pixels with nothing left out.</summary>
    public SpritePixels GetWhole(Sprite sprite, int width, int height, float pixelsPerUnit) =>
        Get(sprite, new Slices(width, 0, 0), new Slices(height, 0, 0), pixelsPerUnit);

    private SpritePixels Get(Sprite sprite, Slices columns, Slices rows, float pixelsPerUnit)
    {
        var key = (sprite, columns.Painted, rows.Painted);
        if (!painted.TryGetValue(key, out var pixels))
        {
            pixels = Paint(sprite, columns, rows, pixelsPerUnit);
            painted.Add(key, pixels);
        }

        return pixels with { Columns = columns, Rows = rows };
    }

    private SpritePixels Paint(Sprite sprite, Slices columns, Slices rows, float scale)
    {
        var over = sprite.Overhang;
        var margin = new Padding(
            MathF.Ceiling(over.Left * scale), MathF.Ceiling(over.Right * scale), MathF.Ceiling(over.Top * scale), MathF.Ceiling(over.Bottom * scale));
        var width = columns.Painted + (int)margin.Along(Axis.Horizontal);
        var height = rows.Painted + (int)margin.Along(Axis.Vertical);
        // What is larger than a page is painted smaller and stretched.
        var reduction = MathF.Min(sprite.Detail, LargestSide / (float)Math.Max(width, height));
        (width, height) = ((int)MathF.Ceiling(width * reduction), (int)MathF.Ceiling(height * reduction));
        var region = atlas.Add(width, height, canvas =>
        {
            canvas.Scale(reduction);
            canvas.Translate(margin.Left, margin.Top);
            canvas.Scale(scale);
            sprite.Paint(canvas, new Vector2(columns.Painted, rows.Painted) / scale);
        });
        return new SpritePixels(region, margin, columns, rows, reduction);
    }
}

/// <summary>A painted sprite with the pixels around its rectangle and the cuts for stretching.</summary>
internal readonly record struct SpritePixels(AtlasRegion Region, Padding Margin, Slices Columns, Slices Rows, float Reduction);

/// <summary>How one axis is divided: a fixed start and end, and between them what is stretched.</summary>
internal readonly record struct Slices(int Length, int Start, int End)
{
    /// <summary>Two equal rows of pixels stand for everything that is stretched.</summary>
    private const int Stretched = 2;

    public bool IsCut => Start + End > 0;

    /// <summary>How many pixels are painted.</summary>
    public int Painted => IsCut ? Start + End + Stretched : Length;

    public static Slices Of((float Start, float End)? edges, int length, float pixelsPerUnit)
    {
        if (edges is not { } units)
            return new Slices(length, 0, 0);

        var start = (int)MathF.Ceiling(units.Start * pixelsPerUnit);
        var end = (int)MathF.Ceiling(units.End * pixelsPerUnit);
        return start + end + Stretched < length ? new Slices(length, start, end) : new Slices(length, 0, 0);
    }

    /// <summary>The pieces: where they lie in the rectangle and which pixels they show, overhang included.</summary>
    public int GetPieces(float before, float after, Span<SlicePiece> pieces)
    {
        if (!IsCut)
        {
            pieces[0] = new SlicePiece(-before, Length + after, 0, before + Length + after);
            return 1;
        }

        pieces[0] = new SlicePiece(-before, Start, 0, before + Start);
        pieces[1] = new SlicePiece(Start, Length - End, before + Start + 0.5f, before + Start + 1.5f);
        pieces[2] = new SlicePiece(Length - End, Length + after, before + Start + Stretched, before + Start + Stretched + End + after);
        return 3;
    }
}

internal readonly record struct SlicePiece(float From, float To, float PixelFrom, float PixelTo);
