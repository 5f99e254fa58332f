using System.Security.Cryptography;

namespace Game.AssetLoading;

/// <summary>A folder that holds a folder for each pack. It may lie on a share.</summary>
/// <param name="copies">Of earlier starts. A file that is as old as its copy isn't read again, unless the game can't use that copy.</param>
internal sealed class FolderPacks(string folder, PackStore copies) : IPackSource
{
    private const int BytesAtOnce = 128 * 1024;

    public bool IsRemote => false;

    public IEnumerable<string> Labels(Patience patience) =>
        Directory.Exists(folder) ? Directory.EnumerateDirectories(folder).Select(pack => Path.GetFileName(pack)) : [];

    public IReadOnlyList<PackFile>? Find(string label, Patience patience)
    {
        // The label is only compared, so it can't lead out of the folder.
        if (!Labels(patience).Contains(label))
            return null;

        var (pack, known) = (Path.Combine(folder, label), copies.FilesOf(label).ToLookup(static file => file.Name));
        var files = new List<PackFile>();
        foreach (var file in new DirectoryInfo(pack).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            patience.Renew();
            var name = Path.GetRelativePath(pack, file.FullName).Replace(Path.DirectorySeparatorChar, '/');
            var (length, changed) = (file.Length, file.LastWriteTimeUtc);
            files.Add(known[name].FirstOrDefault(copy => copy.Length == length && copy.Changed == changed && copies.Trusts(copy))
                ?? new PackFile(name, length, HashOf(label, name, patience)) { Changed = changed });
        }

        // Folders list them in any order.
        files.Sort(static (one, other) => string.CompareOrdinal(one.Name, other.Name));
        return files;
    }

    public void Read(string label, string name, long from, Action<ReadOnlyMemory<byte>> take, Patience patience)
    {
        using var file = File.OpenRead(Path.Combine(folder, label, name));
        patience.Renew();
        if (from > 0)
            file.Position = from;

        var buffer = new byte[BytesAtOnce];
        while (file.Read(buffer) is > 0 and var length)
        {
            patience.Renew();
            take(buffer.AsMemory(0, length));
        }
    }

    public void Forget()
    {
        // It is looked at whenever somebody asks.
    }

    private string HashOf(string label, string name, Patience patience)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Read(label, name, 0, piece => hash.AppendData(piece.Span), patience);
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }
}
