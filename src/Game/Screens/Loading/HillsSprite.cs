/*
 * Paints three rows of hills from back to front, so each row covers the foot of the one before.
 * The last row fades to Meadow, which LoadingPicture also uses below the canvas, so no seam shows
 * there.
 */
using Engine.UI;
using SkiaSharp;

namespace UI.Screens;

/// <summary>Three rows of hills, the nearest the greenest.</summary>
internal sealed record HillsSprite : Sprite
{
    public static readonly Color Meadow = Color.FromHex("4CAF32");

    /// <summary>Most windows see a third of them.</summary>
    protected override float Detail => 0.5f;

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        AddHills(canvas, size, top: 40, height: 130, length: 940, shift: 0.3f, Color.FromHex("A6DDA0"), Color.FromHex("8FD27E"));
        AddHills(canvas, size, top: 190, height: 90, length: 1260, shift: 2.2f, Color.FromHex("86D25A"), Color.FromHex("6CC443"));
        AddHills(canvas, size, top: 360, height: 60, length: 1800, shift: 4, Color.FromHex("66C63C"), Meadow);
    }

    private static void AddHills(SKCanvas canvas, Vector2 size, float top, float height, float length, float shift, Color light, Color dark)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(0, size.Y);
        for (var x = 0f; x <= size.X; x += 20)
            builder.LineTo(x, top + (height * (0.5f - (0.5f * MathF.Sin((x / length * MathF.Tau) + shift)))));

        builder.LineTo(size.X, size.Y);
        using var hills = builder.Detach();
        // Without the save and restore, this clip would also cut the rows painted after it.
        canvas.Save();
        canvas.ClipPath(hills, antialias: true);
        canvas.FillBox(new SKRect(0, top, size.X, size.Y), 0, light, dark);
        canvas.Restore();
    }
}
