using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>What a particle system does at full strength.</summary>
/// <param name="HasSingleStartColor">Only then it grows paler with less strength.</param>
public readonly record struct WhirlixSurfaceParticleFxBaseline(
    float RateOverTime, float RateOverDistance, int MaxParticles, Color StartColor, bool HasSingleStartColor, FloatRange Speed)
{
    public static WhirlixSurfaceParticleFxBaseline Capture(ParticleSystem system) => new(
        system.RateOverTime, system.RateOverDistance, system.MaxParticles, system.StartColor, system.StartColors is null, system.Speed);
}
