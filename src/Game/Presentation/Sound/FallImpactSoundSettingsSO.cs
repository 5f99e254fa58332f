using Engine.Content;

namespace QL.Sound;

/// <summary>How a landing sounds: louder and higher the deeper and faster the fall.</summary>
[SettingsFile("Sound/FallImpactSoundSettings")]
public sealed record FallImpactSoundSettingsSO
{
    public float MinFallHeightMeters { get; init; } = 0.5f;
    public float MaxFallHeightMeters { get; init; } = 12;
    public float MinDownwardSpeedMps { get; init; } = 2;
    public float MaxDownwardSpeedMps { get; init; } = 150 / 3.6f;
    public float MinPitch { get; init; } = 0.9f;
    public float MaxPitch { get; init; } = 1.15f;

    /// <summary>Shorter hops are silent.</summary>
    public float MinAirborneSeconds { get; init; } = 0.1f;

    /// <summary>Weaker landings are silent.</summary>
    public float MinIntensityToPlay { get; init; } = 0.15f;

    /// <summary>0 for a landing that can't be heard, to 1.</summary>
    public float Intensity(float seconds, float height, float downwardSpeed)
    {
        var intensity = Numbers.RisingShare(MinFallHeightMeters, MaxFallHeightMeters, height)
            * Numbers.RisingShare(MinDownwardSpeedMps, MaxDownwardSpeedMps, downwardSpeed);
        return seconds >= MinAirborneSeconds && intensity >= MinIntensityToPlay ? intensity : 0;
    }
}
