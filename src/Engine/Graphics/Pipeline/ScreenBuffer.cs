namespace Engine.Graphics;

/// <summary>
/// What cameras draw on when they draw on the window: the window itself where that will do, otherwise a buffer with its own
/// size and samples that is copied over at the end.
/// </summary>
internal sealed class ScreenBuffer(GraphicsDevice device)
{
    private RenderTarget? buffer;

    /// <summary>Null for the window itself.</summary>
    public RenderTarget? Target => buffer;

    public void Fit(PipelineSettings settings)
    {
        var scale = Math.Clamp(settings.RenderScale * settings.DynamicResolutionScale, 0.1f, 2);
        var width = Math.Max((int)MathF.Round(device.ScreenSize.Width * scale), 1);
        var height = Math.Max((int)MathF.Round(device.ScreenSize.Height * scale), 1);
        var samples = Math.Clamp(settings.Msaa, 1, device.Capabilities.MaxSamples);
        var direct = samples == 1 && (width, height) == device.ScreenSize;
        if (direct ? buffer is null : buffer is { } kept && (kept.Width, kept.Height, kept.Samples) == (width, height, samples))
            return;

        buffer?.Dispose();
        buffer = direct ? null : new RenderTarget(width, height, samples: samples);
    }

    /// <summary>Brings the picture to the window.</summary>
    public void Present() => buffer?.CopyToWindow(device);
}
