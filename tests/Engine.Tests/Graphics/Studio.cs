/*
 * Runs graphics tests one after another on a single background thread that owns a hidden window
 * and its OpenGL device. Run queues a test and blocks its caller until the test has ended or
 * failed. Each test gets a new Studio with its own world and renderer, while the device is opened
 * once, by the first Studio, and then shared. Tests fill the scene through Add and AddMesh, then
 * draw and read the pixels back as a Picture.
 */
using System.Collections.Concurrent;
using System.Runtime.ExceptionServices;
using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Engine.Platform.Desktop;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine.Tests.Graphics;

/// <summary>
/// A place to take real pictures in tests, without a screen. All of it runs on one thread, because OpenGL
/// belongs to the thread of its window.
/// </summary>
public sealed class Studio : IDisposable
{
    public const int Size = 64;

    private static readonly BlockingCollection<Action> Work = [];
    private static readonly Lazy<GraphicsDevice> SharedDevice = new(OpenDevice);

    static Studio()
    {
        // A background thread doesn't keep the process alive, which matters because the loop waits
        // for work without end.
        new Thread(() =>
        {
            foreach (var work in Work.GetConsumingEnumerable())
                work();
        }) { IsBackground = true, Name = "Studio" }.Start();
    }

    private Studio()
    {
        World.AddModule(new Screen()).Resize(Size, Size);
        // Throws a component's exception on with its first stack trace, so that it fails the test.
        World.OnComponentFailed = static (_, exception) => ExceptionDispatchInfo.Throw(exception);
        World.Scenes.Create("Studio");
        Renderer = new ForwardRenderer(World, SharedDevice.Value, Shaders);
        // Multisampling, smoothed edges and fog would blend colours, so they are off unless a test
        // sets them.
        Scene.Pipeline = new PipelineSettings { Msaa = 1, SmoothEdges = false };
        Scene.Settings = new RenderSettings { Fog = false };
    }

    public static string Shaders => Path.Combine(ContentIndex.FindFolder(), "shaders");

    public GameWorld World { get; } = new();

    public RenderScene Scene => RenderScene.Of(World);

    public ForwardRenderer Renderer { get; }

    /// <summary>
    /// Must not be called from within a test: the only thread that could do the new work would be
    /// waiting for it.
    /// </summary>
    public static void Run(Action<Studio> test)
    {
        var done = new TaskCompletionSource();
        Work.Add(() =>
        {
            try
            {
                using var studio = new Studio();
                test(studio);
                done.SetResult();
            }
            catch (Exception exception)
            {
                done.SetException(exception);
            }
        });
        // GetResult throws the test's own exception, where Wait would wrap it in an
        // AggregateException.
        done.Task.GetAwaiter().GetResult();
    }

    /// <summary>At a place, looking along z unless turned.</summary>
    public T Add<T>(Vector3 position, Vector3 euler = default) where T : Component, new()
    {
        var added = new SceneObject(typeof(T).Name, World.Scenes.Active);
        added.Transform.SetPose(position, Rotations.FromEuler(euler));
        return added.Add<T>();
    }

    public MeshRenderer AddMesh(Mesh mesh, Material material, Vector3 position)
    {
        var renderer = Add<MeshRenderer>(position);
        renderer.Mesh = mesh;
        renderer.Material = material;
        return renderer;
    }

    public Picture Shoot()
    {
        Renderer.Draw();
        var picture = Picture.Read(Renderer.Device.Gl);
        // Asked after the read, so that errors of drawing and of reading both show.
        Assert.Equal(GLEnum.NoError, Renderer.Device.Gl.GetError());
        return picture;
    }

    public void Dispose() => World.Dispose();

    /// <summary>
    /// The hint comes before the window, because SDL chooses its video driver when video starts.
    /// </summary>
    private static GraphicsDevice OpenDevice()
    {
        // It needs EGL, which only Linux brings along. Elsewhere there is always a screen to hide a window on.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);

        return new GraphicsDevice(new Window("Studio", (Size, Size), isHidden: true).Context.GetProcAddress);
    }
}

/// <summary>What stood in the window; pixels count from the bottom left.</summary>
public sealed class Picture
{
    private readonly byte[] pixels = new byte[Studio.Size * Studio.Size * 4];

    public Color32 this[int x, int y]
    {
        get
        {
            // Four bytes a pixel, row after row: (32, 32) starts at (32 * 64 + 32) * 4 = 8320.
            // Both numbers must be 0 to 63, as an x of 64 would mean the next row.
            var at = ((y * Studio.Size) + x) * 4;
            return new Color32(pixels[at], pixels[at + 1], pixels[at + 2]);
        }
    }

    public Color32 Middle => this[Studio.Size / 2, Studio.Size / 2];

    public static Picture Read(GL gl)
    {
        var picture = new Picture();
        gl.ReadPixels(0, 0, Studio.Size, Studio.Size, PixelFormat.Rgba, PixelType.UnsignedByte, picture.pixels.AsSpan());
        return picture;
    }
}
