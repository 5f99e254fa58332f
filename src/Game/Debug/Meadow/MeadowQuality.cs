using Engine.Graphics;

namespace Game.Debug.Meadow;

/// <summary>How fine a meadow is: about what the lowest, the middle and the highest tier of the game show.</summary>
/// <param name="TuftSpacing">Metres between tufts near the camera.</param>
/// <param name="Segments">Of a near blade.</param>
internal sealed record MeadowQuality(string Name, float TuftSpacing, float Reach, int Segments, PipelineSettings Pipeline)
{
    public static readonly MeadowQuality[] All =
    [
        new("low", 0.55f, 40, 1, new PipelineSettings
        {
            Msaa = 1, ShadowMapSize = 512, SoftShadows = false, MaximumLodLevel = 1, LodBias = 0.55f,
        }),
        new("mid", 0.4f, 56, 2, new PipelineSettings { Msaa = 1, ShadowMapSize = 1024 }),
        new("high", 0.26f, 88, 3, new PipelineSettings { LodBias = 1.5f, LodCrossFade = true }),
    ];
}
