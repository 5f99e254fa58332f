/*
 * Paints a piece of awning 244 wide whose pattern repeats, so that copies placed side by side join
 * up. Paint works from back to front: a blurred shade, a navy rim, the strips, then a dark band
 * where the straight part ends. All of them share the coordinates of the sprite's left edge and
 * run past both edges.
 */
using Engine.UI;
using Game.UI;
using SkiaSharp;

namespace UI.Screens;

/// <summary>Two strips of an awning, a red one between halves of white ones. Side by side they cover any width.</summary>
public sealed record AwningSprite : Sprite
{
    /// <summary>
    /// One whole red strip of 122 and two white halves of 61.
    /// </summary>
    public const float Width = 244;
    public const float Height = 190;

    private const float Strip = Width / 2;
    private const float Straight = 87;
    private const float Rim = 8;

    private static readonly Color Shade = Theme.Ink with { A = 0.4f };

    /// <summary>Over its neighbours, or seams would show while the screen moves.</summary>
    public AwningSprite() => (Size, Overhang) = (new Vector2(Width, Height), new Padding(Left: 1, Right: 1, Top: 0, Bottom: 0));

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9);
        using var shade = new SKPaint { IsAntialias = true, Color = Shade.ToSkia(), MaskFilter = soft };
        using var rim = new SKPaint { IsAntialias = true, Color = Theme.Navy.ToSkia() };
        canvas.Save();
        // The shade is cut at the sprite's box, or its blur would fall on the neighbours and
        // darken them at the seams.
        canvas.ClipRect(SKRect.Create(size.X, size.Y));
        PaintStrips(canvas, shade, grow: 0, down: 12);
        canvas.Restore();
        // The rim goes beneath the strips. Its circles have a radius of 69 against their 61, so 8
        // of it stay visible below the scallops.
        PaintStrips(canvas, rim, Rim, down: 0);
        PaintStrip(canvas, 0, Color.White, Color.FromHex("E4EDFB"));
        PaintStrip(canvas, 2, Color.White, Color.FromHex("E4EDFB"));
        PaintStrip(canvas, 1, Tone.Red.Top, Tone.Red.Bottom);
        canvas.FillBox(SKRect.Create(-Strip, Straight - 8, Width * 2, 8), 0, Theme.Ink with { A = 0.14f });
    }

    /// <summary>The outline of them all.</summary>
    private static void PaintStrips(SKCanvas canvas, SKPaint paint, float grow, float down)
    {
        canvas.DrawRect(SKRect.Create(-Strip, down, Width * 2, Straight), paint);
        // Centres run from -122 to 366, one strip beyond each edge, so the blur at the edges looks
        // as it does in the middle.
        for (var i = -1; i <= 3; i++)
            canvas.DrawCircle(i * Strip, Straight + down, (Strip / 2) + grow, paint);
    }

    /// <param name="place">Of its middle, in strips from the left edge.</param>
    private static void PaintStrip(SKCanvas canvas, int place, Color light, Color dark)
    {
        // The gradient spans the scallop too: 87 + 61 = 148, with its lightest point at 0.62 of
        // that, about 92.
        var (x, end) = (place * Strip, Straight + (Strip / 2));
        using var gradient = SKShader.CreateLinearGradient(
            new SKPoint(0, 0), new SKPoint(0, end), [dark.ToSkia(), light.ToSkia(), dark.ToSkia()], [0, 0.62f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = gradient };
        canvas.DrawRect(SKRect.Create(x - (Strip / 2), 0, Strip, Straight), paint);
        canvas.DrawCircle(x, Straight, Strip / 2, paint);
    }
}
