/*
 * Paints blocks, plates, panels and rings in layers from back to front, so that each later fill
 * leaves only a rim or lip of the one beneath. Paint takes the rectangle's top left corner as its
 * origin and may draw outside it; constructors declare that room as Overhang, which must grow with
 * rims and shadows. Slices cover the rounded ends, so they must follow the radius.
 */
using Engine.UI;
using SkiaSharp;

namespace Game.UI;

/// <summary>A toy block: navy outline, darker lip below, face with gradient and a light upper edge.</summary>
public sealed record BlockSprite : Sprite
{
    private const float ShadowBlur = 14;
    private const float ShadowDown = 10;

    public BlockSprite(Tone tone, float radius = 36, float lip = 14, float rim = 6, bool isPressed = false)
    {
        (Tone, Radius, Lip, Rim, IsPressed) = (tone, radius, lip, rim, isPressed);
        const float reach = ShadowBlur * 2.2f;
        // The shadow lies 10 lower, so with a blur of 14 it needs 30.8 at the sides, 20.8 above
        // and 40.8 below.
        Overhang = new Padding(reach, reach, MathF.Max(rim, reach - ShadowDown), reach + ShadowDown);
        ColumnSlices = (radius + reach, radius + reach);
    }

    public Tone Tone { get; }

    public float Radius { get; }

    public float Lip { get; }

    public float Rim { get; }

    /// <summary>The face has sunk onto the lip.</summary>
    public bool IsPressed { get; }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        canvas.FillShadow(SKRect.Create(0, ShadowDown, size.X, size.Y), Radius, Theme.Ink with { A = 0.32f }, ShadowBlur);
        // With a lip of 14 a press moves the top down by 9.1 and leaves 4.9 of lip, so the face
        // keeps its height. Block.Show moves the face's contents by the same 0.65; change both
        // together.
        var sunk = IsPressed ? Lip * 0.65f : 0;
        box.Top += sunk;
        canvas.FillBox(SKRect.Inflate(box, Rim, Rim), Radius + Rim, Theme.Navy);
        canvas.FillBox(box, Radius, Tone.Lip);
        var face = new SKRect(box.Left, box.Top, box.Right, size.Y - (Lip - sunk));
        canvas.FillBox(face, Radius, Tone.Top, Tone.Bottom);
        // The shine is 42 high on a block of 100, and stops growing at 60, from a height of about
        // 143.
        var shine = SKRect.Create(face.Left + 10, face.Top + 7, face.Width - 20, MathF.Min(size.Y * 0.42f, 60));
        canvas.FillBox(shine, MathF.Max(4, Radius - 8), Color.White with { A = 0.2f });
    }
}

/// <summary>A dark half-transparent plate with round ends, for values over the world.</summary>
public sealed record PillSprite : Sprite
{
    public PillSprite(float alpha = 0.72f)
    {
        Alpha = alpha;
        // The ends' radius is half the height, so 60 holds them whole up to a height of 120.
        ColumnSlices = (60, 60);
    }

    public float Alpha { get; }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        canvas.FillBox(SKRect.Create(size.X, size.Y), size.Y / 2, Theme.Ink with { A = Alpha }, Theme.Navy with { A = Alpha });
        canvas.FillBox(SKRect.Create(5, 5, size.X - 10, size.Y * 0.36f), size.Y * 0.18f, Color.White with { A = 0.08f });
    }
}

/// <summary>A rounded box of one or two colours, with an outline if wanted.</summary>
public sealed record BoxSprite : Sprite
{
    public BoxSprite(Color top, Color? bottom = null, float radius = 30, float rim = 0)
    {
        (Top, Bottom, Radius, Rim) = (top, bottom, radius, rim);
        Overhang = new Padding(rim);
        // Rows are sliced only for a single colour; a gradient runs over the full height, and a
        // stretched middle would distort it.
        ColumnSlices = (radius + 1, radius + 1);
        if (bottom is null)
            RowSlices = ColumnSlices;
    }

    public Color Top { get; }

    public Color? Bottom { get; }

    public float Radius { get; }

    public float Rim { get; }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        // A radius of 30 in a box 40 high becomes 20. The outline builds on this reduced value, so
        // it stays even around the corners.
        var radius = MathF.Min(Radius, MathF.Min(size.X, size.Y) / 2);
        if (Rim > 0)
            canvas.FillBox(SKRect.Inflate(box, Rim, Rim), radius + Rim, Theme.Navy);

        canvas.FillBox(box, radius, Top, Bottom);
    }
}

/// <summary>White with a navy outline and a deep shadow: the ground for rows.</summary>
public sealed record PanelSprite : Sprite
{
    private const float Radius = 56;
    private const float Rim = 8;
    private const float Blur = 22;

    public PanelSprite()
    {
        // Worked out by hand from the shadow in Paint: a blur of 22 spreads about 48, and its
        // shift of 16 makes that 64 below and 32 above. Adjust these when Blur or the shift
        // changes.
        Overhang = new Padding(48, 48, 34, 64);
        ColumnSlices = (Radius + 48, Radius + 48);
    }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        canvas.FillShadow(SKRect.Create(0, 16, size.X, size.Y), Radius, Theme.Ink with { A = 0.4f }, Blur);
        canvas.FillBox(SKRect.Inflate(box, Rim, Rim), Radius + Rim, Theme.Navy);
        canvas.FillBox(box, Radius, Color.White, Color.FromHex("E6EFFF"));
    }
}

/// <summary>A red disc with a white border.</summary>
public sealed record BadgeSprite : Sprite
{
    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        // The radius comes from the height alone, so the badge is a disc only in a square; a wider
        // one becomes a pill.
        canvas.FillBox(box, size.Y / 2, Color.White);
        canvas.FillBox(SKRect.Inflate(box, -5, -5), size.Y / 2, Color.FromHex("FF5263"), Color.FromHex("F01F3E"));
    }
}

/// <summary>Shows which control the keys press: a golden ring around it that glows.</summary>
public sealed record FocusRingSprite : Sprite
{
    private const float Width = 14;
    private const float Rim = 4;
    private const float Glow = 16;

    /// <param name="radius">Of the ring's inner edge, which is that of the rectangle.</param>
    public FocusRingSprite(float radius)
    {
        Radius = radius;
        // 14 + 4 + 35.2 = 53.2 on each side, for ring, outer rim and glow.
        Overhang = new Padding(Width + Rim + (Glow * 2.2f));
        ColumnSlices = RowSlices = (radius + 1, radius + 1);
    }

    public float Radius { get; }

    protected override void Paint(SKCanvas canvas, Vector2 size)
    {
        var box = SKRect.Create(size.X, size.Y);
        using var hole = new SKRoundRect(box, Radius);
        // Must come before the fills: they are whole boxes, and without this cut they would cover
        // the control inside the ring.
        canvas.ClipRoundRect(hole, SKClipOperation.Difference, antialias: true);
        var (rim, ring) = (Width + Rim, Width);
        canvas.FillShadow(SKRect.Inflate(box, rim, rim), Radius + rim, Theme.Gold with { A = 0.9f }, Glow);
        // Boxes grown by 18, 14 and 4 leave, from outside in, 4 of navy, 10 of gold and 4 of navy.
        canvas.FillBox(SKRect.Inflate(box, rim, rim), Radius + rim, Theme.Navy);
        canvas.FillBox(SKRect.Inflate(box, ring, ring), Radius + ring, Tone.Yellow.Top, Tone.Yellow.Bottom);
        canvas.FillBox(SKRect.Inflate(box, Rim, Rim), Radius + Rim, Theme.Navy);
    }
}
