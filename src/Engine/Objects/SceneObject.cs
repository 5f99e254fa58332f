namespace Engine;

/// <summary>
/// A named place in the tree of a <see cref="Scene"/> that carries components. Activating it runs the created
/// and enabled calls of everything below it before the activating call returns.
/// </summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> components = [];
    private GameWorld? world;
    private bool activeSelf;

    /// <summary>
    /// Makes an object at the root of a scene, or below a parent. Build trees inactive and activate them when
    /// they are complete, so that no component is created before its neighbours are there.
    /// </summary>
    public SceneObject(string name, Scene scene, Transform? parent = null, bool active = true)
    {
        Name = name;
        Scene = parent?.Object.Scene ?? scene;
        world = scene.World;
        Transform = new Transform(this);
        activeSelf = active;
        if (parent is null)
            Scene.AddRoot(this);
        else
        {
            Transform.SetParent(parent, keepWorldPose: false);
            Layer = parent.Object.Layer;
        }

        IsActive = active && (parent?.Object.IsActive ?? true);
    }

    public SceneObject(string name, Transform parent, bool active = true)
        : this(name, parent.Object.Scene, parent, active)
    {
    }

    public string Name { get; set; }

    /// <summary>0 to 31. Physics queries, cameras and collisions choose by it. New objects take their parent's.</summary>
    public int Layer { get; set; }

    public Transform Transform { get; }

    public Scene Scene { get; internal set; }

    public override GameWorld World => world ?? throw new MissingObjectException(Name);

    /// <summary>Whether the object and all its parents are switched on.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The object's own switch.</summary>
    public bool IsActiveSelf
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value)
                return;

            activeSelf = value;
            RefreshActive();
        }
    }

    /// <summary>In the order in which they were added; destroyed ones stay until the end of the frame.</summary>
    public IReadOnlyList<Component> Components => components;

    /// <summary>Grows whenever components come or go.</summary>
    internal int ComponentsVersion { get; private set; }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>On an active object the created and enabled calls have run when this returns.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (IsDestroyed)
            throw new MissingObjectException(Name);

        component.Attach(this);
        World.Serve?.Invoke(component);
        components.Add(component);
        ComponentsVersion++;
        if (IsActive)
        {
            component.RunCreated();
            component.RefreshRunning();
        }

        return component;
    }

    /// <summary>The first component with this class or ability, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                return found;
        }

        return null;
    }

    /// <summary>Like <see cref="Get{T}"/>, for what a template promises to hold.</summary>
    public T Require<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"'{Name}' has no {typeof(T).Name}.");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !IsActive))
            return null;

        if (Get<T>() is { } own)
            return own;

        var children = Transform.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Object.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>The nearest on this object or above it.</summary>
    public T? GetInParents<T>(bool includeInactive = true) where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
        {
            if ((includeInactive || at.Object.IsActive) && at.Object.Get<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Like <see cref="GetInParents{T}"/>, for parts that only make sense below such a thing.</summary>
    public T RequireInParents<T>() where T : class =>
        GetInParents<T>() ?? throw new InvalidOperationException($"'{Name}' belongs below a {typeof(T).Name}.");

    /// <summary>Adds all on this object and below it to the list, depth first, parents before children.</summary>
    public void CollectInChildren<T>(List<T> results, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || (!includeInactive && !IsActive))
            return;

        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                results.Add(found);
        }

        var children = Transform.Children;
        for (var i = 0; i < children.Count; i++)
            children[i].Object.CollectInChildren(results, includeInactive);
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var results = new List<T>();
        CollectInChildren(results, includeInactive);
        return results;
    }

    public override void DestroyNow()
    {
        if (world is null)
            return;

        if (!IsDestroyed)
            MarkDestroyed();

        // Switch the whole tree off first, so that no component meets a half-removed neighbour.
        RefreshActive();
        while (Transform.Children.Count > 0)
            Transform.Children[^1].Object.DestroyNow();

        while (components.Count > 0)
            components[^1].DestroyNow();

        Transform.Leave();
        world = null;
    }

    /// <summary>Moves the object to the root of the scene that no scene change unloads.</summary>
    public void KeepAcrossScenes()
    {
        Transform.SetParent(null);
        World.Scenes.Move(this, World.Scenes.Persistent);
    }

    public override string ToString() => Name;

    internal void Detach(Component component)
    {
        components.Remove(component);
        ComponentsVersion++;
    }

    internal void RefreshActive()
    {
        var active = activeSelf && !IsDestroyed && (Transform.Parent?.Object.IsActive ?? true);
        if (active == IsActive)
            return;

        var changed = new List<SceneObject>();
        SetActive(active, changed);
        if (active)
        {
            // All are created before the first is enabled: an enabled component may call its neighbours.
            foreach (var each in changed)
                each.ForComponents(static component => component.RunCreated());
        }

        foreach (var each in changed)
            each.ForComponents(static component => component.RefreshRunning());
    }

    internal override void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in components)
            component.MarkDestroyed();

        foreach (var child in Transform.Children)
            child.Object.MarkDestroyed();
    }

    internal void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in Transform.Children)
            child.Object.MoveTo(scene);
    }

    private void SetActive(bool active, List<SceneObject> changed)
    {
        IsActive = active;
        changed.Add(this);
        foreach (var child in Transform.Children)
        {
            if (child.Object is { activeSelf: true } below && below.IsActive != active)
                below.SetActive(active, changed);
        }
    }

    private void ForComponents(Action<Component> call)
    {
        for (var i = 0; i < components.Count;)
        {
            var (component, version) = (components[i], ComponentsVersion);
            if (IsActive || component.IsRunning)
                call(component);

            // A call may add and remove components. Then it begins again: who had the call already ignores it.
            i = version == ComponentsVersion ? i + 1 : 0;
        }
    }
}
