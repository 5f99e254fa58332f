using Engine.Effects;

namespace Kestrun.Whirlix.Fx;

/// <summary>The particle systems of an object and below it, turned up and down together.</summary>
public sealed class ParticleEffect
{
    private const float Least = 0.001f;

    private readonly (ParticleSystem System, float RateOverTime, float RateOverDistance, float Alpha)[] systems;

    /// <param name="root">Its systems are at full strength as they are now.</param>
    public ParticleEffect(SceneObject root)
    {
        systems = [.. root.GetAllInChildren<ParticleSystem>(includeInactive: true)
            .Select(system => (system, system.RateOverTime, system.RateOverDistance, system.StartColor.A))];
        Show(0);
    }

    /// <summary>0 to 1. At 0 nothing new comes, and what flies ends its life.</summary>
    public float Intensity
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Show(value);
        }
    }

    public void Clear()
    {
        Intensity = 0;
        foreach (var (system, _, _, _) in systems)
            system.Clear();
    }

    private void Show(float intensity)
    {
        foreach (var (system, overTime, overDistance, alpha) in systems)
        {
            system.IsEmitting = intensity > Least;
            system.RateOverTime = overTime * intensity;
            system.RateOverDistance = overDistance * intensity;
            system.StartColor = system.StartColor with { A = alpha * intensity };
        }
    }
}
