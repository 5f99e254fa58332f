using Engine.Content;
using Engine.Graphics;
using Engine.Physics;
using Game.World.Courses;
using Kestrun.Whirlix.Surface;
using TheOrvanel;

namespace Game.World;

/// <summary>
/// What one level that stands has of a tile for itself: its renderers, and grass that only its whirlix mows. Made in another thread, so that a run
/// needn't wait for it.
/// </summary>
internal sealed class StandingTile(CourseTile tile)
{
    private readonly Renderer[] renderers = [.. tile.Renderers.Select(static make => make())];
    private GrassCell[] grass = tile.Grass.Grow();

    /// <summary>What stands on the land, from near to far.</summary>
    public IReadOnlyList<TilePart> Parts => tile.Parts;

    /// <summary>The land, without its <see cref="Parts"/>. Only once.</summary>
    public SceneObject Instantiate(Transform terrain)
    {
        var world = terrain.Object.World;
        var name = $"terrain_{tile.Index * CourseTile.Length}_{(tile.Index + 1) * CourseTile.Length}";
        var target = new SceneObject(name, terrain) { Layer = Layers.Environment };
        target.Add(new HeightFieldCollider { Field = tile.Field, Material = GroundMaterial.Of(world).Material });
        ShowGrass(target);
        foreach (var renderer in renderers)
            target.Add(renderer);

        return target;
    }

    /// <summary>Plants anew what grows around a place.</summary>
    /// <param name="target">What was instantiated, if that is there.</param>
    public void PlantAnew(Vector2 place, float radius, SceneObject? target)
    {
        if (!tile.Grass.PlantAnew(place, radius))
            return;

        grass = tile.Grass.Grow();
        if (target is null)
            return;

        foreach (var old in target.Components.Where(static part => part is GrassSystem or GrassRenderer).ToArray())
            old.DestroyNow();

        ShowGrass(target);
    }

    private void ShowGrass(SceneObject target)
    {
        PerformanceMarker.Begin("Boot/Grass/PlaceBudget");
        if (grass.Length > 0)
            target.Add(new GrassSystem(grass, target.World.Get<ContentStore>().Load<Material>("grass")));

        PerformanceMarker.End();
    }
}
