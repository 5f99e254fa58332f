using SkiaSharp;

namespace Engine.UI;

/// <summary>A picture from content/icons (PNG or SVG), named without its ending.</summary>
public sealed record PictureSprite(string Name) : Sprite
{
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
            DrawOutline(canvas, picture, area, ShadowColor.ToSkia(), spread: 0, blur: Shadow * 0.6f, down: Shadow);

        if (Edge > 0)
            DrawOutline(canvas, picture, area, SKColors.White, spread: Edge, blur: 0, down: 0);

        picture.Draw(canvas, area, null);
    }

    private static SKRect Fit(Vector2 size, Vector2 picture)
    {
        var scale = MathF.Min(size.X / picture.X, size.Y / picture.Y);
        var (width, height) = (picture.X * scale, picture.Y * scale);
        return SKRect.Create((size.X - width) / 2, (size.Y - height) / 2, width, height);
    }

    /// <summary>The picture's silhouette in one colour, grown or blurred.</summary>
    private static void DrawOutline(SKCanvas canvas, Picture picture, SKRect area, SKColor color, float spread, float blur, float down)
    {
        using var tint = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
        using var silhouette = SKImageFilter.CreateColorFilter(tint);
        using var shaped = spread > 0
            ? SKImageFilter.CreateDilate(spread, spread, silhouette)
            : SKImageFilter.CreateBlur(blur, blur, silhouette);
        using var paint = new SKPaint { ImageFilter = shaped };
        canvas.Save();
        canvas.Translate(0, down);
        picture.Draw(canvas, area, paint);
        canvas.Restore();
    }
}
