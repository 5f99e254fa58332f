using Engine.Content;
using RemoteConfig;

namespace Game.Levels;

/// <param name="FunnelProfiles">Settings paths of what the whirlix wears, one for each level.</param>
public sealed record VariantFunnelProfiles(IReadOnlyList<string> FunnelProfiles, string Variant = SpinnerAbPartsCatalogSO.Standard) : IVariantRow;

/// <summary>What the whirlix wears in the variants of "spinnerAb". In one without a row the levels decide it.</summary>
[SettingsFile("WhirlixSettings/SpinnerAbPartsCatalog")]
public sealed record SpinnerAbPartsCatalogSO
{
    public const string Standard = "SPINNER_DEF";

    public IReadOnlyList<VariantFunnelProfiles> Variants { get; init; } = [];
}

/// <summary>The A/B test "spinnerAb" gives the whirlix other parts, level by level, and so also decides how many levels there are.</summary>
public interface ISpinnerAbPartsResolver
{
    /// <summary>0 for players without such a variant.</summary>
    int GetFunnelSlotCount();

    /// <param name="slot">The player's level.</param>
    bool TryGetFunnelProfile(int slot, [NotNullWhen(true)] out string? profile);
}

public sealed class SpinnerAbPartsResolver(LevelVariants variants, SpinnerAbPartsCatalogSO catalogue) : ISpinnerAbPartsResolver
{
    private VariantFunnelProfiles? Row => catalogue.Variants.FindVariantOrDefault(variants.Parts, SpinnerAbPartsCatalogSO.Standard);

    public int GetFunnelSlotCount() => Row?.FunnelProfiles.Count ?? 0;

    public bool TryGetFunnelProfile(int slot, [NotNullWhen(true)] out string? profile) =>
        !string.IsNullOrWhiteSpace(profile = Row?.FunnelProfiles.AtSlot(slot));
}
