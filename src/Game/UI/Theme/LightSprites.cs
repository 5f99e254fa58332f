using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>Beams that run out from the middle and fade towards the edge, behind what is to be celebrated.</summary>
public sealed record RaysSprite(Color Light, int Count = 14) : Sprite
{
    /// <summary>Of the angle between two beams.</summary>
    private const float BeamShare = 0.52f;

    protected override float Detail => 0.5f;

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var (center, radius) = (new SKPoint(size.X / 2, size.Y / 2), size.X / 2);
        using var fade = SKShader.CreateRadialGradient(
            center, radius, [Light.ToSkia(), (Light with { A = Light.A * 0.55f }).ToSkia(), (Light with { A = 0 }).ToSkia()],
            [0, 0.45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = fade };
        using var builder = new SKPathBuilder();
        var step = MathF.Tau / Count;
        for (var i = 0; i < Count; i++)
        {
            var middle = i * step;
            builder.AddPoly([center, Edge(middle - (step * BeamShare / 2)), Edge(middle + (step * BeamShare / 2))], close: true);
        }

        using var path = builder.Detach();
        canvas.DrawPath(path, paint);

        // A little farther than the light reaches, since a beam's edge is straight.
        SKPoint Edge(float angle) => center + new SKPoint(radius * 1.1f * MathF.Cos(angle), radius * 1.1f * MathF.Sin(angle));
    }
}

/// <summary>A plain ring.</summary>
public sealed record RingSprite(Color Light, float Width) : Sprite
{
    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = Width, Color = Light.ToSkia() };
        canvas.DrawCircle(size.X / 2, size.Y / 2, (size.X - Width) / 2, paint);
    }
}

/// <summary>A soft round light.</summary>
public sealed record GlowSprite(Color Light) : Sprite
{
    protected override float Detail => 0.25f;

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        using var fade = SKShader.CreateRadialGradient(
            new SKPoint(size.X / 2, size.Y / 2), size.X / 2, [Light.ToSkia(), (Light with { A = 0 }).ToSkia()], [0.1f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade };
        canvas.DrawRect(0, 0, size.X, size.Y, paint);
    }
}
