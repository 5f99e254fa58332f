using SkiaSharp;

namespace Engine.UI;

/// <summary>
/// A picture for the interface, painted sharp for the very size in pixels at which it stands. It describes what to paint;
/// equal descriptions share their pixels.
/// </summary>
public abstract record Sprite
{
    /// <summary>Natural size in canvas units, for layouts, tiles and particles; zero for what fits any rectangle.</summary>
    public Vector2 Size { get; init; }

    /// <summary>How far the painting reaches over the rectangle: outlines and soft shadows.</summary>
    public Padding Overhang { get; init; }

    /// <summary>Where given, the parts between the left and right edges are stretched instead of painted in full width.</summary>
    public (float Left, float Right)? ColumnSlices { get; init; }

    /// <summary>The same for height: top and bottom keep their form, rows between are stretched.</summary>
    public (float Top, float Bottom)? RowSlices { get; init; }

    /// <summary>Soft pictures are painted with fewer pixels than they cover, and stretched: the share of each side, up to 1.</summary>
    protected internal virtual float Detail => 1;

    /// <summary>
    /// Paints into an area of the given size with its overhang around. Units are those of the reference canvas, the origin
    /// is the top left corner of the area, y runs downwards.
    /// </summary>
    protected internal abstract void Paint(SKCanvas canvas, Vector2 size);
}

/// <summary>A sprite drawn by a function, which must be the same each time: a static one, not one made on the spot.</summary>
public sealed record PaintedSprite(Action<SKCanvas, Vector2> Function) : Sprite
{
    protected internal override void Paint(SKCanvas canvas, Vector2 size) => Function(canvas, size);
}
