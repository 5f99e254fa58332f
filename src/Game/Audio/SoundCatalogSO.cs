using Engine.Audio;
using Engine.Content;

namespace QL.Sound;

/// <summary>What a sound belongs to. Each bus plays one loop at a time.</summary>
public enum SoundBus
{
    Sfx = 0,

    /// <summary>Music and the sounds of the landscape. They have a switch of their own in the settings.</summary>
    Ambient = 1,

    /// <summary>What blows over the landscape, and belongs to the same switch.</summary>
    Wind = 2,
}

/// <summary>How a clip of content/sounds is played.</summary>
[UnusedFields("stopMode")]
public sealed record SoundClipProfile
{
    public string SoundKey { get; init; } = "";

    [From(0, to: 1)]
    public float Volume { get; init; } = 1;

    /// <summary>In game time.</summary>
    public float DelaySeconds { get; init; }

    /// <summary>How much higher, lower or softer it may sound each time, as a share. What is heard in every run wears out otherwise.</summary>
    public float Spread { get; init; }

    /// <summary>For loops only, like what follows.</summary>
    public bool Loop { get; init; }

    public SoundBus Bus { get; init; }

    /// <summary>In and out.</summary>
    public float FadeSeconds { get; init; } = 0.08f;

    /// <summary>A loop is not replaced by one that matters less.</summary>
    public int Priority { get; init; }

    /// <summary>Null when there is no such sound. A file that is missing is told once.</summary>
    public AudioClip? FindClip(GameWorld world) =>
        SoundKey.Length > 0 ? world.Find<ContentStore>()?.LoadOptional<AudioClip>(SoundKey, "The game goes on without this sound.") : null;
}

/// <summary>The sounds of the game by preset: those that play once, and those that last until they are stopped.</summary>
[SettingsFile("Sound/SoundCatalog")]
public sealed record SoundCatalogSO
{
    public IReadOnlyDictionary<SoundPresetId, SoundClipProfile> OneShotPresets { get; init; } = new Dictionary<SoundPresetId, SoundClipProfile>();

    public IReadOnlyDictionary<SoundPresetId, SoundClipProfile> ContinuousPresets { get; init; } = new Dictionary<SoundPresetId, SoundClipProfile>();

    /// <summary>What is heard for the names that older code knows sounds by.</summary>
    public IReadOnlyDictionary<SoundType, SoundPresetId> LegacySoundTypeMap { get; init; } = new Dictionary<SoundType, SoundPresetId>();

    /// <summary>So many sounds that play once are heard together. One more cuts off the oldest.</summary>
    [From(1, to: 100)]
    public int OneShotSources { get; init; } = 12;

    /// <summary>Of the roar, when a boost is used up.</summary>
    public float BoostFadeOutSeconds { get; init; } = 0.25f;

    /// <summary>Of the roar, when the run ends during a boost.</summary>
    public float BoostCutSeconds { get; init; } = 0.25f;

    public bool TryGetOneShot(SoundPresetId preset, [NotNullWhen(true)] out SoundClipProfile? profile) =>
        OneShotPresets.TryGetValue(preset, out profile) && profile.SoundKey.Length > 0;

    public bool TryGetContinuous(SoundPresetId preset, [NotNullWhen(true)] out SoundClipProfile? profile) =>
        ContinuousPresets.TryGetValue(preset, out profile) && profile.SoundKey.Length > 0;

    public bool TryGetLegacyPreset(SoundType type, out SoundPresetId preset) => LegacySoundTypeMap.TryGetValue(type, out preset);
}
