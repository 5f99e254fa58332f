using Engine.Content;
using RemoteConfig;
using SpinnerEnergySystem.Configs;

namespace SpinnerEnergySystem.EnergyAb;

/// <param name="ActivationLevelId">The level that a player must have reached before launches cost energy; below 0 they never do.</param>
public sealed record VariantEnergySettings(
    string Variant = EnergyAbCatalogSO.Standard, int MaxSegments = 30, float RegenDurationInMinutes = 15, int ActivationLevelId = 2) : IVariantRow;

/// <summary>How much energy players have in the variants of "energyAb".</summary>
[SettingsFile("EnergySystem/EnergyAbCatalog")]
public sealed record EnergyAbCatalogSO
{
    public const string Standard = "ENERGY_DEF";

    public IReadOnlyList<VariantEnergySettings> Variants { get; init; } = [];
}

/// <summary>The rules of energy for this player. The server may change them at any time, so nobody keeps them.</summary>
public interface IEnergyAbVariantResolver
{
    int MaxSegments { get; }

    TimeSpan RegenDuration { get; }

    bool IsActivationLevelReached(int level);
}

public sealed class EnergyAbVariantResolver(IRemoteConfig remote, EnergyAbCatalogSO catalogue, SpinnerEnergySystemConfig config)
    : IEnergyAbVariantResolver
{
    public int MaxSegments => Math.Max(1, Row?.MaxSegments ?? config.MaxSegments);

    public TimeSpan RegenDuration => TimeSpan.FromMinutes(Math.Max(0.01, Row?.RegenDurationInMinutes ?? config.RegenDurationInMinutes));

    private VariantEnergySettings? Row => catalogue.Variants.FindVariantOrDefault(remote.GetString("energyAb"), EnergyAbCatalogSO.Standard);

    public bool IsActivationLevelReached(int level) =>
        (Row?.ActivationLevelId ?? config.ActivationLevelId) is >= 0 and var first && level >= first;
}
