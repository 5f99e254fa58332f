namespace Engine.Audio;

/// <summary>One sound in the mix. The main thread sets the knobs, the mixer moves the position under its lock.</summary>
internal sealed class Voice
{
    public volatile float Volume = 1;
    public volatile float Pitch = 1;
    public volatile bool Loop;
    public volatile bool IsPlaying;

    private float[] samples = [];
    private double position;
    private float heardVolume;

    public void Begin(float[] clip, double from)
    {
        samples = clip;
        position = from == 0 ? 0 : from % (clip.Length / AudioMixer.Channels);
        // In the middle of a wave it would click.
        heardVolume = from == 0 ? Volume : 0;
        IsPlaying = clip.Length > 0;
    }

    /// <summary>Adds the next stretch to the mix. Changes of volume, and a stop, glide over it, since a jump would click.</summary>
    public void AddTo(Span<float> mix)
    {
        var frames = samples.Length / AudioMixer.Channels;
        var count = mix.Length / AudioMixer.Channels;
        var volume = IsPlaying ? Volume : 0;
        var volumeStep = (volume - heardVolume) / count;
        for (var i = 0; i < count; i++)
        {
            if (position >= frames && !Wrap(frames))
                return;

            var first = (int)position;
            var second = first + 1 < frames ? first + 1 : Loop ? 0 : first;
            var between = (float)(position - first);
            heardVolume += volumeStep;
            mix[i * 2] += heardVolume * float.Lerp(samples[first * 2], samples[second * 2], between);
            mix[(i * 2) + 1] += heardVolume * float.Lerp(samples[(first * 2) + 1], samples[(second * 2) + 1], between);
            position += Pitch;
        }

        heardVolume = volume;
    }

    private bool Wrap(int frames)
    {
        if (Loop)
            position %= frames;
        else
            IsPlaying = false;

        return Loop;
    }
}
