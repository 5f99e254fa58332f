using Engine.UI;
using Game.UI;
using SkiaSharp;

namespace Game.Idle;

/// <summary>A round gauge with the speed in its middle.</summary>
public sealed class SpeedGauge : UiComponent
{
    public const float OpenDegrees = 270;

    private Image ring = null!;

    public Label Speed { get; private set; } = null!;

    public Label Unit { get; private set; } = null!;

    /// <summary>0 to 1.</summary>
    public float Fill
    {
        set => ring.FillAmount = Numbers.Clamp01(value) * OpenDegrees / 360;
    }

    public static SpeedGauge Add(UiRect parent, string name)
    {
        var rect = parent.AddImage(name, new BoxSprite(Theme.Ink with { A = 0.8f }, Theme.Navy with { A = 0.8f }, radius: 128)).Rect;
        rect.Size = new Vector2(256);
        rect.AddImage("Ring", new GaugeRingSprite(IsLit: false)).Rect.Fill(14, 14, 14, 14);
        var ring = rect.AddImage("Lit ring", new GaugeRingSprite(IsLit: true));
        ring.Rect.Fill(14, 14, 14, 14);
        // A little earlier than the ring, so that its round end shows.
        (ring.Fill, ring.FillStartDegrees) = (FillKind.Radial, 218);
        var speed = rect.AddText("Speed", "0", Theme.Text(92));
        speed.Rect.Fill(bottom: 16);
        var unit = rect.AddText("Unit", "km/h", Theme.Text(36));
        unit.Color = Theme.PaleText;
        unit.Rect.Around(128, 190, 140, 44);
        return rect.Object.Add(new SpeedGauge { ring = ring, Speed = speed, Unit = unit });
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
