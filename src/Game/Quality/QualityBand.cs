namespace Utilities;

/// <summary>Where a tier stands among the three that the player may choose. Features that know no finer steps follow it.</summary>
public enum QualityBand
{
    Low,
    Mid,
    High,
}

public static class QualityTierWindows
{
    /// <summary>A tier that is not among them, such as a forced one, counts as the middle.</summary>
    /// <param name="window">Three tiers, the cheapest first.</param>
    public static QualityBand BandFor(QualityLevel tier, IReadOnlyList<QualityLevel> window) =>
        window.Count == 0 ? QualityBand.Mid
        : tier == window[0] ? QualityBand.Low
        : window.Count > 2 && tier == window[2] ? QualityBand.High
        : QualityBand.Mid;
}

/// <summary>A number for each band.</summary>
public sealed record QualityBandFloat3(float Low, float Mid, float High)
{
    public float Get(QualityBand band) => band switch { QualityBand.Low => Low, QualityBand.High => High, _ => Mid };
}
