using SkiaSharp;

namespace Engine.UI;

/// <summary>What painting functions of sprites need again and again. The canvas's y runs downwards.</summary>
public static class SkiaHelpers
{
    public static SKColor ToSkia(this Color color)
    {
        var bytes = (Color32)color;
        return new SKColor(bytes.R, bytes.G, bytes.B, bytes.A);
    }

    /// <summary>A rounded box that runs from one colour to another, top to bottom.</summary>
    public static void FillBox(this SKCanvas canvas, SKRect area, float radius, Color top, Color? bottom = null)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = top.ToSkia() };
        using var gradient = bottom is { } end
            ? SKShader.CreateLinearGradient(
                new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [top.ToSkia(), end.ToSkia()], SKShaderTileMode.Clamp)
            : null;
        if (gradient is not null)
            (paint.Shader, paint.Color) = (gradient, SKColors.White);

        canvas.DrawRoundRect(area, radius, radius, paint);
    }

    /// <summary>A soft shadow of a rounded box.</summary>
    public static void FillShadow(this SKCanvas canvas, SKRect area, float radius, Color color, float blur)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = color.ToSkia(), MaskFilter = soft };
        canvas.DrawRoundRect(area, radius, radius, paint);
    }
}
