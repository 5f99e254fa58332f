using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;

namespace Utilities.Quality;

/// <summary>How machines are sorted by what they can draw: a score from 0 to 100 of what the system tells, and names that say more.</summary>
[SettingsFile("GameSettings/QualityDeviceTierSettings")]
public sealed record QualityDeviceTierSettingsSO : IJsonOnDeserialized
{
    /// <summary>The first that fits a graphics processor counts.</summary>
    public IReadOnlyList<QualityGpuPerformanceClass> Graphics { get; init; } = [];

    /// <summary>Whatever the score, all others get no higher tier than this.</summary>
    public QualityLevel MaxUnknownTier { get; init; } = QualityLevel.High;

    /// <summary>The three tiers that players may choose from, the cheapest first, by the one that suits their machine.</summary>
    public IReadOnlyDictionary<QualityLevel, IReadOnlyList<QualityLevel>> AllowedTiers { get; init; } =
        new Dictionary<QualityLevel, IReadOnlyList<QualityLevel>>
        {
            [QualityLevel.Low] = [QualityLevel.Low, QualityLevel.LowMid, QualityLevel.Medium],
            [QualityLevel.LowMid] = [QualityLevel.Low, QualityLevel.LowMid, QualityLevel.Medium],
            [QualityLevel.Medium] = [QualityLevel.LowMid, QualityLevel.Medium, QualityLevel.MidHigh],
            [QualityLevel.MidHigh] = [QualityLevel.Medium, QualityLevel.MidHigh, QualityLevel.High],
            [QualityLevel.High] = [QualityLevel.Medium, QualityLevel.MidHigh, QualityLevel.High],
        };

    /// <summary>From this score on a machine gets this tier.</summary>
    public float ThresholdLowMid { get; init; } = 28;

    public float ThresholdMedium { get; init; } = 42;

    public float ThresholdMidHigh { get; init; } = 60;

    public float ThresholdHigh { get; init; } = 78;

    /// <summary>What the points for a machine's abilities count. The weights need not add up to 1.</summary>
    [From(0)]
    public float WHeuristic { get; init; } = 0.35f;

    /// <summary>What computing power counts.</summary>
    [From(0)]
    public float WAlu { get; init; } = 0.25f;

    /// <summary>What the speed of the memory counts.</summary>
    [From(0)]
    public float WBandwidth { get; init; } = 0.25f;

    /// <summary>What a small window counts.</summary>
    [From(0)]
    public float WFill { get; init; } = 0.05f;

    /// <summary>What the time for a picture counts. It isn't measured, so it lifts or lowers the score of all machines alike.</summary>
    [From(0)]
    public float WScene { get; init; } = 0.05f;

    /// <summary>The time for a picture that all machines are said to take, in milliseconds.</summary>
    public float ReferenceSceneAvgMs { get; init; } = 16.6f;

    /// <summary>Milliseconds that score 100, and those that score 0.</summary>
    public float SceneMsFast { get; init; } = 12;

    public float SceneMsSlow { get; init; } = 30;

    /// <summary>Gigaflops that score 0, and those that score 100.</summary>
    public float AluLow { get; init; } = 150;

    public float AluHigh { get; init; } = 520;

    /// <summary>Gigabytes a second that score 0, and those that score 100.</summary>
    public float BwLow { get; init; } = 10;

    public float BwHigh { get; init; } = 55;

    /// <summary>Thousands of pixels that score 100, and those that score 0.</summary>
    public float FillBurdenLow { get; init; } = 200;

    public float FillBurdenHigh { get; init; } = 2000;

    /// <summary>As many points score 100.</summary>
    public float HeuristicDivisor { get; init; } = 10;

    /// <summary>Memory that is worth a point.</summary>
    public int RamThresholdMb { get; init; } = 6000;

    /// <summary>After so many days a machine is scored anew, even if nothing has changed.</summary>
    public int CacheTtlDays { get; init; } = 90;

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var tier in Enum.GetValues<QualityLevel>())
        {
            if (AllowedTiers.GetValueOrDefault(tier) is not [var low, var mid, var high] || low >= mid || mid >= high)
                throw new JsonException($"'allowedTiers' must give '{tier}' three tiers, the cheapest first.");
        }
    }
}

/// <summary>Graphics processors that are about equally fast.</summary>
public sealed record QualityGpuPerformanceClass : IJsonOnDeserialized
{
    /// <summary>Parts of their names, without signs such as "(TM)".</summary>
    public required IReadOnlyList<string> Names { get; init; }

    /// <summary>Added to the machine's points.</summary>
    public int Points { get; init; }

    /// <summary>They get no lower tier than this, whatever the score.</summary>
    public QualityLevel MinBaseTier { get; init; } = QualityLevel.Low;

    /// <summary>They get no higher tier than this.</summary>
    public QualityLevel MaxBaseTier { get; init; } = QualityLevel.High;

    /// <summary>Only machines with such graphics would notice, and not even start.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        if (MinBaseTier > MaxBaseTier)
            throw new JsonException("'minBaseTier' is above 'maxBaseTier'.");
    }
}
