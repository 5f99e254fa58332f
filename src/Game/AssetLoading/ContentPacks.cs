using Engine.Content;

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
    /// <summary>Of the folder where copies wait, and of a mark beside a pack that is not complete.</summary>
    private const string UnfinishedEnding = ".part";

    private readonly ContentIndex index;
    private readonly PackSource source;
    private readonly string cache;

    /// <param name="source">Empty when there are no packs.</param>
    /// <param name="cache">Where copies are kept; complete ones of earlier starts are there at once.</param>
    public ContentPacks(ContentIndex index, string source, string cache)
    {
        (this.index, this.source, this.cache) = (index, new PackSource(source), Path.GetFullPath(cache));
        Join();
    }

    /// <summary>What packs have brought into the game.</summary>
    public IEnumerable<ContentFile> Files => index.Files.Where(IsFromPack);

    /// <summary>Grows while the place that packs come from answers. A fetch waits for one that is silent until it is cancelled.</summary>
    public int Answers => source.Answers;

    public bool IsFromPack(ContentFile file) => file.IsIn(cache);

    /// <summary>Lets all complete packs take part, also with files that were left out of the index.</summary>
    public void Join()
    {
        if (!Directory.Exists(cache))
            return;

        foreach (var pack in Directory.EnumerateDirectories(cache))
        {
            if (!File.Exists(pack + UnfinishedEnding))
                index.Add(pack);
        }
    }

    /// <summary>What is still to be fetched. A pack may have changed without: when it only has lost files.</summary>
    public Task<long> GetPendingBytesAsync(string label, CancellationToken cancellation) =>
        PackSource.RunApart(() => FindChanges(label, cancellation).Bytes, cancellation);

    /// <summary>
    /// Brings the copy of a pack up to date. After a failure or a cancellation the old copy stays in use, and the next call goes on from there.
    /// </summary>
    /// <param name="progress">Gets the bytes that have come. Called in another thread.</param>
    public async Task FetchAsync(string label, IProgress<long>? progress, CancellationToken cancellation) =>
        await FetchAsync(await PackSource.RunApart(() => FindChanges(label, cancellation), cancellation), progress, cancellation);

    /// <summary>Where it goes in a copy of its pack, which gets the folder for it.</summary>
    private static string Place(PackFile file, string copy)
    {
        var place = Path.Combine(copy, file.Name);
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        return place;
    }

    private async Task FetchAsync(Changes changes, IProgress<long>? progress, CancellationToken cancellation)
    {
        await PackSource.RunApart(() => Copy(changes, progress, cancellation), cancellation);
        await PackSource.RunApart(() => Adopt(changes), CancellationToken.None);
        index.Add(PackOf(changes.Label));
    }

    private string PackOf(string label) => Path.Combine(cache, label);

    /// <summary>Where new files wait until all of their pack have come.</summary>
    private string ArrivalsOf(string label) => Path.Combine(cache + UnfinishedEnding, label);

    private Changes FindChanges(string label, CancellationToken cancellation)
    {
        var files = source.List(label, cancellation);
        PackFile[] copies = [.. PackFile.In(PackOf(label))];
        PackFile[] changed = [.. files.Except(copies)];
        return new Changes(label, changed, [.. changed.Except(PackFile.In(ArrivalsOf(label)))])
        {
            Gone = [.. copies.Select(static copy => copy.Name).Except(files.Select(static file => file.Name))],
            IsInterrupted = File.Exists(PackOf(label) + UnfinishedEnding),
        };
    }

    /// <summary>What is in use doesn't change yet.</summary>
    private void Copy(Changes changes, IProgress<long>? progress, CancellationToken cancellation)
    {
        var arrivals = ArrivalsOf(changes.Label);
        foreach (var outdated in PackFile.In(arrivals).Except(changes.Changed).ToList())
            File.Delete(Path.Combine(arrivals, outdated.Name));

        var done = 0L;
        foreach (var file in changes.Missing)
            source.Copy(changes.Label, file, Place(file, arrivals), length => progress?.Report(done += length), cancellation);
    }

    /// <summary>This takes a moment only, since all is on this machine by now. If the program ends in the midst of it, the mark stays.</summary>
    private void Adopt(Changes changes)
    {
        var (pack, arrivals) = (PackOf(changes.Label), ArrivalsOf(changes.Label));
        Directory.CreateDirectory(pack);
        File.WriteAllBytes(pack + UnfinishedEnding, []);
        foreach (var name in changes.Gone)
            File.Delete(Path.Combine(pack, name));

        foreach (var file in changes.Changed)
            File.Move(Path.Combine(arrivals, file.Name), Place(file, pack), overwrite: true);

        File.Delete(pack + UnfinishedEnding);
        if (Directory.Exists(arrivals))
            Directory.Delete(arrivals, recursive: true);
    }

    /// <summary>What makes the copy of a pack like its source.</summary>
    /// <param name="Changed">New files too.</param>
    /// <param name="Missing">Those of them that have not come yet.</param>
    private sealed record Changes(string Label, IReadOnlyList<PackFile> Changed, IReadOnlyList<PackFile> Missing)
    {
        public required IReadOnlyList<string> Gone { get; init; }

        /// <summary>The program has ended while the copy was changed.</summary>
        public required bool IsInterrupted { get; init; }

        public long Bytes => Missing.Sum(static file => file.Length);

        public bool Any => IsInterrupted || Changed.Count + Gone.Count > 0;
    }
}
