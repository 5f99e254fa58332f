using System.Collections.Concurrent;
using Engine.Content;
using SkiaSharp;
using Svg.Skia;

namespace Engine.UI;

/// <summary>The pictures of content/icons, read when first shown and then kept: they are small and come back at other sizes.</summary>
internal static class PictureFiles
{
    private static readonly ConcurrentDictionary<string, Picture?> Known = new();

    /// <summary>Null for a picture that is missing or broken, which is reported once.</summary>
    public static Picture? Get(string name) => Known.GetOrAdd(name, static key => Read(key));

    private static Picture? Read(string name)
    {
        // Names may come from settings and must not lead out of the folder.
        if (name.AsSpan().ContainsAnyExcept(AllowedInNames))
            throw new ArgumentException($"'{name}' is no name of an icon.", nameof(name));

        var path = Path.Combine(ContentIndex.FindFolder(), "icons", name);
        if (File.Exists(path + ".svg") && new SKSvg() is var drawing && drawing.Load(path + ".svg") is { } vector)
            return new Picture(null, vector);

        if (File.Exists(path + ".png") && SKImage.FromEncodedData(path + ".png") is { } pixels)
            return new Picture(pixels.ToRasterImage(ensurePixelData: true), null);

        Log.Warning($"There is no icon '{name}' (PNG or SVG); its place stays empty.");
        return null;
    }

    private static readonly System.Buffers.SearchValues<char> AllowedInNames =
        System.Buffers.SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_");
}

/// <summary>A picture of pixels or of lines.</summary>
internal sealed record Picture(SKImage? Pixels, SKPicture? Vector)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public Vector2 Size => Pixels is not null
        ? new Vector2(Pixels.Width, Pixels.Height)
        : new Vector2(Vector!.CullRect.Width, Vector.CullRect.Height);

    public void Draw(SKCanvas canvas, SKRect area, SKPaint? paint)
    {
        if (Pixels is not null)
        {
            canvas.DrawImage(Pixels, area, Smooth, paint);
            return;
        }

        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / Size.X);
        canvas.DrawPicture(Vector!, paint);
        canvas.Restore();
    }
}
