using Engine.Graphics;

namespace Game.Debug.Meadow;

/// <summary>How fine a meadow is: about what the lowest, the middle and the highest tier of the game show.</summary>
internal sealed record MeadowQuality(string Name, PipelineSettings Pipeline)
{
    public static readonly MeadowQuality[] All =
    [
        new("low", new PipelineSettings
        {
            Msaa = 1, ShadowMapSize = 512, SoftShadows = false, MaximumLodLevel = 1, LodBias = 0.55f,
            Grass = new GrassDetail { Density = 5, Thinning = 1.6f, Reach = 60, Blades = 7, FineReach = 0 },
        })
        {
            View = 220,
        },
        new("mid", new PipelineSettings { Msaa = 1, ShadowMapSize = 1024 })
        {
            View = 400,
        },
        new("high", new PipelineSettings
        {
            LodBias = 1.5f, LodCrossFade = true,
            Grass = new GrassDetail { Density = 20, Near = 10, Thinning = 1.2f, Reach = 120, Blades = 10, FineReach = 25, Segments = 3 },
        })
        {
            View = 1000, PlantsCastShadows = true,
        },
    ];

    public required float View { get; init; }

    public bool PlantsCastShadows { get; init; }
}
