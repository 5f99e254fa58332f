using SkiaSharp;

namespace Engine.UI;

/// <summary>A picture from content/icons (PNG or SVG), named without its ending.</summary>
public sealed record PictureSprite : Sprite
{
    private static readonly byte[] Unchanged = MakeTable(static value => value);
    private static readonly byte[] HardAlpha = MakeTable(static value => (value - 18) * 9);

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
            DrawOutline(canvas, picture, area, ShadowColor.ToSkia(), Shadow * 0.6f, Shadow, isHard: false);

        if (Edge > 0)
            DrawOutline(canvas, picture, area, SKColors.White, Edge * 0.5f, down: 0, isHard: true);

        picture.Draw(canvas, area, null);
    }

    private static SKRect Fit(Vector2 size, Vector2 picture)
    {
        var scale = MathF.Min(size.X / picture.X, size.Y / picture.Y);
        var (width, height) = (picture.X * scale, picture.Y * scale);
        return SKRect.Create((size.X - width) / 2, (size.Y - height) / 2, width, height);
    }

    /// <summary>The picture's silhouette in one colour, blurred; hardened again it is an even border.</summary>
    private static void DrawOutline(SKCanvas canvas, Picture picture, SKRect area, SKColor color, float blur, float down, bool isHard)
    {
        using var tint = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
        using var silhouette = SKImageFilter.CreateColorFilter(tint);
        using var blurred = SKImageFilter.CreateBlur(blur, blur, silhouette);
        using var harden = SKColorFilter.CreateTable(HardAlpha, Unchanged, Unchanged, Unchanged);
        using var hardened = SKImageFilter.CreateColorFilter(harden, blurred);
        using var paint = new SKPaint { ImageFilter = isHard ? hardened : blurred };
        canvas.Save();
        canvas.Translate(0, down);
        picture.Draw(canvas, area, paint);
        canvas.Restore();
    }

    private static byte[] MakeTable(Func<int, int> value)
    {
        var table = new byte[256];
        for (var i = 0; i < table.Length; i++)
            table[i] = (byte)Math.Clamp(value(i), 0, 255);

        return table;
    }
}
