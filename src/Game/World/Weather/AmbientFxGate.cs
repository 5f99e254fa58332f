using Engine.Content;
using Utilities;
using Utilities.Quality;

namespace Environment.Props;

/// <summary>Whether the quality that the player has chosen pays for what drifts through the air.</summary>
public sealed class AmbientFxGate(GameWorld world)
{
    private readonly QualityController? quality = world.Find<QualityController>();
    private readonly QualityBandSettingsSO settings = world.Settings<QualityBandSettingsSO>();

    public bool IsAllowed => quality is null || settings.EnvironmentAmbientFxEnabledFor(quality.GetCurrentAllowedBand());
}
