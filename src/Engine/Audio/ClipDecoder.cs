using NVorbis;

namespace Engine.Audio;

/// <summary>Reads Ogg Vorbis files of any rate and channel count.</summary>
internal static class ClipDecoder
{
    /// <param name="isComplete">False when the file ends before its sound does.</param>
    public static ClipSamples Decode(Stream stream, out bool isComplete)
    {
        using var file = new MemoryStream();
        stream.CopyTo(file);
        isComplete = EndsWithLastPage(file.GetBuffer().AsSpan(0, (int)file.Length));
        file.Position = 0;
        using var reader = new VorbisReader(file, closeOnDispose: false);
        return new ClipSamples(ReadAll(reader), reader.Channels, reader.SampleRate);
    }

    /// <summary>A page has a header with its kind and the lengths of its segments; the last of a sound is marked.</summary>
    private static bool EndsWithLastPage(ReadOnlySpan<byte> file)
    {
        const int kind = 5, segmentCount = 26, segments = 27, last = 4;
        var page = file[Math.Max(0, file.LastIndexOf("OggS"u8))..];
        if (page.Length < segments || page.Length < segments + page[segmentCount] || (page[kind] & last) == 0)
            return false;

        var length = segments + page[segmentCount];
        foreach (var segment in page.Slice(segments, page[segmentCount]))
            length += segment;

        return page.Length >= length;
    }

    private static short[] ReadAll(VorbisReader reader)
    {
        var buffer = new float[reader.Channels * 4096];
        var samples = new short[reader.TotalSamples * reader.Channels];
        var length = 0;
        while (length < samples.Length && reader.ReadSamples(buffer, 0, Math.Min(buffer.Length, samples.Length - length)) is > 0 and var count)
        {
            foreach (var value in buffer.AsSpan(0, count))
                samples[length++] = (short)Math.Clamp(MathF.Round(value * ClipSamples.FullScale), short.MinValue, short.MaxValue);
        }

        return length == samples.Length ? samples : samples[..length];
    }
}
