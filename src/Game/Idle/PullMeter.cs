using Engine.UI;
using Game.UI;
using Kestrun.Whirlix;
using SkiaSharp;

namespace Game.Idle;

/// <summary>An arch over the launcher that fills while it is pulled, with the percent above it.</summary>
public sealed class PullMeter : UiComponent, ILateUpdate
{
    private const float Size = 1040;

    private Image fill = null!;
    private Label label = null!;
    private WhirlixLauncherController? launcher;

    /// <summary>0 to 100.</summary>
    public float Percent
    {
        set
        {
            label.SetIntText("", Figures.Whole(value), "%");
            // The round foot of the arch lies before its start, so nothing pulled would still show a little.
            fill.FillAmount = value <= 0 ? 0 : float.Lerp(PullArchSprite.Start, PullArchSprite.End, value / 100);
        }
    }

    public static PullMeter Add(UiRect parent)
    {
        var meter = parent.NewChild("Pull meter").Fill();
        AddArch(meter, isLit: false);
        var fill = AddArch(meter, isLit: true);
        (fill.Fill, fill.FillStartDegrees) = (FillKind.Radial, 180);
        var label = meter.AddText("Percent", "", Theme.Display(148, Theme.Gold));
        label.Rect.Around(540, 284, 480, 170);
        return meter.Object.Add(new PullMeter { fill = fill, label = label, Percent = 0 });
    }

    public void LateUpdate()
    {
        // What was pulled still stands there while the launcher throws.
        if (launcher.Exists())
            Percent = launcher.ChargePercent;
    }

    protected override void OnEnabled() => launcher = World.FindFirst<WhirlixLauncherController>();

    private static Image AddArch(UiRect meter, bool isLit)
    {
        var arch = meter.AddImage(isLit ? "Lit arch" : "Arch", new PullArchSprite(isLit, Size));
        arch.Rect.Around(540, 868, Size, Size);
        // Its part of the circle lies a little to the right.
        arch.Transform.LocalRotation = Rotations.FromEuler(0, 0, 1.8f);
        return arch;
    }
}

/// <summary>A part of a circle, clockwise from its foot: dark, or running from green to red.</summary>
public sealed record PullArchSprite : Sprite
{
    public const float Start = 0.3f;
    public const float End = 0.71f;

    private const float Width = 54;
    private const float Edge = 6;

    /// <summary>Skia counts from the right, the fractions from below.</summary>
    private const float StartDegrees = 90 + (360 * Start);

    private const float SweepDegrees = 360 * (End - Start);

    private static readonly SKColor[] Heat =
        [new(0x37, 0xE0, 0x6B), new(0xC8, 0xE8, 0x2A), new(0xFF, 0xD2, 0x1F), new(0xFF, 0x8A, 0x1A), new(0xFF, 0x2D, 0x46)];

    /// <param name="size">Of the whole circle. Its lower half stays empty, so it is left out.</param>
    public PullArchSprite(bool isLit, float size) => (IsLit, Overhang) = (isLit, new Padding(Left: 0, Right: 0, Top: 0, Bottom: -size / 2));

    public bool IsLit { get; }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var arch = SKRect.Create(Width, Width, size.X - (2 * Width), size.Y - (2 * Width));
        if (!IsLit)
        {
            Draw(canvas, arch, Width + (2 * Edge), Theme.Navy.ToSkia());
            Draw(canvas, arch, Width, new SKColor(0x3A, 0x4B, 0x8F));
            return;
        }

        // The colours begin a little before the arch, or its round end would take the last one.
        const float early = 8;
        var center = new SKPoint(size.X / 2, size.Y / 2);
        var turn = SKMatrix.CreateRotationDegrees(StartDegrees - early, center.X, center.Y);
        using var heat = SKShader.CreateSweepGradient(center, Heat, null, SKShaderTileMode.Clamp, early, early + SweepDegrees, turn);
        Draw(canvas, arch, Width - 14, SKColors.White, heat);
        Draw(canvas, SKRect.Inflate(arch, 10, 10), 9, SKColors.White.WithAlpha(110));
    }

    private static void Draw(SKCanvas canvas, SKRect circle, float width, SKColor color, SKShader? shader = null)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeCap = SKStrokeCap.Round,
            StrokeWidth = width,
            Color = color,
            Shader = shader,
        };
        canvas.DrawArc(circle, StartDegrees, SweepDegrees, useCenter: false, paint);
    }
}
