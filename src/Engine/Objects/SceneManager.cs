namespace Engine;

/// <summary>
/// Fills a new scene with objects. What it adds stays inactive until it has returned and the load may activate;
/// report progress from 0 to 1 when the work is long.
/// </summary>
public delegate Task SceneBuilder(SceneObject root, IProgress<float> progress, CancellationToken cancellation);

/// <summary>The scenes that are loaded, and how to load more. Scenes are registered by name, in build order.</summary>
public sealed class SceneManager
{
    private readonly GameWorld world;
    private readonly List<(string Name, SceneBuilder Builder)> catalogue = [];
    private readonly List<Scene> loaded = [];
    private Scene active;

    internal SceneManager(GameWorld world)
    {
        this.world = world;
        Persistent = new Scene(world, "Persistent") { IsLoaded = true };
        active = Persistent;
    }

    /// <summary>A scene of this name begins to load.</summary>
    public event Action<string>? LoadBegan;

    /// <summary>After a scene has been activated, additive or not.</summary>
    public event Action<Scene>? SceneLoaded;

    /// <summary>Home of the objects that outlive every scene.</summary>
    public Scene Persistent { get; }

    /// <summary>Loaded scenes in order of loading, without <see cref="Persistent"/>.</summary>
    public IReadOnlyList<Scene> Loaded => loaded;

    /// <summary>New objects without a parent go here. The newest remaining scene takes over when it is unloaded.</summary>
    public Scene Active
    {
        get => active;
        set
        {
            if (!value.IsLoaded)
                throw new ArgumentException($"Scene '{value.Name}' is not loaded.", nameof(value));

            active = value;
        }
    }

    /// <summary>Of the registered scenes, in build order.</summary>
    public IReadOnlyList<string> Names => [.. catalogue.Select(entry => entry.Name)];

    /// <summary>Names a scene that can be loaded from now on. The order of registration gives the build index.</summary>
    public void Register(string name, SceneBuilder builder) => catalogue.Add((name, builder));

    /// <summary>The same for a scene that stands at once.</summary>
    public void Register(string name, Action<SceneObject> build) => Register(name, (root, _, _) =>
    {
        build(root);
        return Task.CompletedTask;
    });

    public Scene? Find(string name) => loaded.FindLast(scene => scene.Name == name);

    /// <summary>An empty scene, loaded at once; for tests and tools.</summary>
    public Scene Create(string name)
    {
        var scene = new Scene(world, name) { IsLoaded = true };
        loaded.Add(scene);
        if (active == Persistent)
            active = scene;

        return scene;
    }

    /// <summary>
    /// Begins to load a registered scene. A single load unloads all others when the new one activates. With
    /// <paramref name="hold"/> the finished scene waits for <see cref="SceneLoad.AllowActivation"/>.
    /// </summary>
    public SceneLoad Load(string name, bool additive, bool hold = false, CancellationToken cancellation = default)
    {
        var index = catalogue.FindIndex(entry => entry.Name == name);
        return index >= 0
            ? Load(name, catalogue[index].Builder, additive, hold, cancellation)
            : throw new ArgumentException($"No scene is called '{name}'.", nameof(name));
    }

    /// <summary>The same for a scene that isn't registered.</summary>
    public SceneLoad Load(string name, SceneBuilder builder, bool additive, bool hold = false, CancellationToken cancellation = default)
    {
        var load = new SceneLoad(name) { AllowActivation = !hold };
        LoadBegan?.Invoke(name);
        world.Run(() => load.Completion = RunLoad(load, builder, additive, cancellation));
        return load;
    }

    /// <summary>Destroys everything in the scene. Does nothing for one that is not loaded.</summary>
    public void Unload(Scene scene)
    {
        if (scene == Persistent || !loaded.Remove(scene))
            return;

        scene.IsLoaded = false;
        if (active == scene)
            active = loaded.Count > 0 ? loaded[^1] : Persistent;

        while (scene.Roots.Count > 0)
            scene.Roots[^1].DestroyNow();
    }

    internal void Move(SceneObject root, Scene scene)
    {
        root.Scene.RemoveRoot(root);
        root.MoveTo(scene);
        scene.AddRoot(root);
    }

    private async Task<Scene> RunLoad(SceneLoad load, SceneBuilder builder, bool additive, CancellationToken cancellation)
    {
        var scene = new Scene(world, load.Name);
        var root = new SceneObject(load.Name, scene, active: false);
        try
        {
            await builder(root, load, cancellation);
            cancellation.ThrowIfCancellationRequested();
            load.Report(1);
            while (!load.AllowActivation)
                await world.Tasks.NextFrame(cancellation);

            cancellation.ThrowIfCancellationRequested();
        }
        catch
        {
            root.DestroyNow();
            throw;
        }

        BringIn(scene, root, additive);
        return scene;
    }

    private void BringIn(Scene scene, SceneObject root, bool additive)
    {
        if (!additive)
        {
            foreach (var other in loaded.ToArray())
                Unload(other);
        }

        scene.IsLoaded = true;
        loaded.Add(scene);
        if (!additive || active == Persistent)
            active = scene;

        // What was built stands at the top of its scene; the holder only kept it inactive.
        while (root.Transform.Children.Count > 0)
            root.Transform.Children[0].SetParent(null, keepWorldPose: false);

        root.DestroyNow();
        SceneLoaded?.Invoke(scene);
    }
}
