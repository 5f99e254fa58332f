using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>The end of a ribbon, cut out like a swallow's tail; it points to the right.</summary>
public sealed record RibbonTailSprite(Tone Tone) : Sprite
{
    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        Fill(canvas, size, 0, Theme.Navy);
        Fill(canvas, size, 8, Tone.Lip);
    }

    private static void Fill(SKCanvas canvas, Vector2 size, float inset, Color color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color.ToSkia() };
        // The slanted edges need a little more than the inset to keep the outline even.
        var (right, notch) = (size.X - (inset * 1.75f), size.X - 38 - (inset * 1.25f));
        using var builder = new SKPathBuilder();
        builder.AddPoly([new(0, inset), new(right, inset), new(notch, size.Y / 2), new(right, size.Y - inset), new(0, size.Y - inset)], close: true);
        using var path = builder.Detach();
        canvas.DrawPath(path, paint);
    }
}

/// <summary>The ring of the speed gauge, open at the bottom: dark, or running from green to red.</summary>
public sealed record GaugeRingSprite(bool IsLit) : Sprite
{
    private const float Width = 24;

    /// <summary>Clockwise from the right.</summary>
    private const float StartDegrees = 135;

    private static readonly SKColor[] Heat = [new(0x37, 0xE0, 0x6B), new(0xFF, 0xD2, 0x1F), new(0xFF, 0x7A, 0x1A), new(0xFF, 0x2D, 0x46)];

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        // The colours begin a little before the ring, or its round end would take the last one.
        var (center, early) = (new SKPoint(size.X / 2, size.Y / 2), 10);
        var turn = SKMatrix.CreateRotationDegrees(StartDegrees - early, center.X, center.Y);
        using var heat = SKShader.CreateSweepGradient(center, Heat, null, SKShaderTileMode.Clamp, early, early + SpeedGauge.OpenDegrees, turn);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = Width,
            StrokeCap = SKStrokeCap.Round,
            Color = new SKColor(0x3A, 0x4B, 0x8F),
            Shader = IsLit ? heat : null,
        };
        var inset = Width / 2;
        canvas.DrawArc(SKRect.Create(inset, inset, size.X - Width, size.Y - Width), StartDegrees, SpeedGauge.OpenDegrees, useCenter: false, paint);
    }
}
