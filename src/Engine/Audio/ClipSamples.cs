namespace Engine.Audio;

/// <summary>A decoded sound, in 16 bits and with the rate and the channels of its file: all sounds of a game stay in memory.</summary>
internal sealed class ClipSamples(short[] values, int channels, int rate)
{
    /// <summary>What stands for 1.</summary>
    public const float FullScale = 1 << 15;

    public static readonly ClipSamples None = new([], 1, AudioMixer.SampleRate);

    private readonly int right = Math.Min(1, channels - 1);

    public int Rate => rate;

    /// <summary>Of each channel.</summary>
    public int Count { get; } = values.Length / channels;

    /// <summary>Left and right.</summary>
    public Vector2 this[int index] => new Vector2(values[index * channels], values[(index * channels) + right]) / FullScale;
}
