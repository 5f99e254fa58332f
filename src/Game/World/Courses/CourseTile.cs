using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.World.Grass;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.World.Courses;

/// <summary>A part of a course, from its borders to the last blade, that wakes and sleeps as one.</summary>
internal sealed record CourseTile
{
    public const float Length = 256;

    public required int Index { get; init; }

    /// <summary>What can be driven on.</summary>
    public required HeightField Field { get; init; }

    /// <summary>Each makes one, for one level that stands.</summary>
    public required IReadOnlyList<Func<Renderer>> Renderers { get; init; }

    public required TileGrass Grass { get; init; }

    /// <summary>From near to far.</summary>
    public required IReadOnlyList<TilePart> Parts { get; init; }

    /// <summary>The land, without its <see cref="Parts"/>.</summary>
    public SceneObject Instantiate(Transform terrain)
    {
        var world = terrain.Object.World;
        var target = new SceneObject($"terrain_{Index * Length}_{(Index + 1) * Length}", terrain) { Layer = Layers.Environment };
        target.Add(new HeightFieldCollider { Field = Field, Material = GroundMaterial.Of(world).Material });
        ShowGrass(target);
        foreach (var make in Renderers)
            target.Add(make());

        return target;
    }

    /// <summary>Also in place of what grew there before.</summary>
    /// <param name="target">What was instantiated.</param>
    public void ShowGrass(SceneObject target)
    {
        foreach (var old in target.Components.Where(static part => part is GrassSystem or GrassRenderer).ToArray())
            old.DestroyNow();

        PerformanceMarker.Begin("Boot/Grass/PlaceBudget");
        if (Grass.Grow() is { Length: > 0 } cells)
            target.Add(new GrassSystem(cells, target.World.Get<ContentStore>().Load<Material>("grass")));

        PerformanceMarker.End();
    }
}
