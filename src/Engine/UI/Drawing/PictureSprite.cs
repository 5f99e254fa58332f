using SkiaSharp;

namespace Engine.UI;

/// <summary>A picture from content/icons (PNG or SVG), named without its ending.</summary>
public sealed record PictureSprite : Sprite
{
    private static readonly byte[] Unchanged = MakeTable(0, 255);

    public PictureSprite(string name) => (Name, Size) = (name, new Vector2(100));

    public string Name { get; }

    /// <summary>Width of a white border round the picture's outline, as on a sticker.</summary>
    public float Edge { get; init; }

    /// <summary>Reach of a soft shadow below it.</summary>
    public float Shadow { get; init; }

    /// <summary>Colour of the shadow.</summary>
    public Color ShadowColor { get; init; } = new(0.08f, 0.11f, 0.28f, 0.45f);

    protected internal override void Paint(SKCanvas canvas, Vector2 size)
    {
        if (PictureFiles.Get(Name) is not { } picture)
            return;

        var area = Fit(size, picture.Size);
        if (Shadow > 0)
        {
            using var soft = Blur(ShadowColor, Shadow * 0.6f);
            DrawFiltered(canvas, picture, area, soft, Shadow);
        }

        if (Edge > 0)
            DrawEdge(canvas, picture, area);

        picture.Draw(canvas, area, null);
    }

    private static SKRect Fit(Vector2 size, Vector2 picture)
    {
        var scale = MathF.Min(size.X / picture.X, size.Y / picture.Y);
        var (width, height) = (picture.X * scale, picture.Y * scale);
        return SKRect.Create((size.X - width) / 2, (size.Y - height) / 2, width, height);
    }

    /// <summary>The picture's silhouette in one colour, blurred.</summary>
    private static SKImageFilter Blur(Color color, float reach)
    {
        using var tint = SKColorFilter.CreateBlendMode(color.ToSkia(), SKBlendMode.SrcIn);
        using var silhouette = SKImageFilter.CreateColorFilter(tint);
        return SKImageFilter.CreateBlur(reach, reach, silhouette);
    }

    private static void DrawFiltered(SKCanvas canvas, Picture picture, SKRect area, SKImageFilter filter, float down)
    {
        using var paint = new SKPaint { ImageFilter = filter };
        canvas.Save();
        canvas.Translate(0, down);
        picture.Draw(canvas, area, paint);
        canvas.Restore();
    }

    private static byte[] MakeTable(float from, float to)
    {
        var table = new byte[256];
        for (var i = 0; i < table.Length; i++)
            table[i] = (byte)Math.Clamp((i - from) * 255 / (to - from), 0, 255);

        return table;
    }

    /// <summary>
    /// A blur gets fainter with the distance from the outline. Cut where it has the strength of the edge's distance, over the
    /// width of a pixel, it is an even border at every size.
    /// </summary>
    private void DrawEdge(SKCanvas canvas, Picture picture, SKRect area)
    {
        var scale = canvas.TotalMatrix.ScaleX;
        var blur = MathF.Max(Edge * 0.5f, 1 / scale);
        using var soft = Blur(Color.White, blur);
        using var cut = SKColorFilter.CreateTable(MakeTable(StrengthAt(0.5f), StrengthAt(-0.5f)), Unchanged, Unchanged, Unchanged);
        using var hard = SKImageFilter.CreateColorFilter(cut, soft);
        DrawFiltered(canvas, picture, area, hard, down: 0);

        float StrengthAt(float pixels) => 255 / (1 + MathF.Exp(1.702f * ((Edge * 0.6f) + (pixels / scale)) / blur));
    }
}
