namespace Engine.UI;

/// <summary>
/// How the reference canvas lies in the window: as large as the safe area allows, in its own proportions, in the middle.
/// World positions of the interface are units of this canvas; pointers and cameras speak of pixels.
/// </summary>
public sealed class CanvasSpace
{
    public const float Width = 1080;
    public const float Height = 1920;

    private Vector2 origin;
    private Vector2 window;

    public CanvasSpace() => Fit(new Vector2(Width, Height), new Rect(0, 0, Width, Height));

    public float PixelsPerUnit { get; private set; }

    /// <summary>The whole window in canvas units; it begins below zero where the window is wider or higher than the canvas.</summary>
    public Rect Window { get; private set; }

    public Vector2 ToPixels(Vector2 point) => origin + (point * PixelsPerUnit);

    public Vector2 FromPixels(Vector2 pixel) => (pixel - origin) / PixelsPerUnit;

    internal bool Fit(Vector2 windowPixels, Rect safeArea)
    {
        var scale = MathF.Min(safeArea.Width / Width, safeArea.Height / Height);
        var corner = safeArea.Center - (new Vector2(Width, Height) * scale / 2);
        // Whole pixels keep straight edges sharp.
        corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
        if (scale <= 0 || (scale, corner, windowPixels) == (PixelsPerUnit, origin, window))
            return false;

        (PixelsPerUnit, origin, window) = (scale, corner, windowPixels);
        var (min, max) = (FromPixels(Vector2.Zero), FromPixels(windowPixels));
        Window = new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        return true;
    }
}
