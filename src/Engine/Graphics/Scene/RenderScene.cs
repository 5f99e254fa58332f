using Engine.Platform;

namespace Engine.Graphics;

/// <summary>
/// Everything that can be seen in a world: renderers, cameras, lights and the settings they share. It only collects;
/// a <see cref="ForwardRenderer"/> draws it, and without one the world runs just the same.
/// </summary>
public sealed class RenderScene
{
    private readonly List<Renderer> renderers = [];
    private readonly List<Camera> cameras = [];
    private readonly List<Light> lights = [];
    private readonly HashSet<object> covers = [];

    private RenderScene(Screen screen) => Screen = screen;

    /// <summary>Sky, ambient light and fog of the level.</summary>
    public RenderSettings Settings { get; set; } = new();

    /// <summary>How much work a picture may cost.</summary>
    public PipelineSettings Pipeline { get; set; } = new();

    /// <summary>Names a file below "recorded" in the folder of the shaders. What it lists gets ready before it is seen.</summary>
    public string? Recording { get; set; }

    /// <summary>How that is done.</summary>
    public WarmupPlan Warmup { get; set; } = new();

    /// <summary>Who finds out which grass is seen. The picture is the same.</summary>
    public GrassRendererType GrassRenderer { get; set; }

    /// <summary>Something covers the whole window, so cameras that draw on it rest.</summary>
    public bool IsCovered => covers.Count > 0;

    /// <summary>While one is set, all others that draw on the window rest, whether that is covered or not.</summary>
    public Camera? OnlyCamera { get; set; }

    /// <summary>
    /// The window's picture is shown through them, one after the other. Each finds it in "_MainTex", and costs another pass over all pixels.
    /// </summary>
    public List<Material> ImageEffects { get; } = [];

    /// <summary>Values that every shader can read.</summary>
    public ShaderValues Globals { get; } = new();

    /// <summary>For what will be seen soon.</summary>
    public UploadQueue Uploads { get; } = new();

    /// <summary>Enabled cameras in the order in which they draw.</summary>
    public IReadOnlyList<Camera> Cameras => cameras;

    public IReadOnlyList<Renderer> Renderers => renderers;

    /// <summary>The camera that the player looks through: the last to draw on the window.</summary>
    public Camera? MainCamera
    {
        get
        {
            for (var i = cameras.Count - 1; i >= 0; i--)
            {
                if (cameras[i].Target is null)
                    return cameras[i];
            }

            return null;
        }
    }

    /// <summary>The light that casts the shadows: the one that the settings name, or the brightest.</summary>
    internal Light? Sun
    {
        get
        {
            if (Settings.Sun is { IsRunning: true } chosen)
                return chosen;

            Light? brightest = null;
            foreach (var light in lights)
            {
                if (brightest is null || light.Intensity > brightest.Intensity)
                    brightest = light;
            }

            return brightest;
        }
    }

    /// <summary>Whether a camera draws on the window in this frame.</summary>
    internal bool HasPicture => OnlyCamera is not null || !IsCovered;

    internal Screen Screen { get; }

    internal List<Preparation> Preparations { get; } = [];

    internal List<LodGroup> LodGroups { get; } = [];

    /// <summary>The one of this world, made when first asked for.</summary>
    public static RenderScene Of(GameWorld world)
    {
        if (world.Find<RenderScene>() is { } known)
            return known;

        var scene = world.AddModule(new RenderScene(world.Find<Screen>() ?? new Screen()));
        world.AddPhase(FramePhase.Input, scene.ForgetFrame);
        return scene;
    }

    /// <summary>Tells whether something covers the whole window now. Others may do so at the same time.</summary>
    public void SetCover(object cover, bool on)
    {
        if (on)
            covers.Add(cover);
        else
            covers.Remove(cover);
    }

    /// <summary>
    /// Draws straight into a target before the cameras of this frame, for textures that the game paints itself. The matrix
    /// leads to the target: -1 to 1 from left to right and from bottom to top. Without a geometry the whole target is covered.
    /// </summary>
    public void DrawInto(RenderTarget target, Material material, Geometry? geometry = null, Matrix4x4? toTarget = null, Color? clear = null) =>
        Preparations.Add(new Preparation(material, target, geometry, toTarget ?? Matrix4x4.Identity, clear, default));

    internal void Add(Renderer renderer)
    {
        renderer.SceneIndex = renderers.Count;
        renderers.Add(renderer);
        // Much of it shows up only later, such as the dust of a run, or what lies beside the view until it turns.
        if (renderer is MeshRenderer { Mesh: { } mesh })
            Uploads.Add(mesh);

        foreach (var material in renderer.Materials)
            Uploads.Add(material);
    }

    internal void Remove(Renderer renderer)
    {
        var last = renderers[^1];
        renderers[renderer.SceneIndex] = last;
        last.SceneIndex = renderer.SceneIndex;
        renderers.RemoveAt(renderers.Count - 1);
    }

    internal void Add(Light light) => lights.Add(light);

    internal void Remove(Light light) => lights.Remove(light);

    internal void Add(Camera camera)
    {
        var at = cameras.Count;
        while (at > 0 && cameras[at - 1].Depth > camera.Depth)
            at--;

        cameras.Insert(at, camera);
    }

    internal void Remove(Camera camera) => cameras.Remove(camera);

    internal bool IsDrawing(Camera camera) => camera.Target is not null || (OnlyCamera is null ? !IsCovered : camera == OnlyCamera);

    /// <summary>Drops what was asked for the last frame only, whether it was drawn or not.</summary>
    private void ForgetFrame() => Preparations.Clear();
}
