namespace Engine.Graphics;

public enum TextureWrap
{
    Repeat,
    Clamp,
}

public enum TextureFormat
{
    /// <summary>Four bytes a pixel: colours (sRGB) or any other numbers from 0 to 1.</summary>
    Rgba8,

    /// <summary>One byte a pixel, read as red.</summary>
    R8,

    /// <summary>Four half floats a pixel.</summary>
    Rgba16F,

    /// <summary>Distance from the camera; only for render targets.</summary>
    Depth,
}

/// <summary>A picture that shaders can read. Its first row is v = 0.</summary>
public abstract class Texture
{
    private protected Texture(int width, int height, TextureFormat format)
    {
        if (width <= 0 || height <= 0)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture can't be {width} x {height} pixels.");

        (Width, Height, Format) = (width, height, format);
    }

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    public TextureFormat Format { get; }

    public TextureWrap Wrap { get; init; } = TextureWrap.Repeat;

    /// <summary>The graphics card's own texture, made and brought up to date when somebody draws with it.</summary>
    internal abstract uint Prepare(GraphicsDevice device);
}
