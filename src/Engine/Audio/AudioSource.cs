namespace Engine.Audio;

/// <summary>Plays one clip at a time. Goes silent while it is switched off; the time scale doesn't touch it.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice voice = new();
    private AudioMixer? mixer;

    /// <summary>A new clip stops the old one.</summary>
    public AudioClip? Clip
    {
        get;
        set
        {
            if (field == value)
                return;

            Stop();
            field = value;
        }
    }

    /// <summary>0 to 1.</summary>
    public float Volume { get => voice.Volume; set => voice.Volume = Math.Clamp(value, 0, 1); }

    /// <summary>Speed of playing; 2 sounds an octave higher.</summary>
    public float Pitch { get => voice.Pitch; set => voice.Pitch = Math.Max(value, 0.01f); }

    public bool IsLooping { get => voice.Loop; set => voice.Loop = value; }

    public bool IsPlaying => voice.IsPlaying;

    /// <summary>Starts the clip. Does nothing for one that is not loaded, or on a source that is off.</summary>
    /// <param name="fromSeconds">Where in the clip; beyond its end it goes round.</param>
    public void Play(double fromSeconds = 0)
    {
        if (IsRunning && Clip?.Samples is { } samples)
            mixer?.Start(voice, samples, fromSeconds);
    }

    public void Stop() => voice.IsPlaying = false;

    protected override void OnCreated() => mixer = World.Find<AudioMixer>();

    protected override void OnDisabled() => Stop();
}
