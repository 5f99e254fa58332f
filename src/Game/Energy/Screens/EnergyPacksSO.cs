using Engine.Content;
using IAP;

namespace SpinnerEnergySystem.Configs;

/// <summary>The energy that players can get at once.</summary>
[SettingsFile("EnergySystem/EnergyPacks")]
public sealed record EnergyPacksSO
{
    /// <summary>For diamonds.</summary>
    public IReadOnlyList<IAPReward> Packs { get; init; } = [];

    /// <summary>For an advert.</summary>
    public IAPReward DailyPack { get; init; } = new();

    /// <summary>How often the daily pack can be had.</summary>
    public int DailyRewardedCount { get; init; } = 3;
}
