using Engine.Graphics;
using Engine.Physics;

namespace Game.World.Courses;

/// <summary>One thing of many that are drawn together.</summary>
/// <param name="Collision">Null for what nothing collides with.</param>
internal readonly record struct SceneryItem(SceneryModel Model, Matrix4x4 Matrix, Bounds Bounds, float Size, CollisionMesh? Collision)
{
    public static SceneryItem At(SceneryModel model, in Placement place) => new(
        model, place.Matrix, model.Bounds.Transform(place.Matrix), model.Size * place.Scale, place.IsObstacle ? model.Collision : null);
}

/// <summary>Draws all plants and rocks of a stretch: hundreds of them cost less than a few objects.</summary>
internal sealed class SceneryRenderer(SceneryItem[] items) : Renderer
{
    public override Bounds Bounds { get; } = items.Aggregate(Bounds.Empty, (all, item) => all.Include(item.Bounds));

    protected override void Submit(DrawList draws)
    {
        foreach (ref readonly var item in items.AsSpan())
        {
            if (!draws.SeesStanding(item.Bounds))
                continue;

            draws.Place(item.Bounds);
            item.Model.Submit(draws, item.Matrix, item.Size, draws.FinestLevel);
        }
    }
}
