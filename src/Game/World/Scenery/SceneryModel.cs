using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Utilities;

namespace Game.World.Scenery;

/// <summary>A plant, a rock or another thing that only stands there, ready to be drawn many times.</summary>
internal sealed class SceneryModel
{
    private readonly ModelNode[] levels;

    private SceneryModel(ModelNode[] levels, CollisionMesh[] shapes)
    {
        (this.levels, Shapes) = (levels, shapes);
        Materials = Array.ConvertAll(levels, static IReadOnlyList<Material> (level) => level.Materials);
        Bounds = levels[0].Mesh!.Bounds;
        Size = Bounds.Size.Largest();
    }

    public Bounds Bounds { get; }

    public float Size { get; }

    /// <summary>As it is seen from near.</summary>
    public ModelNode Finest => levels[0];

    /// <summary>Its own, of each level of detail.</summary>
    public IReadOnlyList<Material>[] Materials { get; }

    /// <summary>What a whirlix runs into, each convex. A gate has two.</summary>
    public IReadOnlyList<CollisionMesh> Shapes { get; }

    /// <summary>The coarsest level.</summary>
    public Mesh Outline => levels[^1].Mesh!;

    /// <summary>So wide that it spans the road, and daylight falls through.</summary>
    public bool IsGate => Bounds.Size.X >= 15;

    /// <summary>High and thick enough to darken the ground below it.</summary>
    public bool IsSolid => Bounds.Size.Y > 0.5f && !IsGate && levels[0].Materials.Any(material => material.CastsShadows);

    /// <summary>The same for single trees that are always drawn with cheap materials.</summary>
    public SceneryModel ForcedLow => field ??= new(levels, [.. Shapes]) { IsForcedLow = true };

    public bool IsForcedLow { get; private init; }

    /// <summary>Null for a model with parts of its own, which must be objects.</summary>
    /// <param name="paint">Gives its levels other colours.</param>
    public static SceneryModel? From(Model model, Converter<ModelNode, ModelNode>? paint = null)
    {
        var levels = model.Root.Children.Where(node => node.Name.StartsWith("LOD", StringComparison.Ordinal)).ToArray();
        var rest = model.Root.Children.Except(levels).ToArray();
        var shapes = rest.Select(node => node.Collision).OfType<CollisionMesh>().ToArray();
        if (levels.Length == 0 || shapes.Length < rest.Length)
            return null;

        return new SceneryModel(paint is null ? levels : Array.ConvertAll(levels, paint), shapes);
    }

    /// <summary>The same in other colours.</summary>
    public SceneryModel Paint(Converter<ModelNode, ModelNode> paint) => new(Array.ConvertAll(levels, paint), [.. Shapes]);

    /// <param name="size">In the world.</param>
    /// <param name="finest">The finest level that it needs.</param>
    /// <param name="materials">Of each level, in place of its own.</param>
    public void Submit(
        DrawList draws, in Matrix4x4 place, float size, int finest = 0, QualityPreset? quality = null, IReadOnlyList<Material>[]? materials = null)
    {
        quality ??= QualityPreset.Usual;
        var height = draws.ScreenHeight(place.Translation, size);
        if (height < quality.TreeCulledScreenHeight)
            return;

        ReadOnlySpan<float> heights = [quality.TreeLod0ScreenHeight, quality.TreeLod1ScreenHeight, quality.TreeLod2ScreenHeight];
        var shown = draws.ChooseLevel(height, heights, levels.Length, finest);
        draws.Add(levels[shown].Mesh!, (materials ?? Materials)[shown], place);
    }
}
