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

    private float[] samples = [];
    private double position;
    private float heardVolume;
    private Vector2 last;
    private Vector2 rest;

    public void Begin(float[] clip, double from)
    {
        // What it was just playing dies away below the new sound; cut off it would click.
        rest += last;
        samples = clip;
        position = from == 0 ? 0 : from % (clip.Length / AudioMixer.Channels);
        // In the middle of a wave it would click.
        heardVolume = from == 0 ? Volume : 0;
        IsPlaying = clip.Length > 0;
    }

    /// <summary>Adds the next stretch to the mix. Changes of volume, and a stop, glide over it, since a jump would click.</summary>
    public void AddTo(Span<float> mix)
    {
        AddRest(mix);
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
            last = heardVolume * Vector2.Lerp(At(first), At(second), between);
            mix[i * 2] += last.X;
            mix[(i * 2) + 1] += last.Y;
            position += Pitch;
        }

        heardVolume = volume;
    }

    private Vector2 At(int frame) => new(samples[frame * 2], samples[(frame * 2) + 1]);

    private void AddRest(Span<float> mix)
    {
        for (var i = 0; i < mix.Length && rest != Vector2.Zero; i += AudioMixer.Channels)
        {
            mix[i] += rest.X;
            mix[i + 1] += rest.Y;
            rest = rest.LengthSquared() < 1e-10f ? Vector2.Zero : rest * RestFall;
        }
    }

    private bool Wrap(int frames)
    {
        if (Loop)
            position %= frames;
        else
            (IsPlaying, last) = (false, Vector2.Zero);

        return Loop;
    }
}
