using Engine.Content;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>
/// Content that comes after the game. A pack is a folder, laid out like the content folder, at a place that the installation names: in another
/// folder, or on a web server. The game uses copies of its files.
/// </summary>
/// <remarks>
/// Packs are data: what is in them is found through the content index, and can't replace what the game ships. Whatever comes, the game goes on with
/// what it has until somebody calls <see cref="Join"/>, or until its next start.
/// </remarks>
public sealed partial class ContentPacks
{
    private readonly ContentIndex index;
    private readonly PackStore copies;
    private readonly IPackSource source;
    private readonly string folder;

    private readonly SemaphoreSlim turn = new(1);
    private readonly Lock checking = new();

    private PackCatalogue joined;

    /// <param name="place">A folder or an address; empty when there are no packs.</param>
    /// <param name="folder">Where copies are kept. Those of earlier starts join at once.</param>
    public ContentPacks(ContentIndex index, string place, string folder)
    {
        (this.index, this.folder) = (index, Path.GetFullPath(folder));
        copies = new PackStore(this.folder);
        source = Uri.TryCreate(place, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? new WebPacks(address)
            : new FolderPacks(place, copies);
        joined = copies.Catalogue;
        if (joined.Packs.Count > 0)
            Join();
    }

    /// <summary>Whether they are too far away for the start of the game to wait for them.</summary>
    public bool AreRemote => source.IsRemote;

    /// <summary>How long their source may take from one answer to the next.</summary>
    public TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>What packs have brought into the game.</summary>
    public IEnumerable<ContentFile> Files => index.Files.Where(IsFromPack);

    /// <summary>Whether other packs have come since the last ones have joined.</summary>
    public bool HasNews => copies.Catalogue != joined;

    public bool IsFromPack(ContentFile file) => file.IsIn(folder);

    /// <summary>Lets all packs that are whole take part, also with files that were left out of the index. Nobody may be reading them.</summary>
    public void Join()
    {
        joined = copies.Catalogue;
        copies.Join();
        index.Add(folder, copies.Files);
    }

    /// <summary>
    /// For a file that the game can't use, but could before its pack has changed: puts the whole pack back to that version, until the next start. All
    /// that was left out of the index is there again. False when there is no such version.
    /// </summary>
    public bool GoBack(ContentFile file)
    {
        if (!copies.GoBack(file))
            return false;

        index.Add(folder, copies.Files);
        return true;
    }

    /// <summary>
    /// For a file that the game can't use: sees whether its copy is damaged. If so, it is fetched anew with the next update. If not, that looks
    /// whether a folder has another one by now.
    /// </summary>
    public bool Check(ContentFile file)
    {
        copies.Doubt(file);
        return copies.DropIfDamaged(file);
    }

    /// <summary>
    /// The same where any file may be the reason. With the next update, damaged copies are fetched anew; the next start also looks whether a folder
    /// has others by now. It reads every file, so it takes long.
    /// </summary>
    public void CheckAll()
    {
        // Two levels may have failed one right after the other.
        lock (checking)
        {
            copies.DropDamaged();
            copies.ForgetDates();
        }
    }

    /// <summary>What is still to be fetched, in bytes.</summary>
    public Task<long> GetDownloadSizeAsync(string label, CancellationToken cancellation) =>
        Ask($"Failed to get download size for {label}: ", patience => FindChanges(label, patience).Bytes, cancellation);

    /// <summary>Whether there is nothing to fetch.</summary>
    public Task<bool> IsAssetsCached(string label, CancellationToken cancellation) =>
        Ask($"Failed to check if assets are cached for path '{label}': ", patience => !FindChanges(label, patience).Any, cancellation);

    /// <summary>Brings the copy of a pack up to date. After a failure or a cancellation the next call goes on from there.</summary>
    public Task DownloadAssetsFromRemote(string label, CancellationToken cancellation) => InTurn(
        async () =>
        {
            await Fetch(await Ask(FailureOf(label), patience => FindChanges(label, patience), cancellation), cancellation);
            return true;
        },
        cancellation);

    private static string FailureOf(string label) => $"Failed to cache assets from {label}: ";

    private async Task Fetch(Changes changes, CancellationToken cancellation)
    {
        if (!changes.Any)
            return;

        (arrivedBytes, arriving) = (0, changes.Label);
        try
        {
            await Ask(FailureOf(changes.Label), patience => Fetch(changes, patience), cancellation);
        }
        catch (SourceAwayException exception)
        {
            throw new SourceAwayException($"'{changes.Label}/{arrivingFile}': {exception.Message}", exception);
        }
        finally
        {
            arriving = null;
        }
    }

    private bool Fetch(Changes changes, Patience patience)
    {
        // Some may have come with another pack since.
        PackFile[] missing = [.. changes.Missing.Where(file => !copies.Has(file))];
        copies.RequireRoom(missing.Sum(static file => file.Length));
        var done = 0L;
        foreach (var file in missing)
        {
            arrivingFile = file.Name;
            try
            {
                copies.Fetch(source, changes.Label, file, length => Interlocked.Exchange(ref arrivedBytes, done + length), patience);
            }
            catch (Exception exception) when (exception is not (OperationCanceledException or SourceAwayException))
            {
                // The next try shall see whether there is another one by now.
                source.Forget();
                throw new ContentLoadException($"'{file.Name}': {exception.Message}", exception);
            }

            done += file.Length;
        }

        copies.Adopt(changes.Label, changes.Files, isUsed: file => index.Find(file.Name) == file);
        // In every log, since makers ask whether it has reached their players.
        Log.Info($"[Packs] '{changes.Label}' has {(changes.Files.Count > 0 ? "come" : "left")}.");
        return true;
    }

    /// <summary>Files come for one caller after the other.</summary>
    private async Task<T> InTurn<T>(Func<Task<T>> work, CancellationToken cancellation)
    {
        await turn.WaitAsync(cancellation);
        try
        {
            return await work();
        }
        finally
        {
            turn.Release();
        }
    }

    /// <summary>Asks the source, in another thread.</summary>
    /// <param name="failure">How the message begins when that fails.</param>
    private async Task<T> Ask<T>(string failure, Func<Patience, T> question, CancellationToken cancellation)
    {
        try
        {
            return await Patience.Run(LongestSilence, question, cancellation);
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or SourceAwayException))
        {
            throw new ContentLoadException(failure + exception.Message, exception);
        }
    }

    private Changes FindChanges(string label, Patience patience)
    {
        var files = source.Find(label, patience) ?? throw new ContentLoadException($"There is no pack '{label}'.");
        PackFile[] missing = [.. files.Where(file => !copies.Has(file)).DistinctBy(static file => file.Sha256)];
        return new Changes(label, files, missing, missing.Length > 0 || !files.SequenceEqual(copies.FilesOf(label)));
    }

    /// <summary>What makes the copy of a pack like its source.</summary>
    /// <param name="Files">All that it will be made of.</param>
    /// <param name="Missing">Those of them that have not come yet.</param>
    private sealed record Changes(string Label, IReadOnlyList<PackFile> Files, IReadOnlyList<PackFile> Missing, bool Any)
    {
        public long Bytes => Missing.Sum(static file => file.Length);
    }
}
