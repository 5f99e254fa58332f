namespace Engine.Graphics;

/// <summary>
/// Textures to draw into: any number of colours, and depth if wanted. It is made when first used. With several
/// samples a pixel, edges are smoothed when the textures are next read.
/// </summary>
public sealed class RenderTarget : IDisposable
{
    private readonly TargetTexture[] colors;
    private readonly TargetTexture? depth;
    private TargetBuffers? gpu;
    private bool hasNews;

    public RenderTarget(int width, int height, TextureFormat format = TextureFormat.Rgba8, bool depth = true, int samples = 1)
        : this(width, height, [format], depth, samples)
    {
    }

    public RenderTarget(int width, int height, ReadOnlySpan<TextureFormat> formats, bool depth = true, int samples = 1)
    {
        (Width, Height, Samples) = (width, height, samples);
        colors = new TargetTexture[formats.Length];
        for (var i = 0; i < colors.Length; i++)
            colors[i] = new TargetTexture(this, formats[i]);

        this.depth = depth ? new TargetTexture(this, TextureFormat.Depth) : null;
    }

    public int Width { get; }

    public int Height { get; }

    public int Samples { get; }

    public IReadOnlyList<Texture> Colors => colors;

    /// <summary>The first of <see cref="Colors"/>.</summary>
    public Texture Color => colors[0];

    public Texture? Depth => depth;

    /// <summary>Reads of the depth texture compare instead: how much of a spot is no farther than a given depth.</summary>
    internal bool IsShadowMap { get; init; }

    /// <summary>
    /// Many draws read it. Drivers that draw with the processor would finish all they have to do before each of them, so there they read a copy.
    /// </summary>
    public bool IsReadOften { get; init; }

    /// <summary>Frees the graphics card's memory; drawing into it again makes it anew.</summary>
    public void Dispose()
    {
        gpu?.Dispose();
        gpu = null;
    }

    /// <summary>Copies the first colour onto the window, stretched to fit.</summary>
    internal void CopyToWindow(GraphicsDevice device) => MakeReadable(device).CopyToWindow();

    /// <summary>Copies the depth into a target of the same size, to be read while drawing goes on here.</summary>
    internal void CopyDepth(GraphicsDevice device, RenderTarget copy) => Make(device).CopyDepth(copy.Make(device));

    internal uint BeginDrawing(GraphicsDevice device)
    {
        hasNews = true;
        return Make(device).DrawInto;
    }

    internal uint PrepareTexture(GraphicsDevice device, TargetTexture texture)
    {
        var buffers = MakeReadable(device);
        return texture == depth ? buffers.Depth!.Handle : buffers.Colors[Array.IndexOf(colors, texture)].Handle;
    }

    private TargetBuffers Make(GraphicsDevice device) => gpu ??= new TargetBuffers(device, this);

    private TargetBuffers MakeReadable(GraphicsDevice device)
    {
        var buffers = Make(device);
        if (hasNews)
            buffers.Publish();

        hasNews = false;
        return buffers;
    }
}

/// <summary>One of the textures of a <see cref="RenderTarget"/>.</summary>
internal sealed class TargetTexture : Texture
{
    private readonly RenderTarget owner;

    public TargetTexture(RenderTarget owner, TextureFormat format) : base(owner.Width, owner.Height, format)
    {
        this.owner = owner;
        Wrap = TextureWrap.Clamp;
    }

    public bool IsShadowMap => owner.IsShadowMap;

    internal override uint Prepare(GraphicsDevice device) => owner.PrepareTexture(device, this);
}
