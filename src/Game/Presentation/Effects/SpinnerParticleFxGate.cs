using Engine.Content;
using Utilities;
using Utilities.Quality;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the quality that the player has chosen pays for what the whirlix throws up.</summary>
public sealed class SpinnerParticleFxGate(GameWorld world)
{
    private readonly QualityController? quality = world.Find<QualityController>();
    private readonly QualityBandSettingsSO settings = world.Get<SettingsStore>().Get<QualityBandSettingsSO>();

    public bool IsAllowed => quality is null || settings.SpinnerSurfaceFxEnabledFor(quality.CurrentBand);
}
