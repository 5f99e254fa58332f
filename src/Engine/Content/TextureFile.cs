using Engine.Graphics;
using SkiaSharp;

namespace Engine.Content;

/// <summary>Decodes PNG files.</summary>
public static class TextureFile
{
    /// <summary>
    /// The first row of the picture is v = 0. Throws an <see cref="InvalidDataException"/> for one that is damaged, or has more pixels than it may.
    /// </summary>
    public static Texture2D Read(ContentFile file, int mostPixels = int.MaxValue)
    {
        using var stream = file.Open();
        using var bitmap = Decode(stream, SKAlphaType.Unpremul, mostPixels);
        return Texture2D.FromPixels(bitmap.Width, bitmap.Height, bitmap.GetPixelSpan());
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> for a damaged picture, also when only its end is missing.</summary>
    internal static SKBitmap Decode(Stream stream, SKAlphaType alpha, int mostPixels = int.MaxValue)
    {
        using var codec = SKCodec.Create(stream) ?? throw new InvalidDataException("it is no picture.");
        if ((long)codec.Info.Width * codec.Info.Height > mostPixels)
            throw new InvalidDataException($"it has {codec.Info.Width} x {codec.Info.Height} pixels, but may have only {mostPixels} in all.");

        var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, alpha));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result == SKCodecResult.Success)
            return bitmap;

        bitmap.Dispose();
        throw new InvalidDataException($"the picture is damaged ({result}).");
    }
}
