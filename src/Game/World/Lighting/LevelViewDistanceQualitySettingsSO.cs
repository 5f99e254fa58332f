using Utilities;

namespace Environment;

/// <summary>How far the run's camera sees in a landscape, as factors by the quality that the player chose.</summary>
public sealed record LevelViewDistanceQualitySettingsSO
{
    private const float Least = 0.01f;

    public float LowFarClipScale { get; init; } = 1;

    public float MidFarClipScale { get; init; } = 1;

    public float HighFarClipScale { get; init; } = 1;

    /// <summary>The haze comes nearer, or goes farther, by the same factor. Otherwise one may see where the land ends.</summary>
    public bool AlsoScaleFog { get; init; }

    public float FarClipScaleFor(QualityBand band) => MathF.Max(Least, band switch
    {
        QualityBand.High => HighFarClipScale,
        QualityBand.Mid => MidFarClipScale,
        _ => LowFarClipScale,
    });
}
