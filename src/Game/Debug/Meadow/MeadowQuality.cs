using Engine.Graphics;
using Utilities;

namespace Game.Debug.Meadow;

/// <summary>How fine a meadow is: about what the lowest, the middle and the highest tier of the game show.</summary>
/// <param name="Tier">Whose grass it has.</param>
internal sealed record MeadowQuality(string Name, QualityLevel Tier, PipelineSettings Pipeline)
{
    public static readonly MeadowQuality[] All =
    [
        new("low", QualityLevel.Low,
            new PipelineSettings { Msaa = 1, ShadowMapSize = 512, SoftShadows = false, MaximumLodLevel = 1, LodBias = 0.55f })
        {
            View = 220,
        },
        new("mid", QualityLevel.Medium, new PipelineSettings { Msaa = 1, ShadowMapSize = 1024 })
        {
            View = 400,
        },
        new("high", QualityLevel.High, new PipelineSettings { LodBias = 1.5f, LodCrossFade = true })
        {
            View = 1000, PlantsCastShadows = true,
        },
    ];

    public required float View { get; init; }

    public bool PlantsCastShadows { get; init; }
}
