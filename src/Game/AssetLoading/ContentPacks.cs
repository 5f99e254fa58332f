using Engine.Content;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>
/// Content that comes after the game. A pack is a folder, laid out like the content folder, at a place that the installation names;
/// it is copied to the player's data before its first use, and again when it has changed there.
/// </summary>
/// <remarks>
/// Packs are data: what is in them is found through the content index, and can't replace what the game ships. Models, textures and
/// sounds can be loaded as soon as they are fetched; what the game lists at its start, such as levels, joins at the next one, unless
/// the pack is among the <see cref="LabelsAtStart"/>.
/// </remarks>
public sealed partial class ContentPacks
{
    /// <summary>Of a file that is being copied, and of a mark beside a pack that is not complete.</summary>
    private const string UnfinishedEnding = ".part";

    private readonly ContentIndex index;
    private readonly string source;
    private readonly string cache;

    /// <param name="source">Empty when there are no packs.</param>
    /// <param name="cache">Where copies are kept; complete ones of earlier starts are there at once.</param>
    public ContentPacks(ContentIndex index, string source, string cache)
    {
        (this.index, this.source, this.cache) = (index, source, cache);
        if (!Directory.Exists(cache))
            return;

        foreach (var pack in Directory.EnumerateDirectories(cache))
        {
            if (!File.Exists(pack + UnfinishedEnding))
                index.Add(pack);
        }
    }

    /// <summary>The names of all packs that there are to fetch.</summary>
    public IEnumerable<string> Labels =>
        Directory.Exists(source) ? Directory.EnumerateDirectories(source).Select(pack => Path.GetFileName(pack)) : [];

    /// <summary>What is still to be fetched. A pack may have changed without: when it only has lost files.</summary>
    public long GetPendingBytes(string label) => FindChanges(label).Bytes;

    /// <summary>Brings the copy of a pack up to date. After a failure or a cancellation the next call goes on from there.</summary>
    /// <param name="progress">Gets the bytes that have come. Called in another thread.</param>
    public async Task FetchAsync(string label, IProgress<long>? progress, CancellationToken cancellation)
    {
        try
        {
            await Task.Run(() => Update(label, progress, cancellation), cancellation);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ContentLoadException($"The pack '{label}' can't be fetched: {exception.Message}", exception);
        }

        index.Add(Path.Combine(cache, label));
    }

    private static bool IsSame(FileInfo file, FileInfo copy) =>
        copy.Exists && copy.Length == file.Length && copy.LastWriteTimeUtc == file.LastWriteTimeUtc;

    private Changes FindChanges(string label)
    {
        // The label is only compared, so it can't lead out of the source.
        if (!Labels.Contains(label))
            throw new ContentLoadException($"There is no pack '{label}'.");

        var files = new DirectoryInfo(Path.Combine(source, label)).GetFiles("*", SearchOption.AllDirectories);
        var copies = new DirectoryInfo(Path.Combine(cache, label));
        var wanted = files.Select(CopyOf).ToHashSet();
        return new Changes(
            [.. files.Where(file => !IsSame(file, new FileInfo(CopyOf(file))))],
            copies.Exists ? [.. copies.EnumerateFiles("*", SearchOption.AllDirectories).Where(copy => !wanted.Contains(copy.FullName))] : []);
    }

    private string CopyOf(FileInfo file) => Path.GetFullPath(Path.Combine(cache, Path.GetRelativePath(source, file.FullName)));

    private void Update(string label, IProgress<long>? progress, CancellationToken cancellation)
    {
        var gone = FindChanges(label).Gone;
        var pack = Path.Combine(cache, label);
        Directory.CreateDirectory(pack);
        File.WriteAllBytes(pack + UnfinishedEnding, []);
        foreach (var copy in gone)
            copy.Delete();

        var done = 0L;
        // Looked up anew: where case doesn't matter, a renamed file has just lost its copy.
        foreach (var file in FindChanges(label).Pending)
        {
            cancellation.ThrowIfCancellationRequested();
            Copy(file);
            progress?.Report(done += file.Length);
        }

        File.Delete(pack + UnfinishedEnding);
    }

    private void Copy(FileInfo file)
    {
        var target = CopyOf(file);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        file.CopyTo(target + UnfinishedEnding, overwrite: true);
        File.Move(target + UnfinishedEnding, target, overwrite: true);
    }

    /// <summary>What must be copied to make the copy of a pack like its source, and what must leave it.</summary>
    private sealed record Changes(IReadOnlyList<FileInfo> Pending, IReadOnlyList<FileInfo> Gone)
    {
        public long Bytes => Pending.Sum(static file => file.Length);

        public bool Any => Pending.Count + Gone.Count > 0;
    }
}
