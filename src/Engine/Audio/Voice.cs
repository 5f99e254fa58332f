namespace Engine.Audio;

/// <summary>One sound in the mix. The main thread sets the knobs, the mixer moves the position under its lock.</summary>
internal sealed class Voice
{
    /// <summary>What is left, one sample later, of a sound that was cut off.</summary>
    private const float RestFall = 0.98f;

    public volatile float Volume = 1;
    public volatile float Pitch = 1;
    public volatile bool Loop;
    public volatile bool IsPlaying;

    private ClipSamples samples = ClipSamples.None;
    private double position;
    private float heardVolume;
    private Vector2 last;
    private Vector2 rest;

    /// <param name="fromSeconds">Where in the clip; beyond its end it goes round.</param>
    public void Begin(ClipSamples clip, double fromSeconds)
    {
        // What it was just playing dies away below the new sound; cut off it would click.
        rest += last;
        samples = clip;
        position = fromSeconds == 0 || clip.Count == 0 ? 0 : fromSeconds * clip.Rate % clip.Count;
        // In the middle of a wave it would click.
        heardVolume = fromSeconds == 0 ? Volume : 0;
        IsPlaying = clip.Count > 0;
    }

    /// <summary>Adds the next stretch to the mix. Changes of volume, and a stop, glide over it, since a jump would click.</summary>
    public void AddTo(Span<float> mix)
    {
        AddRest(mix);
        var count = mix.Length / AudioMixer.Channels;
        var volume = IsPlaying ? Volume : 0;
        var volumeStep = (volume - heardVolume) / count;
        var step = Pitch * samples.Rate / AudioMixer.SampleRate;
        for (var i = 0; i < count; i++)
        {
            if (position >= samples.Count && !Wrap())
                return;

            var first = (int)position;
            var second = first + 1 < samples.Count ? first + 1 : Loop ? 0 : first;
            var between = (float)(position - first);
            heardVolume += volumeStep;
            last = heardVolume * Vector2.Lerp(samples[first], samples[second], between);
            mix[i * 2] += last.X;
            mix[(i * 2) + 1] += last.Y;
            position += step;
        }

        heardVolume = volume;
    }

    private void AddRest(Span<float> mix)
    {
        for (var i = 0; i < mix.Length && rest != Vector2.Zero; i += AudioMixer.Channels)
        {
            mix[i] += rest.X;
            mix[i + 1] += rest.Y;
            rest = rest.LengthSquared() < 1e-10f ? Vector2.Zero : rest * RestFall;
        }
    }

    private bool Wrap()
    {
        if (Loop && samples.Count > 0)
        {
            position %= samples.Count;
            return true;
        }

        (IsPlaying, last) = (false, Vector2.Zero);
        return false;
    }
}
