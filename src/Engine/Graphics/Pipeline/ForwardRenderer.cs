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

    /// <param name="shaderFolder">Holds the GLSL files that materials name.</param>
    /// <param name="start">Without it, shaders are compiled when their materials are loaded.</param>
    public ForwardRenderer(GameWorld world, GraphicsDevice device, string shaderFolder, WarmStart? start = null)
    {
        scene = RenderScene.Of(world);
        scene.Uploads.IsServed = true;
        Device = device;
        Shaders = new ShaderLibrary(device, shaderFolder, start?.Kept);
        var programs = new MaterialPrograms(Shaders);
        painter = new CameraPainter(device, programs, scene, world.Clock);
        screen = new ScreenBuffer(device, Shaders);
        warmup = new ShaderWarmup(device, scene, Shaders, programs, start);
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
        Device.ScreenSize = (scene.Screen.Width, scene.Screen.Height);
        Device.TextureMipLimit = scene.Pipeline.TextureMipLimit;
        Device.BeginFrame();
        painter.BeginFrame();
        screen.Fit(scene.Pipeline, painter.ReadsDepth);
        warmup.Run(screen.Target?.Samples ?? 0);
        // None of that is part of the picture.
        Device.Statistics.Reset();
        foreach (var preparation in scene.Preparations)
            painter.Prepare(preparation);

        var cameras = scene.Cameras;
        for (var i = 0; i < cameras.Count; i++)
        {
            if (scene.IsDrawing(cameras[i]))
                painter.Paint(cameras[i], cameras[i].Target ?? screen.Target);
        }

        if (scene.HasPicture)
            screen.Present();

        Device.Target = null;
        foreach (var overlay in overlays)
            overlay(Device);

        scene.Uploads.Run(Device);
    }

    public void Dispose()
    {
        warmup.Dispose();
        Device.Dispose();
    }
}
