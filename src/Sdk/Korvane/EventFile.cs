namespace KorvaneSDK;

/// <summary>
/// Keeps events, one JSON object per line. A full file is set aside for a new one and can still be read: its places lie below 0. The one that
/// was set aside before is gone.
/// </summary>
internal sealed class EventFile(string path) : IDisposable
{
    private const long Largest = 4_000_000;

    /// <summary>In bytes. The longest event is smaller.</summary>
    private const long LargestRead = 400_000;

    private readonly string oldPath = path + ".old";
    private Stream file = Stream.Null;
    private long oldLength;
    private long length;

    /// <summary>The place behind the last event.</summary>
    public long End => Volatile.Read(ref length);

    /// <summary>Call it before anything else.</summary>
    /// <param name="place">Where reading ended the last time.</param>
    /// <returns>Where that is now.</returns>
    public long Open(long place)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (new FileInfo(path) is { Exists: true, Length: > Largest } full)
        {
            place -= full.Length;
            File.Move(path, oldPath, overwrite: true);
        }

        oldLength = new FileInfo(oldPath) is { Exists: true } old ? old.Length : 0;
        // Without a buffer of its own: on a full disk that would fail once more when it is closed.
        file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite, bufferSize: 0);
        length = file.Seek(0, SeekOrigin.End);
        EndTornLine();
        // Killed right after it had set a file aside, the program couldn't remember the new place.
        if (place > length)
            place -= oldLength;

        return Math.Clamp(place, -oldLength, length);
    }

    /// <summary>What fails is overwritten by the next line.</summary>
    public void Add(ReadOnlySpan<byte> line)
    {
        file.Write(line);
        Volatile.Write(ref length, length + line.Length);
    }

    /// <summary>Whole lines between two places, as many as one may send together. May be called from any thread.</summary>
    public byte[] Read(long place, long end)
    {
        var (source, start) = place < 0 ? (oldPath, oldLength + place) : (path, place);
        var bytes = new byte[Math.Min((place < 0 ? 0 : end) - place, LargestRead)];
        using (var handle = File.OpenHandle(source, share: FileShare.ReadWrite))
            RandomAccess.Read(handle, bytes, start);

        var whole = bytes.AsSpan().LastIndexOf((byte)'\n') + 1;
        return whole > 0 ? bytes[..whole] : bytes;
    }

    public void Dispose() => file.Dispose();

    /// <summary>A machine that lost its power may have left half an event, which must not spoil the next one.</summary>
    private void EndTornLine()
    {
        if (length == 0)
            return;

        file.Position = length - 1;
        if (file.ReadByte() != '\n')
            Add("\n"u8);
    }
}
