using Engine.Content;
using Engine.Haptics;

namespace QL.Haptic;

/// <summary>A train of equal impacts.</summary>
[UnusedFields("stopMode")]
public sealed record HapticContinuousProfile
{
    public HapticKind ImpactType { get; init; } = HapticKind.Light;

    [From(0)]
    public float IntervalSeconds { get; init; } = 0.08f;

    [From(0)]
    public float InitialDelaySeconds { get; init; }

    /// <summary>0 lasts until it is stopped.</summary>
    [From(0)]
    public float DurationSeconds { get; init; } = 2;
}

/// <summary>The vibrations of the game by preset.</summary>
[SettingsFile("Haptic/HapticCatalog")]
public sealed record HapticCatalogSO
{
    public IReadOnlyDictionary<HapticPresetId, HapticKind> ImpactPresets { get; init; } = new Dictionary<HapticPresetId, HapticKind>();

    public IReadOnlyDictionary<HapticPresetId, HapticContinuousProfile> ContinuousPresets { get; init; }
        = new Dictionary<HapticPresetId, HapticContinuousProfile>();

    /// <summary>How each kind is felt in a game controller. Of trains, a pulse must be over before the next one begins.</summary>
    public IReadOnlyDictionary<HapticKind, HapticPattern> Patterns { get; init; } = new Dictionary<HapticKind, HapticPattern>();

    /// <summary>A slower whirlix doesn't feel the ground that it runs on.</summary>
    public float MinSpeedKmhForHaptic { get; init; } = 8;
}
