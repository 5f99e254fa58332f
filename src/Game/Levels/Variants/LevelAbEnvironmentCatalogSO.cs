using Engine.Content;
using Kestrun.Whirlix;
using RemoteConfig;

namespace Game.Levels;

/// <param name="LevelAssetKeys">One for each slot: the levels in the order in which this variant plays them.</param>
public sealed record VariantFunnelEnvironments(
    IReadOnlyList<string> LevelAssetKeys, string Variant = LevelAbEnvironmentCatalogSO.Standard, string ContainerKey = LevelTerrainRequest.Levels)
    : IVariantRow
{
    /// <param name="slot">From 1. Behind the last comes the first again.</param>
    public LevelTerrainRequest? TerrainAt(int slot) =>
        LevelAssetKeys.AtSlot(slot) is { } key && !string.IsNullOrWhiteSpace(key)
            ? new LevelTerrainRequest(string.IsNullOrWhiteSpace(ContainerKey) ? LevelTerrainRequest.Levels : ContainerKey, key)
            : null;
}

/// <summary>Which levels the variants of "levelAb" play. One without a row plays the levels as they are.</summary>
[SettingsFile("WhirlixSettings/LevelAbEnvironmentCatalog")]
public sealed record LevelAbEnvironmentCatalogSO
{
    public const string Standard = "LEVEL_DEF";

    public IReadOnlyList<VariantFunnelEnvironments> Variants { get; init; } = [];
}
