using Engine.Content;

namespace SpinnerEnergySystem.Configs;

/// <summary>What launches cost, and how energy comes back.</summary>
[SettingsFile("EnergySystem/SpinnerEnergySystemConfig")]
public sealed record SpinnerEnergySystemConfig
{
    /// <summary>False makes every launch free.</summary>
    public bool IsEnabled { get; init; } = true;

    /// <summary>More than this doesn't come back by itself. Players can buy more.</summary>
    [From(1)]
    public int MaxSegments { get; init; } = 30;

    /// <summary>In this unit energy is saved; it says nothing about how long one lasts or takes to come back.</summary>
    [From(0.01)]
    public float PerSegmentDurationInMinutes { get; init; } = 1;

    /// <summary>Until the next one is back.</summary>
    [From(0.01)]
    public float RegenDurationInMinutes { get; init; } = 15;

    /// <summary>The level that a player must have reached before launches cost energy; below 0 they never do.</summary>
    public int ActivationLevelId { get; init; } = 2;

    /// <summary>In diamonds, for all energy that is missing.</summary>
    [From(0)]
    public int RefillPrice { get; init; } = 20;

    internal double PerSegmentSeconds => Math.Max(0.0001, PerSegmentDurationInMinutes * 60);
}
