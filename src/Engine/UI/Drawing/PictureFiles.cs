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

            Log.Warning($"There is no icon 'icons/{name}' (PNG or SVG); its place stays empty.");
        }
        catch (Exception exception) when (exception is ContentException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The icon 'icons/{name}' can't be read, its place stays empty: {exception.Message}");
        }

        return null;
    }

    private static Picture? Open(string path)
    {
        if (File.Exists(path + ".svg"))
            return new Picture(VectorPicture.Read(path + ".svg"));

        if (!File.Exists(path + ".png"))
            return null;

        using var file = File.OpenRead(path + ".png");
        using var pixels = TextureFile.Decode(file, SKAlphaType.Premul);
        pixels.SetImmutable();
        return new Picture(SKImage.FromBitmap(pixels));
    }
}
