using NVorbis;

namespace Engine.Audio;

/// <summary>Turns Ogg Vorbis files of any rate and channel count into the mixer's format.</summary>
internal static class ClipDecoder
{
    /// <param name="isComplete">False when the file ends before its sound does.</param>
    public static float[] Decode(Stream stream, out bool isComplete)
    {
        using var file = new MemoryStream();
        stream.CopyTo(file);
        isComplete = EndsWithLastPage(file.GetBuffer().AsSpan(0, (int)file.Length));
        file.Position = 0;
        using var reader = new VorbisReader(file, closeOnDispose: false);
        var decoded = ReadAll(reader);
        return Convert(decoded, reader.Channels, reader.SampleRate);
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

    private static List<float> ReadAll(VorbisReader reader)
    {
        var buffer = new float[reader.Channels * 4096];
        var samples = new List<float>((int)reader.TotalSamples * reader.Channels);
        while (reader.ReadSamples(buffer, 0, buffer.Length) is > 0 and var count)
            samples.AddRange(buffer.AsSpan(0, count));

        return samples;
    }

    private static float[] Convert(List<float> source, int channels, int rate)
    {
        var sourceFrames = source.Count / channels;
        var frames = (int)((long)sourceFrames * AudioMixer.SampleRate / rate);
        var result = new float[frames * AudioMixer.Channels];
        var right = Math.Min(1, channels - 1);
        for (var i = 0; i < frames; i++)
        {
            var at = (double)i * rate / AudioMixer.SampleRate;
            var first = (int)at;
            var second = Math.Min(first + 1, sourceFrames - 1);
            var mix = (float)(at - first);
            result[i * 2] = float.Lerp(source[first * channels], source[second * channels], mix);
            result[(i * 2) + 1] = float.Lerp(source[(first * channels) + right], source[(second * channels) + right], mix);
        }

        return result;
    }
}
