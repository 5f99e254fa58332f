namespace Engine.Graphics;

/// <summary>The distances of all solid things, put aside for see-through things to read while they are drawn over them.</summary>
internal sealed class DepthCopy
{
    public static readonly ShaderProperty Texture = "_CameraDepthTexture";

    private RenderTarget? copy;

    public void Take(GraphicsDevice device, RenderTarget? source, ShaderValues globals)
    {
        if (source?.Depth is null)
            return;

        if (copy?.Width != source.Width || copy.Height != source.Height)
        {
            copy?.Dispose();
            copy = new RenderTarget(source.Width, source.Height, ReadOnlySpan<TextureFormat>.Empty);
        }

        source.CopyDepth(device, copy);
        globals.Set(Texture, copy.Depth);
    }
}
