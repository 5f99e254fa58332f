namespace Engine.Graphics;

/// <summary>
/// What cameras draw on when they draw on the window: the window itself where that will do, otherwise a buffer with its own
/// size and samples that is brought over at the end.
/// </summary>
/// <param name="isSeparate">Always the latter, because the window isn't free yet.</param>
internal sealed class ScreenBuffer(GraphicsDevice device, ShaderLibrary shaders, bool isSeparate)
{
    private static readonly ShaderProperty Picture = "_MainTex";
    private static readonly ShaderProperty Overlay = "_Overlay";

    private readonly ShaderValues values = new();
    private ShaderProgram? smoothing;
    private ShaderProgram? smoothingBelow;
    private ShaderProgram? joining;
    private RenderTarget? buffer;
    private RenderTarget? smoothed;
    private (RenderTarget? Last, RenderTarget? Next) effects;

    /// <summary>Null while it is that of the cameras.</summary>
    private RenderTarget? changed;
    private RenderTarget? overlay;
    private bool smooth;

    /// <summary>Null for the window itself.</summary>
    public RenderTarget? Target => buffer;

    private RenderTarget? Finished => changed ?? buffer;

    /// <param name="readable">Somebody wants to read from the buffer, which the window does not allow.</param>
    public void Fit(PipelineSettings settings, bool readable)
    {
        changed = null;
        var scale = Math.Clamp(settings.RenderScale * settings.DynamicResolutionScale, 0.1f, 2);
        var width = Math.Max((int)MathF.Round(device.ScreenSize.Width * scale), 1);
        var height = Math.Max((int)MathF.Round(device.ScreenSize.Height * scale), 1);
        var samples = Math.Clamp(settings.Msaa, 1, device.Capabilities.MaxSamples);
        smooth = settings.SmoothEdges && samples == 1;
        var direct = !isSeparate && samples == 1 && !smooth && !readable && (width, height) == device.ScreenSize;
        if (direct ? buffer is null : buffer is { } kept && (kept.Width, kept.Height, kept.Samples) == (width, height, samples))
            return;

        buffer?.Dispose();
        smoothed?.Dispose();
        effects.Last?.Dispose();
        effects.Next?.Dispose();
        effects = default;
        buffer = direct ? null : new RenderTarget(width, height, samples: samples);
        smoothed = null;
    }

    /// <summary>What has to be painted so that the finished picture is seen through a material. The buffer must be readable.</summary>
    public Preparation ShowThrough(Material effect)
    {
        effect.Values.Set(Picture, Finished!.Color);
        changed = effects.Next ?? new RenderTarget(buffer!.Width, buffer.Height, depth: false);
        effects = (changed, effects.Last);
        return new Preparation(effect, changed, Geometry: null, Matrix4x4.Identity, Clear: null, Groups: 0);
    }

    /// <summary>Brings the picture to the window.</summary>
    public void Present()
    {
        if (Finished is not { } picture)
            return;

        if (!smooth)
        {
            picture.CopyToWindow(device);
        }
        else if ((picture.Width, picture.Height) == device.ScreenSize)
        {
            Smooth(picture, target: null);
        }
        else
        {
            SmoothBeforeGrowing(picture).CopyToWindow(device);
        }
    }

    /// <summary>What is drawn from now on lies over the picture, which comes to the window later.</summary>
    public void BeginOverlay()
    {
        if ((overlay?.Width, overlay?.Height) != device.ScreenSize)
        {
            overlay?.Dispose();
            overlay = new RenderTarget(device.ScreenSize.Width, device.ScreenSize.Height, depth: false);
        }

        device.Target = overlay;
        device.Clear(default(Color), depth: false);
    }

    /// <summary>Brings the picture to the window with all that lies over it.</summary>
    public void PresentWithOverlay()
    {
        var picture = Finished!;
        var fits = (picture.Width, picture.Height) == device.ScreenSize;
        values.Set(Overlay, overlay!.Color);
        if (smooth && fits)
            Run(smoothingBelow ??= shaders.Get("smooth", "OVERLAY"), picture, target: null);
        else
            Run(joining ??= shaders.Get("smooth", "OVERLAY", "PLAIN"), smooth ? SmoothBeforeGrowing(picture) : picture, target: null);
    }

    /// <summary>A window may have many times as many pixels.</summary>
    private RenderTarget SmoothBeforeGrowing(RenderTarget picture)
    {
        smoothed ??= new RenderTarget(picture.Width, picture.Height, depth: false);
        Smooth(picture, smoothed);
        return smoothed;
    }

    private void Smooth(RenderTarget picture, RenderTarget? target) => Run(smoothing ??= shaders.Get("smooth"), picture, target);

    private void Run(ShaderProgram program, RenderTarget picture, RenderTarget? target)
    {
        values.Set(Picture, picture.Color);
        device.Target = target;
        device.State = new RenderState(BlendMode.Opaque, CullMode.None, DepthTest: false, DepthWrite: false);
        device.Use(program, values);
        device.Draw(FullScreen.Triangle);
    }
}
