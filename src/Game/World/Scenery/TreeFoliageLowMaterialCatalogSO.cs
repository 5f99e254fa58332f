using Engine.Content;

namespace Kestrun.LevelDesign;

/// <summary>Which cheap materials plants get where a picture may cost little. Both are named as their files in content/materials.</summary>
[SettingsFile("GameSettings/TreeFoliageLowMaterialCatalog")]
public sealed record TreeFoliageLowMaterialCatalogSO
{
    /// <summary>Of two for the same material the last counts.</summary>
    public IReadOnlyList<TreeFoliageLowMaterialMapping> Mappings { get; init; } = [];

    public string? FindLowMaterial(string stock) => Mappings.LastOrDefault(pair => pair.StockMaterial == stock)?.LowMaterial;
}

public sealed record TreeFoliageLowMaterialMapping(string StockMaterial, string LowMaterial);
