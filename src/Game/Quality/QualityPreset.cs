using Engine.Content;
using Engine.Graphics;

namespace Utilities;

/// <summary>What a tier pays for. A feature that costs much gets its own number here.</summary>
public sealed record QualityPreset
{
    /// <summary>Millions of pixels that a picture has at most. In a larger window it is enlarged.</summary>
    public float Megapixels { get; init; } = 9;

    public PipelineSettings Pipeline { get; init; } = new();

    public LevelSegmentWindowPolicy Segments { get; init; } = new();

    /// <summary>Whether trees, rocks and fences cast shadows. The ground below them is a little darker in any case.</summary>
    public bool SceneryShadows { get; init; } = true;
}

/// <summary>The presets of all tiers.</summary>
[SettingsFile("GameSettings/QualityPresets")]
public sealed record QualityPresetsSO
{
    public IReadOnlyDictionary<QualityLevel, QualityPreset> Tiers { get; init; } = new Dictionary<QualityLevel, QualityPreset>();
}
