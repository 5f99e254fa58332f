using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>The particle systems of an object and below it, turned up and down together.</summary>
public sealed class ParticleEffect
{
    private const float Least = 0.001f;

    private readonly (ParticleSystem System, WhirlixSurfaceParticleFxBaseline Baseline)[] systems;

    /// <param name="root">Its systems are at full strength as they are now.</param>
    public ParticleEffect(SceneObject root)
    {
        systems = [.. root.GetAllInChildren<ParticleSystem>(includeInactive: true)
            .Select(static system => (system, WhirlixSurfaceParticleFxBaseline.Capture(system)))];
        Show(0);
    }

    /// <summary>0 to 1. At 0 nothing new comes, and what flies ends its life.</summary>
    public float Intensity
    {
        get;
        set
        {
            value = Numbers.Clamp01(value);
            if (field == value)
                return;

            field = value;
            Show(value);
        }
    }

    /// <summary>Gives what comes from now on another colour, as a factor, and throws it farther or less far.</summary>
    public void Shape(Color tint, float force)
    {
        foreach (var (system, baseline) in systems)
        {
            system.StartColor = (baseline.StartColor * tint) with { A = system.StartColor.A };
            system.Speed = new FloatRange(baseline.Speed.Min * force, baseline.Speed.Max * force);
        }
    }

    public void Clear()
    {
        Intensity = 0;
        foreach (var (system, _) in systems)
            system.Clear();
    }

    private void Show(float intensity)
    {
        foreach (var (system, baseline) in systems)
        {
            system.IsEmitting = intensity > Least;
            if (!system.IsEmitting)
                continue;

            system.RateOverTime = baseline.RateOverTime * intensity;
            system.RateOverDistance = baseline.RateOverDistance * intensity;
            system.MaxParticles = Math.Max(1, (int)MathF.Round(baseline.MaxParticles * intensity));
            if (baseline.HasSingleStartColor)
                system.StartColor = system.StartColor with { A = baseline.StartColor.A * intensity };
        }
    }
}
