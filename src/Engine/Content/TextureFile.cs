using Engine.Graphics;
using SkiaSharp;

namespace Engine.Content;

/// <summary>Decodes PNG files. The first row of the picture is v = 0.</summary>
internal static class TextureFile
{
    public static Texture2D Read(ContentFile file)
    {
        using var stream = file.Open();
        using var codec = SKCodec.Create(stream) ?? throw new InvalidDataException("it is no picture.");
        var format = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = new SKBitmap(format);
        var result = codec.GetPixels(format, bitmap.GetPixels());
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"the picture is damaged ({result}).");

        return Texture2D.FromPixels(format.Width, format.Height, bitmap.GetPixelSpan());
    }
}
