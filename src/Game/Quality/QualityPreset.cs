using Engine.Content;
using Engine.Graphics;

namespace Utilities;

/// <summary>What a tier pays for. A feature that costs much gets its own number here.</summary>
public sealed record QualityPreset
{
    /// <summary>For worlds in which nobody decides about quality.</summary>
    public static readonly QualityPreset Usual = new();

    /// <summary>Millions of pixels that a picture has at most. In a larger window it is enlarged.</summary>
    public float Megapixels { get; init; } = 9;

    public PipelineSettings Pipeline { get; init; } = new();

    public LevelSegmentWindowPolicy Segments { get; init; } = new();

    /// <summary>
    /// Parts of the picture's height below which trees, rocks and fences get by with their second level of detail, with their
    /// third, with their last one, and without being drawn. <see cref="PipelineSettings.LodBias"/> lowers all of them.
    /// </summary>
    public float TreeLod0ScreenHeight { get; init; } = 0.25f;

    public float TreeLod1ScreenHeight { get; init; } = 0.06f;

    public float TreeLod2ScreenHeight { get; init; } = 0.016f;

    public float TreeCulledScreenHeight { get; init; } = 0.005f;

    /// <summary>Trees, rocks and fences cast shadows, if the pipeline has <see cref="PipelineSettings.MainLightShadows"/>.</summary>
    public bool TreeLod0CastShadows { get; init; }

    /// <summary>
    /// By how many pixels of a usual window most of the land may be off, before it is drawn in its next finer level of detail. With
    /// half as many each level reaches twice as far. A level can ask for others, see <see cref="Kestrun.LevelDesign.TerrainPixelErrorOverride"/>.
    /// </summary>
    public float TerrainPixelError { get; init; } = 2;

    /// <summary>Hills darken the valleys behind them. As trees, the land only does so with <see cref="PipelineSettings.MainLightShadows"/>.</summary>
    public bool TerrainShadowCastingEnabled { get; init; }
}

/// <summary>The presets of all tiers.</summary>
[SettingsFile("GameSettings/QualityPresets")]
public sealed record QualityPresetsSO
{
    /// <summary>Otherwise no tier has a pipeline or megapixels of its own: the defaults count.</summary>
    public bool ApplyPipelineAtStartup { get; init; } = true;

    public IReadOnlyDictionary<QualityLevel, QualityPreset> Tiers { get; init; } = new Dictionary<QualityLevel, QualityPreset>();
}
