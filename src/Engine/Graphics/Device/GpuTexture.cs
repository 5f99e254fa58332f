/*
 * Creates a GL texture with storage for its finest level, then fills it from the processor's
 * pixels. The constructor sets size, format, filters and wrapping but leaves the content
 * undefined; Upload writes an area and, with mipmaps, all coarser levels. LimitDetail moves the
 * level where reading starts. Each of these binds the texture through the device first, because
 * Set and the upload calls act on whatever is bound.
 */
using Silk.NET.OpenGL;

namespace Engine.Graphics;

/// <summary>The graphics driver's side of a <see cref="Texture"/>.</summary>
internal sealed unsafe class GpuTexture : GpuObject
{
    private readonly bool mipmaps;
    private readonly int smallestVersion;
    private int mipLimit;

    public GpuTexture(GraphicsDevice device, Texture texture, bool mipmaps)
        : base(device, GpuKind.Texture, device.Gl.GenTexture())
    {
        this.mipmaps = mipmaps;
        // Number of the 1 by 1 level, from the longer side: 1024 by 256 gives 10. Without mipmaps
        // only level 0 exists.
        smallestVersion = mipmaps ? BitOperations.Log2((uint)Math.Max(texture.Width, texture.Height)) : 0;
        var gl = device.Gl;
        device.Textures.BindForChange(Handle);
        var (inner, format, type) = FormatOf(texture.Format);
        gl.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)texture.Width, (uint)texture.Height, 0, format, type, null);

        var wrap = texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge;
        Set(TextureParameterName.TextureMinFilter, (int)(mipmaps ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear));
        Set(TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        Set(TextureParameterName.TextureWrapS, (int)wrap);
        Set(TextureParameterName.TextureWrapT, (int)wrap);
        if (texture is TargetTexture { IsShadowMap: true })
            CompareWhenRead();
    }

    public void Upload(Texture2D texture, PixelRect area)
    {
        var gl = Device.Gl;
        Device.Textures.BindForChange(Handle);
        // Rows are packed tightly. GL's default of 4 would expect padding after an R8 row of 5
        // pixels.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        // Lets GL step over the rest of each picture row, as the area may be narrower than the
        // picture.
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, texture.Width);
        var (_, format, type) = FormatOf(texture.Format);
        fixed (byte* pixels = texture.Pixels)
        {
            var first = pixels + (((area.Y * texture.Width) + area.X) * texture.BytesPerPixel);
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, area.X, area.Y, (uint)area.Width, (uint)area.Height, format, type, first);
        }

        // This setting outlives the call and would skew later uploads, beginning with the mipmaps
        // below, whose rows are shorter.
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        // Rebuilds every coarser level from the whole picture, however small the area was.
        if (mipmaps)
            UploadMipmaps(texture);
    }

    /// <summary>Skips the finest versions of the picture when the device asks for it.</summary>
    public void LimitDetail()
    {
        // Kept within the levels that exist: a limit of 12 on a 256 by 256 texture becomes 8.
        var limit = Math.Min(Device.TextureMipLimit, smallestVersion);
        if (mipLimit == limit)
            return;

        mipLimit = limit;
        Device.Textures.BindForChange(Handle);
        Set(TextureParameterName.TextureBaseLevel, mipLimit);
    }

    /// <summary>The driver would do it too. But where the processor draws, it compiles a program for that, anew in each start.</summary>
    private void UploadMipmaps(Texture2D texture)
    {
        var (inner, format, type) = FormatOf(texture.Format);
        var (width, height) = (texture.Width, texture.Height);
        var pixels = texture.Pixels;
        // Goes on until both sides are 1, since the mipmap filter needs the full chain. Relies on
        // Upload for the binding and the alignment.
        for (var level = 1; width > 1 || height > 1; level++)
        {
            pixels = Mipmaps.Halve(pixels, ref width, ref height, texture.BytesPerPixel);
            fixed (byte* first = pixels)
                Device.Gl.TexImage2D(TextureTarget.Texture2D, level, inner, (uint)width, (uint)height, 0, format, type, first);
        }
    }

    private static (InternalFormat Inner, PixelFormat Format, PixelType Type) FormatOf(TextureFormat format) => format switch
    {
        TextureFormat.Rgba8 => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
        TextureFormat.R8 => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        TextureFormat.Rgba16F => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        TextureFormat.Depth => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        _ => throw new ArgumentOutOfRangeException(nameof(format), format, null),
    };

    private void Set(TextureParameterName name, int value) => Device.Gl.TexParameter(TextureTarget.Texture2D, name, value);

    /// <summary>Reads then tell how much of the spot is nearer to the light than a given distance.</summary>
    private void CompareWhenRead()
    {
        // A read compares the given distance with the stored depth, and passes where it is less or
        // equal.
        Set(TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        Set(TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
    }
}
