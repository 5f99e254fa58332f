/*
 * Draws a picture into any area, from pixels or from recorded vector commands, whichever
 * constructor was used. Pixel pictures keep a list of ever smaller halvings, made on demand by
 * LevelFor and Halve, and draw the one that suits the width on the canvas.
 */
using SkiaSharp;

namespace Engine.UI;

/// <summary>A picture of pixels or of lines.</summary>
internal sealed class Picture
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly List<SKImage> levels = [];
    private readonly SKPicture? vector;

    public Picture(SKImage pixels)
    {
        levels.Add(pixels);
        Size = new Vector2(pixels.Width, pixels.Height);
    }

    public Picture(SKPicture vector)
    {
        this.vector = vector;
        Size = new Vector2(vector.CullRect.Width, vector.CullRect.Height);
    }

    public Vector2 Size { get; }

    public void Draw(SKCanvas canvas, SKRect area, SKPaint? paint)
    {
        if (vector is null)
        {
            // LevelFor may add to the list, so choosing and drawing happen under one lock.
            lock (levels)
                canvas.DrawImage(LevelFor(area.Width * canvas.TotalMatrix.ScaleX), area, Smooth, paint);

            return;
        }

        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // The width alone sets the scale for both axes, so the area should have the picture's
        // proportions.
        canvas.Scale(area.Width / Size.X);
        canvas.DrawPicture(vector, paint);
        canvas.Restore();
    }

    /// <summary>The smallest halving that is still as large as wanted. Skia's own mipmaps are made anew for every drawing.</summary>
    private SKImage LevelFor(float width)
    {
        var level = 0;
        // For 100 wanted pixels, a width of 512 steps to 256 and 128, then stops as 64 would be
        // too few. Widths of 16 or less aren't halved.
        while (levels[level].Width / 2 >= width && levels[level].Width > 16)
        {
            if (++level == levels.Count)
                levels.Add(Halve(levels[^1]));
        }

        return levels[level];
    }

    private static SKImage Halve(SKImage image)
    {
        using var surface = SKSurface.Create(new SKImageInfo(image.Width / 2, image.Height / 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.DrawImage(image, SKRect.Create(image.Width / 2, image.Height / 2), Smooth);
        return surface.Snapshot();
    }
}
