namespace Engine.Audio;

/// <summary>Adds up all playing sources. A device or a recording pulls the mix from its own thread.</summary>
public sealed class AudioMixer
{
    internal const int SampleRate = 48000;

    /// <summary>Left and right, whose samples take turns.</summary>
    internal const int Channels = 2;

    private readonly Lock gate = new();
    private readonly List<Voice> playing = new(64);

    /// <summary>0 to 1, for everything.</summary>
    public float MasterVolume { get; set; } = 1;

    /// <summary>Fills the buffer with the next stretch.</summary>
    public void Mix(Span<float> buffer)
    {
        buffer.Clear();
        lock (gate)
        {
            foreach (var voice in playing)
                voice.AddTo(buffer);

            playing.RemoveAll(static voice => !voice.IsPlaying);
        }

        var volume = Math.Clamp(MasterVolume, 0, 1);
        foreach (ref var sample in buffer)
            sample = Math.Clamp(sample * volume, -1, 1);
    }

    internal void Start(Voice voice, float[] samples)
    {
        lock (gate)
        {
            voice.Begin(samples);
            if (!playing.Contains(voice))
                playing.Add(voice);
        }
    }
}
