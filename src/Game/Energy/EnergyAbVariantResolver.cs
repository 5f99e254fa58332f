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
    /// <summary>As the server names it; empty when it names none.</summary>
    string VariantKey { get; }

    int MaxSegments { get; }

    TimeSpan RegenDuration { get; }

    /// <summary>The level that a player must have reached before launches cost energy; below 0 they never do.</summary>
    int ActivationLevel { get; }

    bool IsActivationLevelReached(int level);
}

public sealed class EnergyAbVariantResolver(IRemoteConfig remote, EnergyAbCatalogSO catalogue, SpinnerEnergySystemConfig config)
    : IEnergyAbVariantResolver
{
    public string VariantKey => remote.GetString("energyAb");

    public int MaxSegments => Math.Max(1, Row?.MaxSegments ?? config.MaxSegments);

    public TimeSpan RegenDuration => TimeSpan.FromMinutes(Math.Max(0.01, Row?.RegenDurationInMinutes ?? config.RegenDurationInMinutes));

    public int ActivationLevel => Row?.ActivationLevelId ?? config.ActivationLevelId;

    private VariantEnergySettings? Row => catalogue.Variants.FindVariantOrDefault(VariantKey, EnergyAbCatalogSO.Standard);

    public bool IsActivationLevelReached(int level) => ActivationLevel >= 0 && level >= ActivationLevel;
}
