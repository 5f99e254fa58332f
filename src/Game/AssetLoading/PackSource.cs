using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>
/// The folder that packs come from. It may lie on a share that no longer answers: then a call to it never returns, and nothing can end it.
/// So all that needs it is done by <see cref="RunApart"/>.
/// </summary>
/// <param name="folder">Empty when there are no packs.</param>
internal sealed class PackSource(string folder)
{
    private const int BytesAtOnce = 128 * 1024;

    private int answers;

    /// <summary>Grows with all that the source answers. So one can tell a slow one from one that is silent.</summary>
    public int Answers => Volatile.Read(ref answers);

    private IEnumerable<string> Labels =>
        Directory.Exists(folder) ? Directory.EnumerateDirectories(folder).Select(pack => Path.GetFileName(pack)) : [];

    /// <summary>
    /// Works in a thread of its own. A cancellation leaves that behind, wherever it hangs: it is none of those that others need, and doesn't keep
    /// the program from ending.
    /// </summary>
    /// <param name="work">Should it go on after all, it has to stop where it looks at the token next.</param>
    public static Task<T> RunApart<T>(Func<T> work, CancellationToken cancellation)
    {
        return Task.Factory.StartNew(Run, cancellation, TaskCreationOptions.LongRunning, TaskScheduler.Default).WaitAsync(cancellation);

        T Run()
        {
            try
            {
                return work();
            }
            catch (Exception exception) when (cancellation.IsCancellationRequested)
            {
                // Nobody waits for it any more.
                throw new OperationCanceledException(exception.Message, exception, cancellation);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                throw new ContentLoadException($"Packs can't be fetched: {exception.Message}", exception);
            }
        }
    }

    /// <inheritdoc cref="RunApart{T}"/>
    public static Task RunApart(Action work, CancellationToken cancellation)
    {
        return RunApart<object?>(Run, cancellation);

        object? Run()
        {
            work();
            return null;
        }
    }

    /// <summary>All files of a pack.</summary>
    public List<PackFile> List(string label, CancellationToken cancellation)
    {
        // The label is only compared, so it can't lead out of the folder.
        if (!Labels.Contains(label))
            throw new ContentLoadException($"There is no pack '{label}'.");

        var files = new List<PackFile>();
        foreach (var file in PackFile.In(Path.Combine(folder, label)))
        {
            Hear(cancellation);
            files.Add(file);
        }

        return files;
    }

    /// <summary>Makes a complete copy or none.</summary>
    /// <param name="count">Gets the bytes that have come since its last call.</param>
    public void Copy(string label, PackFile file, string target, Action<int> count, CancellationToken cancellation)
    {
        // One that was given up may still hang at the same file.
        var unfinished = $"{target}.{Path.GetRandomFileName()}";
        try
        {
            Fill(unfinished, label, file, count, cancellation);
            File.SetLastWriteTimeUtc(unfinished, file.Changed);
            File.Move(unfinished, target, overwrite: true);
        }
        finally
        {
            // On a full disk, half a file would take the last room from the saved game.
            File.Delete(unfinished);
        }
    }

    private void Fill(string copy, string label, PackFile file, Action<int> count, CancellationToken cancellation)
    {
        using var from = File.OpenRead(Path.Combine(folder, label, file.Name));
        Hear(cancellation);
        using var to = new FileStream(copy, FileMode.CreateNew, FileAccess.Write, FileShare.Delete);
        var buffer = new byte[BytesAtOnce];
        while (from.Read(buffer) is > 0 and var length)
        {
            Hear(cancellation);
            to.Write(buffer, 0, length);
            count(length);
        }

        Hear(cancellation);
        if (to.Length != file.Length)
            throw new IOException($"'{file.Name}' has changed while it was copied.");
    }

    /// <summary>Whenever a call to the source has returned.</summary>
    private void Hear(CancellationToken cancellation)
    {
        Interlocked.Increment(ref answers);
        cancellation.ThrowIfCancellationRequested();
    }
}

/// <summary>A file of a pack, or its copy, which is the same as long as all of this is.</summary>
/// <param name="Name">Its path within the pack.</param>
/// <param name="Changed">In universal time.</param>
internal readonly record struct PackFile(string Name, long Length, DateTime Changed)
{
    /// <summary>None when there is no such folder.</summary>
    public static IEnumerable<PackFile> In(string pack) => Directory.Exists(pack)
        ? new DirectoryInfo(pack).EnumerateFiles("*", SearchOption.AllDirectories)
            .Select(file => new PackFile(Path.GetRelativePath(pack, file.FullName), file.Length, file.LastWriteTimeUtc))
        : [];
}
