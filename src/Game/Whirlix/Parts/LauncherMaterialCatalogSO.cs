using Engine.Content;

namespace Kestrun.Whirlix.Launcher;

/// <summary>The colours of the launcher, level by level.</summary>
[SettingsFile("WhirlixSettings/LauncherMaterialCatalog")]
public sealed record LauncherMaterialCatalogSO
{
    /// <summary>
    /// What models have where the level decides. Parts keep their own colours, since they are called by them.
    /// </summary>
    public string MasterMaterial { get; init; } = "band";

    /// <summary>The materials that take its place, from the first level on. After the last the first comes again.</summary>
    public IReadOnlyList<string> LevelMaterials { get; init; } = [];

    public string MaterialOf(int level) =>
        level < 1 || LevelMaterials.Count == 0 ? MasterMaterial : LevelMaterials[(level - 1) % LevelMaterials.Count];
}
