namespace Engine.Audio;

/// <summary>
/// Moves the sounds on with the frames where no device does, so that they end when they should; in runs that must repeat
/// exactly too. Can write what would be heard to a WAV file.
/// </summary>
public sealed class FrameSound : IDisposable
{
    private readonly AudioMixer mixer;
    private readonly Clock clock;
    private readonly WavWriter? recording;
    private readonly float[] chunk = new float[4800 * AudioMixer.Channels];
    private double owed;

    public FrameSound(AudioMixer mixer, Clock clock, Stream? wavFile = null)
    {
        this.mixer = mixer;
        this.clock = clock;
        recording = wavFile is null ? null : new WavWriter(wavFile);
    }

    public void EndFrame()
    {
        owed += clock.UnscaledDelta * AudioMixer.SampleRate;
        while (owed >= 1)
        {
            var count = Math.Min((int)owed, chunk.Length / AudioMixer.Channels);
            var samples = chunk.AsSpan(0, count * AudioMixer.Channels);
            mixer.Mix(samples);
            recording?.Write(samples);
            owed -= count;
        }
    }

    public void Dispose() => recording?.Dispose();
}
