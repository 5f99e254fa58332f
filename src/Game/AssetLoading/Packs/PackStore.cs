using System.Collections.Immutable;
using Engine.Content;
using MirelleAPI.Scripts.Utils;

namespace Game.AssetLoading;

/// <summary>
/// The player's copies of packs. Each file is called after the hash of what is in it. So it never changes, the names that packs give lead nowhere,
/// and what two of them have in common is there once. A list tells what the packs are made of: with a new one a pack changes as a whole. It also
/// keeps the version before that the game could use. What has left the list stays until the next start, since the game may still read it.
/// </summary>
internal sealed class PackStore
{
    private const string UnfinishedEnding = ".part";

    private static readonly ImmutableSortedDictionary<string, IReadOnlyList<PackFile>> NoPacks =
        ImmutableSortedDictionary.Create<string, IReadOnlyList<PackFile>>(StringComparer.Ordinal);

    private readonly string folder;
    private readonly string list;

    /// <summary>The hashes of all that was in the list since the game has started.</summary>
    private readonly HashSet<string> used;

    /// <summary>What the packs in the game are made of, by their names.</summary>
    private ImmutableSortedDictionary<string, IReadOnlyList<PackFile>> joined = NoPacks;

    /// <summary>The hashes of copies that the game can't use.</summary>
    private ImmutableHashSet<string> doubted = [];

    /// <param name="folder">Its full path. It may not exist yet.</param>
    public PackStore(string folder)
    {
        (this.folder, list) = (folder, Path.Combine(folder, PackCatalogue.FileName));
        Catalogue = ReadList();
        used = [.. HashesOf(Catalogue.AllFiles)];
    }

    /// <summary>Another one after each change.</summary>
    public PackCatalogue Catalogue { get; private set; }

    /// <summary>All that the joined packs bring. What something has deleted or cut short is left out.</summary>
    public IEnumerable<ContentFile> Files => CopiesOf(joined.Values.SelectMany(static files => files));

    private IReadOnlyDictionary<string, IReadOnlyList<PackFile>> Before => Catalogue.Before ?? NoPacks;

    public IReadOnlyList<PackFile> FilesOf(string label) => Catalogue.Packs.GetValueOrDefault(label) ?? [];

    public bool Has(PackFile file) => new FileInfo(PathOf(file)) is { Exists: true } copy && copy.Length == file.Length;

    /// <summary>False when its source may have been wrong, and be right by now, although that looks as old as before.</summary>
    public bool Trusts(PackFile file) => Has(file) && !doubted.Contains(file.Sha256);

    public void Doubt(ContentFile file) =>
        ImmutableInterlocked.Update(ref doubted, static (all, hash) => all.Add(hash), Path.GetFileName(file.Path));

    /// <summary>From now on the game uses the newest version of each pack.</summary>
    public void Join() => joined = NoPacks.AddRange(Catalogue.Packs);

    /// <summary>
    /// Takes the version before of the pack that has brought this file, if the game could use it there. False when it couldn't, or has gone back
    /// already.
    /// </summary>
    public bool GoBack(ContentFile file)
    {
        foreach (var (label, before) in Before)
        {
            if (joined.TryGetValue(label, out var now) && now != before && before.Any(old => old.Name == file.Name)
                && now.Any(each => CopyOf(each) == file))
            {
                joined = joined.SetItem(label, before);
                return true;
            }
        }

        return false;
    }

    /// <summary>Refuses what would leave too little to others.</summary>
    public void RequireRoom(long bytes)
    {
        Directory.CreateDirectory(folder);
        var disk = new DriveInfo(OperatingSystem.IsWindows() ? Path.GetPathRoot(folder)! : folder);
        if (bytes > disk.AvailableFreeSpace / 2)
            throw new ContentLoadException($"It needs {Extensions.BytesToMegabytes(bytes):F0} MB, more than half of what is free on the disk.");
    }

    /// <summary>Makes a whole copy or none. After one that broke off, the next call goes on from there.</summary>
    /// <param name="count">Gets how many bytes of the file are there.</param>
    public void Fetch(IPackSource source, string label, PackFile file, Action<long> count, Patience patience)
    {
        var unfinished = PathOf(file) + UnfinishedEnding;
        // Somebody who was left behind may still hold it, but writes no more.
        const FileShare Shared = FileShare.ReadWrite | FileShare.Delete;
        using (var copy = new FileStream(unfinished, FileMode.OpenOrCreate, FileAccess.ReadWrite, Shared, bufferSize: 0))
        {
            copy.Seek(0, SeekOrigin.End);
            if (copy.Length < file.Length)
                source.Read(label, file.Name, copy.Length, Take, patience);

            patience.Rest();
            if (copy.Length < file.Length)
                throw Refuse($"Only {copy.Length} of {file.Length} bytes have come.");

            SaveRoom(() => copy.Flush(flushToDisk: true));
            copy.Position = 0;
            if (PackFile.HashOf(copy) != file.Sha256)
                throw Refuse("It has changed since it was listed, or was damaged on its way.");

            void Take(ReadOnlyMemory<byte> bytes)
            {
                if (copy.Length + bytes.Length > file.Length)
                    throw Refuse($"More than its {file.Length} bytes come.");

                patience.Rest();
                SaveRoom(() => copy.Write(bytes.Span));
                patience.Renew();
                count(copy.Length);
            }
        }

        File.Move(unfinished, PathOf(file), overwrite: true);

        ContentLoadException Refuse(string reason)
        {
            File.Delete(unfinished);
            return new ContentLoadException(reason);
        }
    }

