using Engine.Graphics;
using Kestrun.LevelDesign;
using Utilities;

namespace Game.World.Scenery;

/// <summary>One thing of many that are drawn together.</summary>
internal readonly record struct SceneryItem(SceneryModel Model, Matrix4x4 Matrix, Bounds Bounds, float Size, float SeenWithin)
{
    public static SceneryItem At(SceneryModel model, in Placement place) => new(
        model, place.Matrix, model.Bounds.Transform(place.Matrix), model.Size * place.Scale, place.SeenWithin);
}

/// <summary>Draws all plants and rocks of a stretch: hundreds of them cost less than a few objects.</summary>
internal sealed class SceneryRenderer(SceneryItem[] items) : Renderer
{
    /// <summary>The one that leans, and how it stands meanwhile.</summary>
    private (int Index, Matrix4x4 Matrix) leaning = (-1, default);
    private SceneryDress?[] dresses = [];
    private QualityController? quality;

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

    /// <summary>The number of what stands at this very place; -1 for nothing.</summary>
    public int IndexAt(Vector3 foot) =>
        Array.FindIndex(items, item => Vector3.DistanceSquared(item.Matrix.Translation, foot) < 1e-4f);

    public SceneryItem this[int index] => items[index];

    /// <summary>Shows one of them leaning about its foot. Only one at a time does.</summary>
    public void Lean(int index, Quaternion lean)
    {
        var matrix = items[index].Matrix;
        leaning = (index, (matrix with { Translation = default } * Matrix4x4.CreateFromQuaternion(lean)) with { Translation = matrix.Translation });
    }

    public void StandUpright() => leaning.Index = -1;

    protected override void OnCreated()
    {
        quality = World.Find<QualityController>();
        var foliage = Object.GetInParents<TreeFoliageLowMaterialApplier>();
        dresses = Array.ConvertAll(items, item => foliage?.DressOf(item.Model));
    }

    protected override void Submit(DrawList draws)
    {
        var eye = draws.CameraToWorld.Translation;
        var preset = quality?.Preset ?? QualityPreset.Usual;
        // What spans the road would seem to float without its shadow.
        var onlyGates = draws.IsShadowPass && !preset.TreeLod0CastShadows;
        for (var i = 0; i < items.Length; i++)
        {
            ref readonly var item = ref items[i];
            if (onlyGates && !item.Model.IsGate)
                continue;

            if (Vector3.DistanceSquared(eye, item.Matrix.Translation) > item.SeenWithin * item.SeenWithin || !draws.SeesStanding(item.Bounds))
                continue;

            draws.Place(item.Bounds);
            item.Model.Submit(draws, i == leaning.Index ? leaning.Matrix : item.Matrix, item.Size, quality: preset, materials: dresses[i]?.Materials);
        }
    }
}
