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
public sealed record SoundClipProfile
{
    public string SoundKey { get; init; } = "";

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
}

/// <summary>The sounds of the game by preset: those that play once, and those that last until they are stopped.</summary>
[SettingsFile("Sound/SoundCatalog")]
public sealed record SoundCatalogSO
{
    public IReadOnlyDictionary<SoundPresetId, SoundClipProfile> OneShotPresets { get; init; } = new Dictionary<SoundPresetId, SoundClipProfile>();

    public IReadOnlyDictionary<SoundPresetId, SoundClipProfile> ContinuousPresets { get; init; } = new Dictionary<SoundPresetId, SoundClipProfile>();
}
