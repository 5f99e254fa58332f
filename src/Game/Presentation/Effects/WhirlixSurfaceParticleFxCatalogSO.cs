using Engine.Content;
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>How much the whirlix throws up from each ground. One that isn't named follows "Unknown".</summary>
[SettingsFile("WhirlixSettings/WhirlixSurfaceParticleFxCatalog")]
public sealed record WhirlixSurfaceParticleFxCatalogSO
{
    public IReadOnlyDictionary<WhirlixSurfaceType, float> IntensityMultipliers { get; init; } = new Dictionary<WhirlixSurfaceType, float>();

    /// <summary>Until the particles of a new ground have taken over.</summary>
    public float FxBlendSeconds { get; init; }

    /// <summary>While it mows, the pin throws up what it runs on. Otherwise only the disc does.</summary>
    public bool PinParticlesWhileMowing { get; init; }

    public float GetIntensityMultiplier(WhirlixSurfaceType surface) =>
        IntensityMultipliers.TryGetValue(surface, out var factor) || IntensityMultipliers.TryGetValue(WhirlixSurfaceType.Unknown, out factor)
            ? Math.Clamp(factor, 0, 2)
            : 1;
}
