using Engine.Graphics;
using SkiaSharp;

namespace Engine.Content;

/// <summary>Decodes PNG files.</summary>
internal static class TextureFile
{
    /// <summary>The first row of the picture is v = 0.</summary>
    public static Texture2D Read(ContentFile file)
    {
        using var stream = file.Open();
        using var bitmap = Decode(stream, SKAlphaType.Unpremul);
        return Texture2D.FromPixels(bitmap.Width, bitmap.Height, bitmap.GetPixelSpan());
    }

    /// <summary>Throws an <see cref="InvalidDataException"/> for a damaged picture, also when only its end is missing.</summary>
    public static SKBitmap Decode(Stream stream, SKAlphaType alpha)
    {
        using var codec = SKCodec.Create(stream) ?? throw new InvalidDataException("it is no picture.");
        var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, alpha));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result == SKCodecResult.Success)
            return bitmap;

        bitmap.Dispose();
        throw new InvalidDataException($"the picture is damaged ({result}).");
    }
}
