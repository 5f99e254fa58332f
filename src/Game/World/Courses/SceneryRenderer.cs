using Engine.Graphics;

namespace Game.World.Courses;

/// <summary>One thing of many that are drawn together.</summary>
internal readonly record struct SceneryItem(SceneryModel Model, Matrix4x4 Matrix, Bounds Bounds, float Size, float SeenWithin)
{
    public static SceneryItem At(SceneryModel model, in Placement place) => new(
        model, place.Matrix, model.Bounds.Transform(place.Matrix), model.Size * place.Scale, place.SeenWithin);
}

/// <summary>Draws all plants and rocks of a stretch: hundreds of them cost less than a few objects.</summary>
internal sealed class SceneryRenderer(SceneryItem[] items) : Renderer
{
    public override Bounds Bounds { get; } = items.Aggregate(Bounds.Empty, (all, item) => all.Include(item.Bounds));

    /// <summary>How much of a straight way leads through plants and rocks.</summary>
    public float MetresInside(Vector3 from, Vector3 to)
    {
        if (Bounds.ShareOfWay(from, to) == 0)
            return 0;

        var share = 0f;
        foreach (ref readonly var item in items.AsSpan())
            share += item.Bounds.ShareOfWay(from, to);

        return share * Vector3.Distance(from, to);
    }

    protected override void Submit(DrawList draws)
    {
        var eye = draws.CameraToWorld.Translation;
        foreach (ref readonly var item in items.AsSpan())
        {
            if (Vector3.DistanceSquared(eye, item.Matrix.Translation) > item.SeenWithin * item.SeenWithin || !draws.SeesStanding(item.Bounds))
                continue;

            draws.Place(item.Bounds);
            item.Model.Submit(draws, item.Matrix, item.Size, draws.FinestLevel);
        }
    }
}
