using Engine.Content;

namespace Utilities.Quality;

/// <summary>How machines are sorted by what they can draw: a score from 0 to 100 of what the system tells, and names that say more.</summary>
[SettingsFile("GameSettings/QualityDeviceTierSettings")]
public sealed record QualityDeviceTierSettingsSO
{
    /// <summary>The first that fits a graphics processor counts.</summary>
    public IReadOnlyList<QualityGpuPerformanceClass> Graphics { get; init; } = [];

    /// <summary>Whatever the score, all others get no higher tier than this.</summary>
    public QualityLevel MaxUnknownTier { get; init; } = QualityLevel.High;

    /// <summary>From this score on a machine gets this tier.</summary>
    public float ThresholdLowMid { get; init; } = 28;

    public float ThresholdMedium { get; init; } = 42;

    public float ThresholdMidHigh { get; init; } = 60;

    public float ThresholdHigh { get; init; } = 78;

    /// <summary>What the points for a machine's abilities count. The weights need not add up to 1.</summary>
    public float WHeuristic { get; init; } = 0.35f;

    /// <summary>What computing power counts.</summary>
    public float WAlu { get; init; } = 0.25f;

    /// <summary>What the speed of the memory counts.</summary>
    public float WBandwidth { get; init; } = 0.25f;

    /// <summary>What a small window counts.</summary>
    public float WFill { get; init; } = 0.05f;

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
}

/// <summary>Graphics processors that are about equally fast.</summary>
public sealed record QualityGpuPerformanceClass
{
    /// <summary>Parts of their names, without signs such as "(TM)".</summary>
    public required IReadOnlyList<string> Names { get; init; }

    /// <summary>Added to the machine's points.</summary>
    public int Points { get; init; }

    /// <summary>They get no lower tier than this, whatever the score.</summary>
    public QualityLevel MinBaseTier { get; init; } = QualityLevel.Low;

    /// <summary>They get no higher tier than this.</summary>
    public QualityLevel MaxBaseTier { get; init; } = QualityLevel.High;
}