    /// <summary>From now on a pack is made of these files, which must all be there. Without any there is no such pack.</summary>
    /// <param name="isUsed">Whether the game has a use for a file that it has.</param>
    public void Adopt(string label, IReadOnlyList<PackFile> files, Predicate<ContentFile> isUsed)
    {
        var (packs, before) = (Catalogue.Packs.ToDictionary(), Before.ToDictionary());
        // Files that have only come again, or look younger, make no other version.
        if (joined.TryGetValue(label, out var known) && !WithoutDates(files).SequenceEqual(WithoutDates(FilesOf(label))))
            before[label] = [.. known.Where(file => isUsed(CopyOf(file)))];

        packs[label] = files;
        if (files.Count == 0)
        {
            packs.Remove(label);
            before.Remove(label);
        }

        var changed = new PackCatalogue { Packs = packs, Before = before };
        SaveRoom(() => changed.Write(list));
        used.UnionWith(HashesOf(files));
        Catalogue = changed;
    }

    /// <summary>Whether a copy was no longer what had come. Then it has gone, so that it is fetched anew.</summary>
    public bool DropIfDamaged(ContentFile file) => IsDamaged(file) && TryDelete(file.Path);

    /// <summary>Likewise, of all copies. Not every damage keeps the game from using them.</summary>
    public void DropDamaged() => CopiesOf(Catalogue.AllFiles.DistinctBy(static file => file.Sha256)).ToList().ForEach(file => DropIfDamaged(file));

    /// <summary>Lets the next start read what came from folders again, however old that looks.</summary>
    public void ForgetDates()
    {
        // A list of packs from the web has none, and may be changing just now.
        if (Catalogue.Packs.Values.SelectMany(static files => files).All(static file => file.Changed is null))
            return;

        (Catalogue with { Packs = Catalogue.Packs.ToDictionary(static pack => pack.Key, static pack => WithoutDates(pack.Value)) }).Write(list);
    }

    /// <summary>Deletes what no pack is made of any more.</summary>
    /// <param name="expected">What has come of these stays.</param>
    public void Clean(IEnumerable<PackFile> expected)
    {
        if (!Directory.Exists(folder))
            return;

        var needed = used.Union(HashesOf(expected)).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(folder))
        {
            if (file != list && !needed.Contains(Path.GetFileName(file).Replace(UnfinishedEnding, "")))
                TryDelete(file);
        }
    }

    private static IEnumerable<string> HashesOf(IEnumerable<PackFile> files) => files.Select(static file => file.Sha256);

    private static IReadOnlyList<PackFile> WithoutDates(IEnumerable<PackFile> files) =>
        [.. files.Select(static file => file with { Changed = null })];

    private static bool IsDamaged(ContentFile file)
    {
        try
        {
            using var copy = file.Open();
            return PackFile.HashOf(copy) != Path.GetFileName(file.Path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return true;
        }
    }

    private static bool TryDelete(string path)
    {
        try
        {
            File.Delete(path);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private IEnumerable<ContentFile> CopiesOf(IEnumerable<PackFile> files) => files.Where(Has).Select(CopyOf);

    private ContentFile CopyOf(PackFile file) => new(file.Name, PathOf(file));

    private string PathOf(PackFile file) => Path.Combine(folder, file.Sha256);

    private PackCatalogue ReadList()
    {
        var none = new PackCatalogue { Packs = new Dictionary<string, IReadOnlyList<PackFile>>() };
        if (!File.Exists(list))
            return none;

        try
        {
            var read = ContentJson.Read<PackCatalogue>(new ContentFile($"packs/{PackCatalogue.FileName}", list));
            return read.HasHashes ? read : throw new ContentException("Something else stands in the place of a hash.");
        }
        catch (ContentException exception)
        {
            GameLog.Exception(exception, "[Packs] Their list can't be read. The game goes on without them until they have come again.");
            return none;
        }
    }

    /// <summary>On a full disk, what has come so far would take the last room from the saved game.</summary>
    private void SaveRoom(Action write)
    {
        try
        {
            write();
        }
        catch (IOException)
        {
            Clean(expected: []);
            throw;
        }
    }
}
