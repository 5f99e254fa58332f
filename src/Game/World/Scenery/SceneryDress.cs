using Engine.Graphics;

namespace Game.World.Scenery;

/// <summary>What a model wears in one level that stands, since cheap materials may take the place of its own there.</summary>
internal sealed class SceneryDress(SceneryModel model)
{
    /// <summary>Of each of its levels of detail.</summary>
    public IReadOnlyList<Material>[] Materials { get; private set; } = model.Materials;

    public bool IsOwn => Materials[0].SequenceEqual(model.Materials[0]);

    /// <param name="choose">Gets the model's own materials one by one.</param>
    public void Change(Converter<Material, Material> choose) =>
        Materials = Array.ConvertAll(model.Materials, IReadOnlyList<Material> (level) => level.Select(choose.Invoke).ToArray());
}
