using Engine.Content;
using Utilities;
using Utilities.Quality;

namespace Kestrun.Whirlix.Fx;

/// <summary>Whether the quality that the player has chosen pays for what the whirlix throws up.</summary>
public sealed class SpinnerParticleFxGate
{
    private readonly QualityController? quality;
    private readonly QualityBandSettingsSO settings;
    private (QualityLevel Tier, bool IsAllowed)? logged;

    private SpinnerParticleFxGate(GameWorld world) =>
        (quality, settings) = (world.Find<QualityController>(), world.Settings<QualityBandSettingsSO>());

    public bool IsAllowed => quality is null || settings.SpinnerSurfaceFxEnabledFor(quality.GetCurrentAllowedBand());

    /// <summary>The one of this world, made when first asked for.</summary>
    public static SpinnerParticleFxGate Of(GameWorld world) =>
        world.Find<SpinnerParticleFxGate>() ?? world.AddModule(new SpinnerParticleFxGate(world));

    public void LogIfChanged()
    {
        if (quality is null || logged == (quality.CurrentTier, IsAllowed))
            return;

        logged = (quality.CurrentTier, IsAllowed);
        var particles = IsAllowed ? "enabled" : "disabled";
        GameLog.Info($"[SpinnerParticleFxGate] tier={quality.CurrentTier} particles={particles} platform={System.Environment.OSVersion.Platform}");
    }
}
