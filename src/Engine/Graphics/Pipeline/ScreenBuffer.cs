namespace Engine.Graphics;

/// <summary>
/// What cameras draw on when they draw on the window: the window itself where that will do, otherwise a buffer with its own
/// size and samples that is brought over at the end.
/// </summary>
internal sealed class ScreenBuffer(GraphicsDevice device, ShaderLibrary shaders)
{
    private static readonly ShaderProperty Picture = "_MainTex";

    private readonly ShaderValues values = new();
    private ShaderProgram? smoothing;
    private RenderTarget? buffer;
    private RenderTarget? smoothed;
    private bool smooth;

    /// <summary>Null for the window itself.</summary>
    public RenderTarget? Target => buffer;

    /// <param name="readable">Somebody wants to read from the buffer, which the window does not allow.</param>
    public void Fit(PipelineSettings settings, bool readable)
    {
        var scale = Math.Clamp(settings.RenderScale * settings.DynamicResolutionScale, 0.1f, 2);
        var width = Math.Max((int)MathF.Round(device.ScreenSize.Width * scale), 1);
        var height = Math.Max((int)MathF.Round(device.ScreenSize.Height * scale), 1);
        var samples = Math.Clamp(settings.Msaa, 1, device.Capabilities.MaxSamples);
        smooth = settings.SmoothEdges && samples == 1;
        var direct = samples == 1 && !smooth && !readable && (width, height) == device.ScreenSize;
        if (direct ? buffer is null : buffer is { } kept && (kept.Width, kept.Height, kept.Samples) == (width, height, samples))
            return;

        buffer?.Dispose();
        smoothed?.Dispose();
        buffer = direct ? null : new RenderTarget(width, height, samples: samples) { IsScreen = true };
        smoothed = null;
    }

    /// <summary>Brings the picture to the window.</summary>
    public void Present()
    {
        if (buffer is null)
            return;

        if (!smooth)
        {
            buffer.CopyToWindow(device);
        }
        else if ((buffer.Width, buffer.Height) == device.ScreenSize)
        {
            Smooth(buffer, target: null);
        }
        else
        {
            // Smoothed before it is enlarged, because a window may have many times as many pixels.
            smoothed ??= new RenderTarget(buffer.Width, buffer.Height, depth: false);
            Smooth(buffer, smoothed);
            smoothed.CopyToWindow(device);
        }
    }

    private void Smooth(RenderTarget picture, RenderTarget? target)
    {
        values.Set(Picture, picture.Color);
        device.Target = target;
        device.State = new RenderState(BlendMode.Opaque, CullMode.None, DepthTest: false, DepthWrite: false);
        device.Use(smoothing ??= shaders.Get("smooth"), values);
        device.Draw(FullScreen.Triangle);
    }
}
