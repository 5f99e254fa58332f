using Utilities;

namespace Kestrun.LevelDesign;

/// <summary>
/// How exactly a level's land is drawn in each band of quality, where it needs other numbers than
/// <see cref="QualityPreset.TerrainPixelError"/>: fewer for cliffs that change before one's eyes, more for plains.
/// </summary>
public sealed record TerrainPixelErrorOverride
{
    public float? Low { get; init; }

    public float? Mid { get; init; }

    public float? High { get; init; }

    public float? For(QualityBand band) => band switch { QualityBand.Low => Low, QualityBand.High => High, _ => Mid };
}
