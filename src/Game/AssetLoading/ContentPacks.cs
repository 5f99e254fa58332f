using Engine.Content;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>
/// Content that comes after the game. A pack is a folder, laid out like the content folder, at a place that the installation names;
/// it is copied to the player's data before its first use, and again when it has changed there.
/// </summary>
/// <remarks>
/// Packs are data: what is in them is found through the content index, and can't replace what the game ships. Models, textures and
/// sounds can be loaded as soon as they are fetched; what the game lists at its start, such as levels, joins at the next one.
/// </remarks>
public sealed class ContentPacks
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

    /// <summary>What is still to be fetched; 0 when the pack can be used.</summary>
    public long GetPendingBytes(string label) => FindPending(label).Sum(static file => file.Length);

    /// <summary>Fetches what is missing. After a failure or a cancellation the next call goes on from there.</summary>
    /// <param name="progress">Gets the share that is done, 0 to 1.</param>
    public async Task FetchAsync(string label, IProgress<float>? progress, CancellationToken cancellation)
    {
        var pack = Path.Combine(cache, label);
        try
        {
            var pending = FindPending(label);
            Directory.CreateDirectory(pack);
            await File.WriteAllBytesAsync(pack + UnfinishedEnding, [], cancellation);
            var (done, all) = (0L, pending.Sum(static file => file.Length));
            foreach (var file in pending)
            {
                cancellation.ThrowIfCancellationRequested();
                await Task.Run(() => Copy(file), cancellation);
                done += file.Length;
                progress?.Report((float)done / Math.Max(all, 1));
            }

            File.Delete(pack + UnfinishedEnding);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new ContentLoadException($"The pack '{label}' can't be fetched: {exception.Message}", exception);
        }

        index.Add(pack);
    }

    private List<FileInfo> FindPending(string label)
    {
        // The label is only compared, so it can't lead out of the source.
        if (!Labels.Contains(label))
            throw new ContentLoadException($"There is no pack '{label}'.");

        var files = new DirectoryInfo(Path.Combine(source, label)).EnumerateFiles("*", SearchOption.AllDirectories);
        return [.. files.Where(file => !IsSame(file, new FileInfo(CopyOf(file))))];
    }

    private string CopyOf(FileInfo file) => Path.Combine(cache, Path.GetRelativePath(source, file.FullName));

    private static bool IsSame(FileInfo file, FileInfo copy) =>
        copy.Exists && copy.Length == file.Length && copy.LastWriteTimeUtc == file.LastWriteTimeUtc;

    private void Copy(FileInfo file)
    {
        var target = CopyOf(file);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        file.CopyTo(target + UnfinishedEnding, overwrite: true);
        File.Move(target + UnfinishedEnding, target, overwrite: true);
    }
}
