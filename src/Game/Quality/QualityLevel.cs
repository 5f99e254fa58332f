namespace Utilities;

/// <summary>How much a picture may cost. Saved as a number, so a number never changes its meaning.</summary>
public enum QualityLevel
{
    Low = 0,
    LowMid = 1,
    Medium = 2,
    MidHigh = 3,
    High = 4,
}

/// <summary>The levels at which an effect is on.</summary>
[Flags]
public enum QualityLevels
{
    None = 0,
    Low = 1,
    LowMid = 2,
    Medium = 4,
    MidHigh = 8,
    High = 16,
    All = Low | LowMid | Medium | MidHigh | High,
}

public static class QualityLevelFlags
{
    public static bool Includes(this QualityLevels levels, QualityLevel level) =>
        level is >= QualityLevel.Low and <= QualityLevel.High && levels.HasFlag((QualityLevels)(1 << (int)level));
}
