using Engine.Content;

namespace Kestrun.Whirlix;

/// <summary>The coins that spring from a flag when a run has ended.</summary>
[SettingsFile("WhirlixSettings/CoinHandling", IsOptional = true)]
public sealed record CoinHandlingSO
{
    /// <summary>A second, after a run that came nowhere.</summary>
    public float PlantCompleteParticleBaseRateOverTime { get; init; } = 1;

    /// <summary>A second, after one that nearly reached the finish.</summary>
    public float PlantCompleteParticleMaxRateOverTime { get; init; } = 40;

    /// <summary>In seconds.</summary>
    public float PlantCompleteParticleDuration { get; init; } = 2;

    /// <param name="distance">Of the run.</param>
    /// <param name="winDistance">0 where the level can't be won.</param>
    public float RateFor(float distance, float winDistance)
    {
        var least = MathF.Max(PlantCompleteParticleBaseRateOverTime, 0);
        return winDistance <= 0 ? least : Numbers.Lerp(least, MathF.Max(PlantCompleteParticleMaxRateOverTime, least), distance / winDistance);
    }
}
