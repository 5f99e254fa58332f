using Engine.Content;
using Utilities;
using Utilities.Quality;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the quality that the player has chosen pays for what the whirlix throws up.</summary>
public sealed class SpinnerParticleFxGate(GameWorld world)
{
    private readonly QualityController? quality = world.Find<QualityController>();
    private readonly QualityBandSettingsSO settings = world.Get<SettingsStore>().Get<QualityBandSettingsSO>();
    private (QualityLevel Tier, bool IsAllowed)? logged;

    public bool IsAllowed => quality is null || settings.SpinnerSurfaceFxEnabledFor(quality.CurrentBand);

    public void LogIfChanged()
    {
        if (quality is null || logged == (quality.CurrentTier, IsAllowed))
            return;

        logged = (quality.CurrentTier, IsAllowed);
        GameLog.Info(
            $"[SpinnerParticleFxGate] tier={quality.CurrentTier} particles={(IsAllowed ? "enabled" : "disabled")} platform={System.Environment.OSVersion.Platform}");
    }
}
