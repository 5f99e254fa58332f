using Engine.Content;

namespace SpinnerEnergySystem.Configs;

/// <summary>What launches cost, and how energy comes back.</summary>
[SettingsFile("EnergySystem/SpinnerEnergySystemConfig")]
[FormerField("refillCost", nameof(RefillPrice))]
public sealed record SpinnerEnergySystemConfig
{
    /// <summary>False makes every launch free.</summary>
    public bool IsEnabled { get; init; } = true;

    /// <summary>More than this doesn't come back by itself. Players can buy more.</summary>
    [From(1)]
    public int MaxSegments { get; init; } = 30;

    /// <summary>The unit in which energy is saved. It changes nothing of what players have, nor how long one takes to come back.</summary>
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

    /// <summary>Energy for the advert of the popup "Low energy".</summary>
    [From(0)]
    public int EmergencyBoostSegments { get; init; } = 2;

    /// <summary>Energy for the advert of the popup "Out of energy".</summary>
    [From(0)]
    public int OutOfEnergyAdSegments { get; init; } = 1;

    public LightOffSettings LightOff { get; init; } = new();

    internal double PerSegmentSeconds => Math.Max(0.0001, PerSegmentDurationInMinutes * 60);
}

/// <summary>When there is no energy, its icon flickers and goes dark like a lamp, again and again. Times are in seconds.</summary>
public sealed record LightOffSettings
{
    /// <summary>Otherwise the icon stays lit until somebody plays it.</summary>
    public bool PlayOnEnable { get; init; } = true;

    /// <summary>How long the light is steady before it flickers.</summary>
    [From(0)]
    public float StartDelay { get; init; } = 0.5f;

    /// <summary>How long it then stays dark.</summary>
    [From(0)]
    public float OffHold { get; init; } = 0.35f;

    /// <summary>Once it is lit again.</summary>
    [From(0)]
    public float LoopPause { get; init; } = 0.2f;

    /// <summary>Of all times here and of the flicker: 2 takes half as long.</summary>
    [From(0.01)]
    public float Speed { get; init; } = 1;

    /// <summary>How dark the lit icon is, 0 to 1.</summary>
    [From(0, to: 1)]
    public float StartAlpha { get; init; }

    /// <summary>The same for the dark one.</summary>
    [From(0, to: 1)]
    public float EndAlpha { get; init; } = 1;
}
