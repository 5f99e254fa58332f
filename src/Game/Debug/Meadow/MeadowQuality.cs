using Engine.Graphics;

namespace Game.Debug.Meadow;

/// <summary>How fine a meadow is: about what the lowest, the middle and the highest tier of the game show.</summary>
internal sealed record MeadowQuality(string Name, PipelineSettings Pipeline)
{
    public static readonly MeadowQuality[] All =
    [
        new("low", new PipelineSettings { Msaa = 1, ShadowMapSize = 512, SoftShadows = false, MaximumLodLevel = 1, LodBias = 0.55f })
        {
            View = 220, GrassReach = 40, TuftSpacing = 0.55f, BladeSegments = 1,
        },
        new("mid", new PipelineSettings { Msaa = 1, ShadowMapSize = 1024 })
        {
            View = 400, GrassReach = 56, TuftSpacing = 0.4f, BladeSegments = 2,
        },
        new("high", new PipelineSettings { LodBias = 1.5f, LodCrossFade = true })
        {
            View = 1000, GrassReach = 88, TuftSpacing = 0.26f, BladeSegments = 3, PlantsCastShadows = true,
        },
    ];

    public required float View { get; init; }

    public required float GrassReach { get; init; }

    /// <summary>Metres between tufts near the camera.</summary>
    public required float TuftSpacing { get; init; }

    public required int BladeSegments { get; init; }

    public bool PlantsCastShadows { get; init; }
}
