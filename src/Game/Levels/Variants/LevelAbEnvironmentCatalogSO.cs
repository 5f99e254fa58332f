using Engine.Content;
using RemoteConfig;

namespace Kestrun.Whirlix;

/// <param name="LevelAssetKeys">One for each slot: the levels in the order in which this variant plays them.</param>
public sealed record VariantFunnelEnvironments(
    IReadOnlyList<string> LevelAssetKeys, string Variant = LevelAbEnvironmentCatalogSO.Standard, string ContainerKey = LevelTerrainRequest.Levels)
    : IVariantRow;

/// <summary>Which levels the variants of "levelAb" play. One without a row plays the levels as they are.</summary>
[SettingsFile("WhirlixSettings/LevelAbEnvironmentCatalog")]
public sealed record LevelAbEnvironmentCatalogSO
{
    public const string Standard = "LEVEL_DEF";

    public IReadOnlyList<VariantFunnelEnvironments> Variants { get; init; } = [];
}
