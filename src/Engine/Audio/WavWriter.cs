/*
 * Writes a header with length 0 at once, appends samples as they come, and on Dispose goes back to
 * put in the real length, then closes the stream.
 */
using System.Text;

namespace Engine.Audio;

/// <summary>Writes the mixer's samples as 16 bit PCM. The stream must be able to seek: the header holds the length.</summary>
internal sealed class WavWriter : IDisposable
{
    private const int HeaderBytes = 44;

    private readonly BinaryWriter writer;

    public WavWriter(Stream stream)
    {
        writer = new BinaryWriter(stream);
        WriteHeader(0);
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        // Needs samples from -1 to 1, as the mixer's bend leaves them; 1 becomes 32767.
        foreach (var sample in samples)
            writer.Write((short)MathF.Round(sample * short.MaxValue));
    }

    public void Dispose()
    {
        // Counts the whole stream, so it must have been empty at the start.
        var length = (int)writer.BaseStream.Length - HeaderBytes;
        writer.Seek(0, SeekOrigin.Begin);
        WriteHeader(length);
        writer.Dispose();
    }

    private void WriteHeader(int dataBytes)
    {
        const short frameBytes = AudioMixer.Channels * sizeof(short);
        writer.Write(Encoding.ASCII.GetBytes("RIFF"));
        // This size leaves out the first 8 bytes: a second of sound, 192000 bytes, gives 192036.
        writer.Write(HeaderBytes - 8 + dataBytes);
        writer.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)AudioMixer.Channels);
        writer.Write(AudioMixer.SampleRate);
        writer.Write(AudioMixer.SampleRate * frameBytes);
        writer.Write(frameBytes);
        writer.Write((short)16);
        writer.Write(Encoding.ASCII.GetBytes("data"));
        writer.Write(dataBytes);
    }
}
