using Engine.Audio;
using QL.Sound;

namespace Managers;

/// <summary>Has the files of sounds read before they are first heard, by their older names.</summary>
public sealed class AudioSourceController : Component
{
    /// <summary>For those who look for them here; it doesn't play them itself.</summary>
    public IReadOnlyList<AudioSourceData> Sources { get; set; } = [];

    public IReadOnlyList<SoundType> PreloadedTypes { get; set; } = [];

    protected override void OnStarted()
    {
        foreach (var type in PreloadedTypes)
            SoundManager.Preload(type);
    }
}

/// <summary>A source, and what it plays.</summary>
public sealed class AudioSourceData(AudioSource? source, SoundType soundType, float volume)
{
    public AudioSource? Source => source;

    public SoundType SoundType => soundType;

    public float Volume { get; private set; } = volume;

    public bool IsPlaying => source.OrNull() is { IsPlaying: true };

    public void SetVolume(float value)
    {
        Volume = value;
        source.OrNull()?.Volume = value;
    }
}
