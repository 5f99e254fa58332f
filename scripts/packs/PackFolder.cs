namespace Game.AssetLoading;

/// <summary>What a maker puts on a web server.</summary>
internal static class PackFolder
{
    /// <summary>Files that the system hides are none of a pack, such as those in which it keeps how a folder is shown.</summary>
    private static readonly EnumerationOptions Visible = new() { IgnoreInaccessible = false };
    private static readonly EnumerationOptions AllVisible = new() { IgnoreInaccessible = false, RecurseSubdirectories = true };

    /// <summary>Each folder in it is a pack.</summary>
    public static PackCatalogue List(string folder) => new()
    {
        Packs = Directory.EnumerateDirectories(folder, "*", Visible).Order(StringComparer.Ordinal)
            .ToDictionary(static pack => Path.GetFileName(pack), ListFiles),
    };

    private static IReadOnlyList<PackFile> ListFiles(string pack) =>
        [.. Directory.EnumerateFiles(pack, "*", AllVisible).Order(StringComparer.Ordinal).Select(path => Describe(pack, path))];

    private static PackFile Describe(string pack, string path)
    {
        using var file = File.OpenRead(path);
        var hash = PackFile.HashOf(file);
        return new PackFile(Path.GetRelativePath(pack, path).Replace(Path.DirectorySeparatorChar, '/'), file.Position, hash);
    }
}
