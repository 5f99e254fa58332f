using System.Diagnostics;

namespace Engine.Graphics;

/// <summary>A picture with its pixels in memory. Changes reach the graphics card when something is next drawn with it.</summary>
public sealed class Texture2D : Texture
{
    private readonly byte[] pixels;
    private GpuTexture? gpu;
    private PixelRect changed;

    /// <param name="isEmpty">Nothing is drawn with it yet, so only what is changed or sent later reaches the graphics card.</param>
    public Texture2D(int width, int height, TextureFormat format = TextureFormat.Rgba8, bool mipmaps = true, bool isEmpty = false)
        : base(width, height, format)
    {
        HasMipmaps = mipmaps;
        BytesPerPixel = format switch
        {
            TextureFormat.Rgba8 => 4,
            TextureFormat.R8 => 1,
            TextureFormat.Rgba16F => 8,
            _ => throw new ArgumentOutOfRangeException(nameof(format), format, "A picture in memory can't have this format."),
        };
        pixels = new byte[width * height * BytesPerPixel];
        changed = isEmpty ? default : new PixelRect(0, 0, width, height);
    }

    /// <summary>One white pixel, for materials without a picture.</summary>
    public static Texture2D White { get; } = FromPixels(1, 1, [255, 255, 255, 255], mipmaps: false);

    public bool HasMipmaps { get; }

    public int BytesPerPixel { get; }

    /// <summary>Row by row, first row first.</summary>
    public ReadOnlySpan<byte> Pixels => pixels;

    public static Texture2D FromPixels(int width, int height, ReadOnlySpan<byte> rgba, bool mipmaps = true)
    {
        var texture = new Texture2D(width, height, TextureFormat.Rgba8, mipmaps);
        texture.Update(new PixelRect(0, 0, width, height), rgba);
        return texture;
    }

    /// <summary>Replaces a part of the picture by rows that follow each other without gaps.</summary>
    public void Update(PixelRect area, ReadOnlySpan<byte> rows)
    {
        Write(area, rows);
        Send(area);
    }

    /// <summary>The same for a part that somebody sends. Several threads may write to parts that don't overlap.</summary>
    public void Write(PixelRect area, ReadOnlySpan<byte> rows)
    {
        if (area.X < 0 || area.Y < 0 || area.Right > Width || area.Top > Height)
            throw new ArgumentOutOfRangeException(nameof(area), area, $"The texture has {Width} x {Height} pixels.");

        var length = area.Width * BytesPerPixel;
        if (rows.Length != length * area.Height)
            throw new ArgumentException($"{area.Width} x {area.Height} pixels need {length * area.Height} bytes, not {rows.Length}.", nameof(rows));

        for (var y = 0; y < area.Height; y++)
            rows.Slice(y * length, length).CopyTo(pixels.AsSpan((((area.Y + y) * Width) + area.X) * BytesPerPixel));
    }

    /// <summary>Makes the first rows transparent. The graphics card hears of it when they are sent.</summary>
    public void EraseRows(int count) => Array.Clear(pixels, 0, count * Width * BytesPerPixel);

    /// <summary>Lets a part reach the graphics card as it is.</summary>
    public void Send(PixelRect area) => changed = changed.Include(area);

    public Color32 GetPixel(int x, int y)
    {
        var at = ((y * Width) + x) * BytesPerPixel;
        return Format == TextureFormat.R8
            ? new Color32(pixels[at], pixels[at], pixels[at])
            : new Color32(pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]);
    }

    internal override uint Prepare(GraphicsDevice device)
    {
        gpu ??= new GpuTexture(device, this, HasMipmaps);
        if (!changed.IsEmpty)
        {
            var began = Stopwatch.GetTimestamp();
            gpu.Upload(this, changed);
            changed = default;
            HeavyWork.Report("textures", began);
        }

        gpu.LimitDetail();
        return gpu.Handle;
    }
}
