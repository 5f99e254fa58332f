using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Game.AssetLoading;

/// <summary>
/// Which packs there are, and which files each is made of. A web server offers packs by such a list, and the game keeps one of those it uses.
/// <c>scripts/packs</c> is built with this file too, so it needs nothing of the game.
/// </summary>
public sealed partial record PackCatalogue
{
    /// <summary>Of the list, on a server and among the player's files.</summary>
    public const string FileName = "catalogue.json";

    private const long LargestFile = 1L << 40;
    private const int LongestName = 200;

    /// <summary>Of all packs, so that the game can still read the list.</summary>
    private const int MostFiles = 20_000;

    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        WriteIndented = true,
    };

    /// <summary>By name.</summary>
    public required IReadOnlyDictionary<string, IReadOnlyList<PackFile>> Packs { get; init; }

    /// <summary>
    /// What the game could use of each pack before that has changed, in case there is a slip in the new version. Only the player's list has this.
    /// </summary>
    public IReadOnlyDictionary<string, IReadOnlyList<PackFile>>? Before { get; init; }

    [JsonIgnore]
    public IEnumerable<PackFile> AllFiles => Packs.Values.Concat(Before?.Values ?? []).SelectMany(static files => files);

    /// <summary>Whether the hash of each file is one, so that it can't lead to another file.</summary>
    [JsonIgnore]
    public bool HasHashes => AllFiles.All(static file => Hash().IsMatch(file.Sha256));

    /// <summary>Puts the list at its place at once, so that there is a whole one at any moment.</summary>
    public void Write(string path)
    {
        var draft = path + ".new";
        using (var file = File.Create(draft))
        {
            JsonSerializer.Serialize(file, this, Format);
            file.Flush(flushToDisk: true);
        }

        File.Move(draft, path, overwrite: true);
    }

    /// <summary>
    /// Tells people what is wrong with a list that others have written; null when it is sound. A pack must also be able to lie in a folder, on any
    /// system.
    /// </summary>
    public string? FindSlip()
    {
        if (Packs.Values.Sum(static files => files.Count) is > MostFiles and var count)
            return $"All packs together have {count} files. More than {MostFiles} are too many.";

        foreach (var (pack, files) in Packs)
        {
            if (!PlainName().IsMatch(pack))
                return $"'{pack}' can't be the name of a pack.";

            // Upper and lower case are the same to some systems.
            var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
            foreach (var file in files)
            {
                if ((FindSlip(file) ?? (names.Add(file.Name) ? null : "is there twice")) is { } slip)
                    return $"'{pack}/{file.Name}' {slip}.";
            }

            if (files.SelectMany(static file => FoldersOf(file.Name)).FirstOrDefault(names.Contains) is { } both)
                return $"'{pack}/{both}' is a file and a folder.";
        }

        return null;
    }

    private static string? FindSlip(PackFile file)
    {
        if (file.Name.Length > LongestName || !file.Name.Split('/').All(PlainName().IsMatch))
            return "can't be the name of a file";

        if (file.Length is < 0 or > LargestFile)
            return $"can't have {file.Length} bytes";

        return Hash().IsMatch(file.Sha256) ? null : "has no SHA-256 hash in small letters";
    }

    private static IEnumerable<string> FoldersOf(string name)
    {
        for (var end = name.LastIndexOf('/'); end > 0; end = name.LastIndexOf('/', end - 1))
            yield return name[..end];
    }

    /// <summary>It leads nowhere else, and is no device on Windows, such as "con.json".</summary>
    [GeneratedRegex("""^(?!(con|prn|aux|nul|com\d|lpt\d)(\.|$))[^\x00-\x1F\\/:*?"<>|]*[^\x00-\x1F\\/:*?"<>| .]\z""", RegexOptions.IgnoreCase)]
    private static partial Regex PlainName();

    [GeneratedRegex(@"^[0-9a-f]{64}\z")]
    private static partial Regex Hash();
}

/// <param name="Name">Its path within the pack, with slashes.</param>
/// <param name="Length">In bytes.</param>
public sealed record PackFile(string Name, long Length, string Sha256)
{
    /// <summary>
    /// When that was, in universal time, if it came from a folder. So the next start sees without reading it whether it is still the same.
    /// </summary>
    public DateTime? Changed { get; init; }

    public static string HashOf(Stream content) => Convert.ToHexStringLower(SHA256.HashData(content));
}
