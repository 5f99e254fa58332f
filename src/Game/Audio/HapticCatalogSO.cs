using Engine.Content;
using Engine.Haptics;

namespace QL.Haptic;

/// <summary>A train of equal impacts.</summary>
[UnusedFields("stopMode")]
public sealed record HapticContinuousProfile
{
    public HapticType ImpactType { get; init; } = HapticType.Light;

    [From(0)]
    public float IntervalSeconds { get; init; } = 0.08f;

    [From(0)]
    public float InitialDelaySeconds { get; init; }

    /// <summary>0 lasts until it is stopped.</summary>
    [From(0)]
    public float DurationSeconds { get; init; } = 2;

    public bool IsInfinite => DurationSeconds <= 0;
}

/// <summary>The vibrations of the game by preset.</summary>
[SettingsFile("Haptic/HapticCatalog")]
public sealed record HapticCatalogSO
{
    public IReadOnlyDictionary<HapticPresetId, HapticType> ImpactPresets { get; init; } = new Dictionary<HapticPresetId, HapticType>();

    public IReadOnlyDictionary<HapticPresetId, HapticContinuousProfile> ContinuousPresets { get; init; }
        = new Dictionary<HapticPresetId, HapticContinuousProfile>();

    /// <summary>How each kind is felt in a game controller. Of trains, a pulse must be over before the next one begins.</summary>
    public IReadOnlyDictionary<HapticType, HapticPattern> Patterns { get; init; } = new Dictionary<HapticType, HapticPattern>();

    /// <summary>A slower whirlix doesn't feel the ground that it runs on.</summary>
    public float MinSpeedKmhForHaptic { get; init; } = 8;

    public bool TryGetImpact(HapticPresetId preset, out HapticType type) => ImpactPresets.TryGetValue(preset, out type);

    public bool TryGetContinuous(HapticPresetId preset, [NotNullWhen(true)] out HapticContinuousProfile? profile) =>
        ContinuousPresets.TryGetValue(preset, out profile);
}
