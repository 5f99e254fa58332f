using Engine.Graphics;
using Engine.Physics;

namespace Engine.Content;

/// <summary>
/// A tree of named nodes from a modelling tool: what is drawn and what is touched at each. It never changes and is
/// shared; <see cref="Instantiate"/> makes objects of it.
/// </summary>
public sealed class Model(string name, ModelNode root)
{
    public string Name { get; } = name;

    public ModelNode Root { get; } = root;

    /// <summary>All of them, parents before children.</summary>
    public IEnumerable<ModelNode> Nodes => Root.WithDescendants();

    /// <summary>The first node with this name.</summary>
    public ModelNode? Find(string node) => Nodes.FirstOrDefault(candidate => candidate.Name == node);

    /// <summary>A new object tree below a parent. Keep it inactive to add components first.</summary>
    public SceneObject Instantiate(Transform parent, bool active = true) => Root.Instantiate(parent, active);

    /// <summary>Gives an object that is still inactive what the root has, and all that is below it. Its name and pose stay.</summary>
    public void AddTo(SceneObject target) => Root.Fill(target);

    public override string ToString() => Name;
}

/// <summary>One node of a <see cref="Model"/>, placed relative to its parent.</summary>
public sealed class ModelNode
{
    /// <summary>Part of the picture's height below which the next coarser level is shown; the last stays to the end.</summary>
    private static readonly float[] LevelHeights = [0.25f, 0.06f, 0.02f];

    public required string Name { get; init; }

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public Mesh? Mesh { get; init; }

    /// <summary>One for each sub-mesh.</summary>
    public IReadOnlyList<Material> Materials { get; init; } = [];

    /// <summary>A shape to collide with, which is not seen.</summary>
    public CollisionMesh? Collision { get; init; }

    public IReadOnlyList<ModelNode> Children { get; init; } = [];

    /// <summary>The node and all below it as new objects. Their components wait until the whole tree is there.</summary>
    public SceneObject Instantiate(Transform parent, bool active = true) => Instantiate(new SceneObject(Name, parent, active: false), active);

    internal IEnumerable<ModelNode> WithDescendants() => Children.SelectMany(child => child.WithDescendants()).Prepend(this);

    internal SceneObject Instantiate(SceneObject target, bool active)
    {
        target.Transform.SetLocalPose(Position, Rotation);
        target.Transform.LocalScale = Scale;
        Fill(target);
        target.IsActiveSelf = active;
        return target;
    }

    internal void Fill(SceneObject target)
    {
        if (Mesh is not null)
            target.Add(new MeshRenderer { Mesh = Mesh }).Materials.AddRange(Materials);

        if (Collision is not null)
            target.Add(new MeshCollider { Mesh = Collision });

        foreach (var child in Children)
            child.Instantiate(target.Transform);

        AddLevels(target);
    }

    /// <summary>Children called LOD0, LOD1, … show the same thing ever more coarsely; only one of them is drawn. Numbers may be left out.</summary>
    private void AddLevels(SceneObject target)
    {
        var levels = new List<LodLevel>();
        for (var number = 0; number <= LevelHeights.Length; number++)
        {
            if (target.Transform.Find($"LOD{number}") is not { } level)
                continue;

            if (levels.Count > 0)
                levels[^1] = levels[^1] with { ScreenHeight = LevelHeights[number - 1] };

            levels.Add(new LodLevel(0, [.. level.Object.GetAllInChildren<Renderer>(true)]));
        }

        if (levels.Count < 2)
            return;

        var group = target.Add<LodGroup>();
        group.SetLevels([.. levels]);
        group.RecalculateBounds();
    }
}
