using Engine.Content;
using Engine.Graphics;
using Utilities;

namespace Game.World.Grass;

/// <summary>What a band of quality has in place of a plant's own model and material. What is left out stays.</summary>
public sealed record PlantLook
{
    public string? CustomMesh { get; init; }

    public string? Material { get; init; }
}

/// <summary>The models of a plant, ready to be drawn in any band of quality.</summary>
internal sealed class PlantModels
{
    private readonly Dictionary<QualityBand, GrassModel?> models;

    /// <summary>Throws a <see cref="ContentException"/> if one can't be read.</summary>
    public PlantModels(PlantKind kind, ContentStore content)
    {
        var own = Load(kind.CustomMesh, kind.Material);
        models = Enum.GetValues<QualityBand>().ToDictionary(
            static band => band,
            band => kind.Bands.GetValueOrDefault(band) is { } look ? Load(look.CustomMesh ?? kind.CustomMesh, look.Material ?? kind.Material) : own);

        GrassModel? Load(string? name, string? material)
        {
            if (name is null)
                return null;

            var levels = content.Load<Model>(name).Nodes.Where(static node => node is { Mesh: not null, Materials.Count: > 0 }).ToArray();
            if (levels.Length == 0)
                throw new ContentException($"Nothing of the model '{name}' can be seen.");

            var look = material is null ? levels[0].Materials[0] : content.Load<Material>(material);
            return new GrassModel(levels[0].Mesh!, levels[^1].Mesh!, look, kind.Height);
        }
    }

    /// <summary>Null where the plant has blades.</summary>
    public GrassModel? For(QualityBand band) => models[band];
}
