/*
 * Mixes the grounds below the whirlix into one set of hop numbers, and works out from it rests,
 * odds, heights and durations. The controller calls TryBlend with its eased weights and passes the
 * result to StruggleHopDriver. The driver draws the chances and asks the other methods whenever it
 * plans or starts a hop, so no random number is drawn here.
 */
using Kestrun.Whirlix.Surface;

namespace Kestrun.Whirlix.Fx;

/// <summary>How the model hops on the ground below it, which may be a mixture. Arguments called chance go from 0 to 1.</summary>
public readonly record struct WhirlixSurfaceStruggleHopParams
{
    /// <summary>
    /// It caps the rise before chance stretches it, so the longest one takes 1.5 * 0.4 = 0.6
    /// seconds.
    /// </summary>
    private const float LongestHalfHop = 0.4f;

    /// <summary>A mixture with less rough ground in it is smooth.</summary>
    private const float MinTotalWeight = 0.05f;

    public float BasePeakMeters { get; init; }
    public float FrequencyHz { get; init; }
    public float Randomness01 { get; init; }
    public float MaxExtentMeters { get; init; }
    public float MinRestSeconds { get; init; }
    public float MaxRestSeconds { get; init; }
    public float HopProbability { get; init; }
    public int MaxSecondaryBounces { get; init; }
    public float BounceRestitution { get; init; }

    /// <summary>Mixes the grounds by their weights. False where none of them is rough.</summary>
    /// <param name="weights">One for each <see cref="WhirlixSurfaceType"/>.</param>
    public static bool TryBlend(
        WhirlixSurfaceMotionProfileSO profile, ReadOnlySpan<float> weights, out WhirlixSurfaceStruggleHopParams blended)
    {
        var (total, peak, frequency, randomness, least, most, chance, bounces, restitution) = (0f, 0f, 0f, 0f, 0f, 0f, 0f, 0f, 0f);
        for (var type = 0; type < weights.Length; type++)
        {
            var weight = weights[type];
            // A smooth ground is left out of the total too, so it lowers the peak but doesn't
            // water down the averages.
            if (weight <= 0 || !profile.TryGetActiveEntry((WhirlixSurfaceType)type, out var entry))
                continue;

            total += weight;
            peak += weight * entry.HopPeakMeters * entry.IntensityMultiplier;
            frequency += weight * entry.PrimaryFrequencyHz;
            randomness += weight * entry.MotionRandomness;
            least += weight * entry.MinRestSeconds;
            most += weight * entry.MaxRestSeconds;
            chance += weight * entry.HopProbability;
            bounces += weight * entry.MaxSecondaryBounces;
            restitution += weight * entry.BounceRestitution;
        }

        // The peak isn't divided by the total, unlike the rest: half a ground with 0.004 m peaks
        // and 3 Hz gives 0.002 m, but still 3 Hz.
        peak *= profile.GlobalAmplitudeScale;
        blended = default;
        if (total < MinTotalWeight || peak <= 0)
            return false;

        blended = new WhirlixSurfaceStruggleHopParams
        {
            BasePeakMeters = profile.MaxVerticalOffsetMeters > 0 ? MathF.Min(peak, profile.MaxVerticalOffsetMeters) : peak,
            FrequencyHz = MathF.Max(frequency / total, 0.01f),
            Randomness01 = Numbers.Clamp01(randomness / total),
            MaxExtentMeters = profile.MaxVerticalOffsetMeters,
            MinRestSeconds = MathF.Max(least / total, 0),
            MaxRestSeconds = MathF.Max(most, least) / total,
            HopProbability = Numbers.Clamp01(chance / total),
            MaxSecondaryBounces = (int)Math.Clamp(MathF.Round(bounces / total), 0, 4),
            BounceRestitution = Numbers.Clamp01(restitution / total),
        };
        return true;
    }

    public float RestSeconds(float chance) => Numbers.Lerp(MinRestSeconds, MaxRestSeconds, chance);

    public bool ShouldHop(float chance) => HopProbability >= chance;

    public float PeakHeight(float intensity, float chance)
    {
        // Chance only takes height away: with a randomness of 0.25, a peak of 0.004 m varies
        // between 0.003 and 0.004 m at full intensity.
        var peak = intensity * BasePeakMeters * (1 - Randomness01 + (chance * Randomness01));
        return MaxExtentMeters > 0 ? MathF.Min(peak, intensity * MaxExtentMeters) : peak;
    }

    /// <summary>The seconds up to the peak. A whirlix that struggles is shaken faster.</summary>
    public float HalfDuration(float peak, float struggle, float chance, float gravity)
    {
        // This is free fall, sqrt(2h / g), with gravity scaled so that 2 Hz without struggle
        // leaves it unchanged. A peak of 0.004 m at 3 Hz and gravity 20 gives a pull of 30 and
        // about 0.016 seconds, before chance makes that 0.9 to 1.5 times as long.
        var pull = (1 + (0.35f * struggle)) * FrequencyHz * 0.5f * gravity;
        return MathF.Max(Numbers.Lerp(0.9f, 1.5f, chance) * MathF.Min(MathF.Sqrt(2 * peak / pull), LongestHalfHop), 0.01f);
    }
}
