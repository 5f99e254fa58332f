using Engine.Platform;

namespace Engine.Graphics;

/// <summary>Draws a <see cref="RenderScene"/> into the window, and then what others lay over it.</summary>
public sealed class ForwardRenderer : IFrameRenderer
{
    private readonly RenderScene scene;
    private readonly CameraPainter painter;
    private readonly ScreenBuffer screen;
    private readonly List<Action<GraphicsDevice>> overlays = [];
    private readonly ShaderWarmup warmup;
    private readonly Action? show;

    /// <summary>The processor draws: it still paints a picture while the next frame begins, and that shows it.</summary>
    private readonly bool showsLate;

    /// <summary>The last picture isn't in the window's back buffer yet.</summary>
    private bool isUnfinished;

    /// <summary>The window hasn't shown the last picture yet.</summary>
    private bool isUnseen;

    /// <param name="shaderFolder">Holds the GLSL files that materials name.</param>
    /// <param name="openSide">Makes contexts for other threads; null where only the main one can draw.</param>
    /// <param name="kept">Compiled shaders of earlier starts.</param>
    /// <param name="show">Lets the window show its back buffer. Null when nobody looks at it.</param>
    public ForwardRenderer(
        GameWorld world, GraphicsDevice device, string shaderFolder, Func<ISideContext?>? openSide = null, ProgramCache? kept = null,
        Action? show = null)
    {
        this.show = show;
        showsLate = show is not null && device.Capabilities.IsSoftware;
        scene = RenderScene.Of(world);
        scene.Uploads.IsServed = true;
        Device = device;
        Shaders = new ShaderLibrary(device, shaderFolder, kept);
        var programs = new MaterialPrograms(Shaders);
        painter = new CameraPainter(device, programs, scene, world.Clock);
        screen = new ScreenBuffer(device, Shaders, showsLate);
        warmup = new ShaderWarmup(device, scene, Shaders, programs, openSide);
    }

    public GraphicsDevice Device { get; }

    public ShaderLibrary Shaders { get; }

    public DrawFigures Figures => new(Device.Statistics.DrawCalls, (int)Device.Statistics.Triangles);

    /// <summary>Draws on the finished picture, in the order of adding: interface first, debug windows last.</summary>
    public void AddOverlay(Action<GraphicsDevice> draw) => overlays.Add(draw);

    /// <summary>Adds to a file how things are drawn from now on, so that later starts have the shaders ready.</summary>
    public void Record(string file) => Device.Recorder = new StateRecorder(Device, file);

    public void Draw()
    {
        var size = (scene.Screen.Width, scene.Screen.Height);
        var isResized = size != Device.ScreenSize;
        // What is late no longer fits into the window.
        if (isResized)
            isUnfinished = isUnseen = false;

        Finish();
        Device.ScreenSize = size;
        Device.TextureMipLimit = scene.Pipeline.TextureMipLimit;
        Device.BeginFrame();
        painter.BeginFrame();
        screen.Fit(scene.Pipeline, painter.ReadsDepth || scene.ImageEffects.Count > 0);
        warmup.Run();
        // None of that is part of the picture.
        Device.Statistics.Reset();
        foreach (var preparation in scene.Preparations)
            painter.Prepare(preparation);

        var cameras = scene.Cameras;
        for (var i = 0; i < cameras.Count; i++)
        {
            if (!scene.IsDrawing(cameras[i]))
                continue;

            painter.Begin(cameras[i]);
            // By now it is painted, so that nobody waits for it.
            ShowLast();
            painter.Paint(cameras[i], cameras[i].Target ?? screen.Target);
        }

        if (scene.HasPicture && scene.OnlyCamera is null)
        {
            foreach (var effect in scene.ImageEffects)
                painter.Prepare(screen.ShowThrough(effect));
        }

        ShowLast();
        isUnseen = true;
        isUnfinished = showsLate && !isResized && scene.HasPicture;
        if (isUnfinished)
        {
            screen.BeginOverlay();
        }
        else
        {
            if (scene.HasPicture)
                screen.Present();

            Device.Target = null;
        }

        foreach (var overlay in overlays)
            overlay(Device);

        scene.Uploads.Run(Device);
    }

    public void Finish()
    {
        if (isUnfinished)
            screen.PresentWithOverlay();

        isUnfinished = false;
    }

    public void Show(bool atOnce)
    {
        if (isUnfinished && !atOnce)
        {
            Device.Flush();
            return;
        }

        Finish();
        ShowLast();
    }

    public void Dispose()
    {
        warmup.Dispose();
        Device.Dispose();
    }

    private void ShowLast()
    {
        if (isUnseen)
            show?.Invoke();

        isUnseen = false;
    }
}
