using System.Buffers;
using System.Collections.Concurrent;
using Engine.Content;
using SkiaSharp;

namespace Engine.UI;

/// <summary>The pictures of content/icons, read when first shown and then kept: they are small and come back at other sizes.</summary>
internal static class PictureFiles
{
    private static readonly SearchValues<char> AllowedInNames =
        SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_");

    private static readonly ConcurrentDictionary<string, Picture?> Known = new();

    /// <summary>Null for a picture that is missing or broken, which is reported once.</summary>
    public static Picture? Get(string name) => Known.GetOrAdd(name, static key => Read(key));

    private static Picture? Read(string name)
    {
        // Names may come from settings and must not lead out of the folder.
        if (name.AsSpan().ContainsAnyExcept(AllowedInNames))
            throw new ArgumentException($"'{name}' is no name of an icon.", nameof(name));

        try
        {
            if (Open(Path.Combine(ContentIndex.FindFolder(), "icons", name)) is { } picture)
                return picture;

            Log.Warning($"There is no icon '{name}' (PNG or SVG); its place stays empty.");
        }
        catch (ContentException exception)
        {
            Log.Error($"The icon '{name}' can't be read; its place stays empty.", exception);
        }

        return null;
    }

    private static Picture? Open(string path)
    {
        if (File.Exists(path + ".svg"))
            return new Picture(VectorPicture.Read(path + ".svg"));

        if (File.Exists(path + ".png") && SKImage.FromEncodedData(path + ".png") is { } pixels)
            return new Picture(pixels.ToRasterImage(ensurePixelData: true));

        return null;
    }
}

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
            lock (levels)
                canvas.DrawImage(LevelFor(area.Width * canvas.TotalMatrix.ScaleX), area, Smooth, paint);

            return;
        }

        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / Size.X);
        canvas.DrawPicture(vector, paint);
        canvas.Restore();
    }

    /// <summary>The smallest halving that is still as large as wanted. Skia's own mipmaps are made anew for every drawing.</summary>
    private SKImage LevelFor(float width)
    {
        var level = 0;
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
