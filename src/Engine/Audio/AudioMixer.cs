namespace Engine.Audio;

/// <summary>Adds up all playing sources. A device or a recording pulls the mix from its own thread.</summary>
public sealed class AudioMixer
{
    internal const int SampleRate = 48000;

    /// <summary>Left and right, whose samples take turns.</summary>
    internal const int Channels = 2;

    /// <summary>Up to here the mix stays as it is. What is louder, as when much breaks at once, is bent rather than cut off.</summary>
    private const float Knee = 0.8f;

    private readonly Lock gate = new();
    private readonly List<Voice> playing = new(64);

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

        foreach (ref var sample in buffer)
            sample = Bend(sample);
    }

    private static float Bend(float sample)
    {
        const float Room = 1 - Knee;
        var over = MathF.Abs(sample) - Knee;
        return over <= 0 ? sample : MathF.CopySign(Knee + (over * Room / (over + Room)), sample);
    }

    internal void Start(Voice voice, ClipSamples samples, double fromSeconds)
    {
        lock (gate)
        {
            voice.Begin(samples, fromSeconds);
            if (!playing.Contains(voice))
                playing.Add(voice);
        }
    }
}
