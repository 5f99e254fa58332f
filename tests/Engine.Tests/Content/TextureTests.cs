/*
 * Writes PNG files made with SkiaSharp into a temporary folder and loads them as Texture2D through
 * a ContentStore, checking row order, exact colours under low alpha, and the errors for damaged
 * files.
 */
using Engine.Content;
using Engine.Graphics;
using SkiaSharp;

namespace Engine.Tests.Content;

public sealed class TextureTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void The_first_row_is_the_top_one_and_glass_keeps_its_colour()
    {
        // Unpremul matters: multiplied by an alpha of 10, red 200 would be stored as 8 and come
        // back as 204.
        using var picture = new SKBitmap(new SKImageInfo(1, 2, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        picture.SetPixel(0, 0, new SKColor(200, 100, 50, 10));
        picture.SetPixel(0, 1, SKColors.Blue);
        // Write takes only text, so it puts an empty file in place, which the PNG bytes then
        // replace.
        folder.Write("textures/glass.png", "");
        File.WriteAllBytes(folder.PathOf("textures/glass.png"), picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());

        var texture = new ContentStore(new ContentIndex(folder)).AddEngineTypes().Load<Texture2D>("glass");

        Assert.Equal((new Color32(200, 100, 50, 10), new Color32(0, 0, 255)), (texture.GetPixel(0, 0), texture.GetPixel(0, 1)));
    }

    [Fact]
    public void A_damaged_picture_is_told_by_name_also_when_only_its_end_is_missing()
    {
        using var picture = new SKBitmap(new SKImageInfo(64, 64));
        picture.Erase(SKColors.Red);
        var whole = picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        folder.Write("textures/broken.png", "no picture").Write("textures/cut.png", "");
        // The first half keeps the PNG's beginning, so decoding can start and runs out of data
        // only later. A partly filled picture must count as a failure too.
        File.WriteAllBytes(folder.PathOf("textures/cut.png"), whole[..(whole.Length / 2)]);
        var content = new ContentStore(new ContentIndex(folder)).AddEngineTypes();

        Assert.Contains("textures/broken.png", Assert.Throws<ContentException>(() => content.Load<Texture2D>("broken")).Message);
        Assert.Contains("textures/cut.png", Assert.Throws<ContentException>(() => content.Load<Texture2D>("cut")).Message);
    }
}
