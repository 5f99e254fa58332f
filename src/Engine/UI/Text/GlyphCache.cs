using SkiaSharp;

namespace Engine.UI;

/// <summary>What of a letter is painted: its face, or the edge and hard shadow behind it (in pixels).</summary>
internal readonly record struct GlyphLook(float Outline, float Drop)
{
    public static readonly GlyphLook Face;
}

/// <summary>A painted letter: its pixels, and where their lower left corner lies from the letter's place on the baseline.</summary>
internal readonly record struct GlyphPixels(AtlasRegion Region, Vector2 Corner);

/// <summary>Letters painted once for each size and look, in white, to be coloured when drawn.</summary>
internal sealed class GlyphCache(Atlas atlas)
{
    /// <summary>Small letters are painted for each quarter of a pixel, or words would look unevenly spaced.</summary>
    private const int Fractions = 4;
    private const float SmallType = 48;

    private readonly Dictionary<Key, GlyphPixels> painted = [];

    public void Clear() => painted.Clear();

    /// <summary>Splits a place into the whole pixel to draw at and the fraction to paint for.</summary>
    public static float SplitPlace(float x, float size, out byte fraction)
    {
        if (size > SmallType)
        {
            fraction = 0;
            return MathF.Round(x);
        }

        var steps = (int)MathF.Round(x * Fractions);
        fraction = (byte)(steps & (Fractions - 1));
        return (steps - fraction) / Fractions;
    }

    public GlyphPixels Get(FontFace face, ushort glyph, float size, byte fraction, GlyphLook look)
    {
        var key = new Key(face, glyph, size, fraction, look);
        if (!painted.TryGetValue(key, out var pixels))
            painted.Add(key, pixels = Paint(key));

        return pixels;
    }

    private GlyphPixels Paint(in Key key)
    {
        using var font = new SKFont(key.Face.Typeface, key.Size) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        var path = font.GetGlyphPath(key.Glyph);
        if (path is null || path.IsEmpty)
        {
            path?.Dispose();
            return default;
        }

        var bounds = path.TightBounds;
        var (outline, drop) = (key.Look.Outline, key.Look.Drop);
        var shift = key.Fraction / (float)Fractions;
        var left = (int)MathF.Floor(bounds.Left + shift - outline) - 1;
        var top = (int)MathF.Floor(bounds.Top - outline) - 1;
        var width = (int)MathF.Ceiling(bounds.Right + shift + outline) + 1 - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + outline + drop) + 1 - top;
        var region = atlas.Add(width, height, canvas =>
        {
            canvas.Translate(shift - left, -top);
            using (path)
                Draw(canvas, path, outline, drop);
        });
        return new GlyphPixels(region, new Vector2(left, -top - height));
    }

    private static void Draw(SKCanvas canvas, SKPath path, float outline, float drop)
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        if (outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = outline * 2;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }

        canvas.DrawPath(path, paint);
        // The shadow is as hard as the edge: copies so close that no notch shows between them.
        var copies = (int)MathF.Ceiling(drop / MathF.Max(1, outline));
        for (var i = 0; i < copies; i++)
        {
            canvas.Translate(0, drop / copies);
            canvas.DrawPath(path, paint);
        }
    }

    private readonly record struct Key(FontFace Face, ushort Glyph, float Size, byte Fraction, GlyphLook Look);
}
