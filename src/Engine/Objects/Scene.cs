namespace Engine;

/// <summary>A named set of root objects that is loaded and unloaded as one.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];

    internal Scene(GameWorld world, string name)
    {
        World = world;
        Name = name;
    }

    public string Name { get; }

    public GameWorld World { get; }

    /// <summary>False while the scene is being built, and again once its unloading begins.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>In order of arrival; searches walk them in this order.</summary>
    public IReadOnlyList<SceneObject> Roots => roots;

    internal void AddRoot(SceneObject root) => roots.Add(root);

    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal int IndexOfRoot(SceneObject root) => roots.IndexOf(root);

    internal void MoveRoot(SceneObject root, int index)
    {
        roots.Remove(root);
        roots.Insert(Math.Clamp(index, 0, roots.Count), root);
    }
}
