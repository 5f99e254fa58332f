namespace Engine.Graphics;

/// <summary>Whole pixels; on the screen the origin is the bottom left corner.</summary>
public readonly record struct PixelRect(int X, int Y, int Width, int Height)
{
    public int Right => X + Width;

    public int Top => Y + Height;

    public bool IsEmpty => Width <= 0 || Height <= 0;

    /// <summary>The smallest rectangle around both.</summary>
    public PixelRect Include(PixelRect other)
    {
        if (IsEmpty)
            return other;

        if (other.IsEmpty)
            return this;

        var (x, y) = (Math.Min(X, other.X), Math.Min(Y, other.Y));
        return new PixelRect(x, y, Math.Max(Right, other.Right) - x, Math.Max(Top, other.Top) - y);
    }
}
