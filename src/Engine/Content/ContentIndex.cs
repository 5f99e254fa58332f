namespace Engine.Content;

/// <summary>
/// Every file of the content folder by its name, such as "models/tree-1.glb". Names from levels, saves or settings are
/// looked up here and never become part of a path, so none of them can reach another file.
/// </summary>
public sealed class ContentIndex
{
    private readonly Lock gate = new();

    /// <summary>Replaced as a whole, since other threads read it.</summary>
    private volatile Dictionary<string, ContentFile> files = [];

    /// <summary>Lists the folder once; files that come later are not seen.</summary>
    public ContentIndex(string folder)
    {
        folder = Path.GetFullPath(folder);
        if (Directory.Exists(folder))
            Add(folder);
        else
            Log.Error($"There is no content folder at '{folder}'.");
    }

    /// <summary>In no particular order.</summary>
    public IReadOnlyCollection<ContentFile> Files => files.Values;

    /// <summary>
    /// Takes in the files of another folder, or looks anew at what is in one that it knows. No file can replace one of another folder.
    /// </summary>
    public void Add(string folder)
    {
        folder = Path.GetFullPath(folder);
        Add(folder, Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Select(path => new ContentFile(Path.GetRelativePath(folder, path).Replace(Path.DirectorySeparatorChar, '/'), path)));
    }

    /// <summary>Likewise, with the files of a folder that are called otherwise there. All others in it are left out.</summary>
    /// <param name="folder">Its full path.</param>
    public void Add(string folder, IEnumerable<ContentFile> content)
    {
        lock (gate)
        {
            var all = files.Where(file => !file.Value.IsIn(folder)).ToDictionary();
            foreach (var file in content)
                all.TryAdd(file.Name, file);

            files = all;
        }
    }

    /// <summary>From now on it is as if the file didn't exist, until its folder is added again.</summary>
    public void LeaveOut(ContentFile file)
    {
        lock (gate)
            files = files.Where(each => each.Value != file).ToDictionary();
    }

    /// <summary>What stands between folder and ending, for all files that have both.</summary>
    public IEnumerable<string> Keys(string folder, string ending) =>
        from name in files.Keys
        where name.StartsWith(folder, StringComparison.Ordinal) && name.EndsWith(ending, StringComparison.Ordinal)
        select name[folder.Length..^ending.Length];

    /// <summary>Names compare exactly, upper and lower case included, on every system.</summary>
    public ContentFile? Find(string name) => files.GetValueOrDefault(name);

    public ContentFile Get(string name) => Find(name) ?? throw new ContentException($"There is no content file '{name}'.");

    /// <summary>Beside the program, or above it when it runs from its build folder.</summary>
    public static string FindFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            // Other folders may be called "content" too; ours has materials.
            var candidate = Path.Combine(at.FullName, "content");
            if (Directory.Exists(Path.Combine(candidate, "materials")))
                return candidate;
        }

        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}

/// <summary>One file of the content folder.</summary>
public sealed record ContentFile(string Name, string Path)
{
    public Stream Open() => File.OpenRead(Path);

    public byte[] ReadAll() => File.ReadAllBytes(Path);

    /// <param name="folder">Its full path.</param>
    public bool IsIn(string folder) => Path.StartsWith(folder + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal);
}

/// <summary>Content is missing or broken. The message names the file and, where there is one, line and field.</summary>
public sealed class ContentException(string message, Exception? inner = null) : Exception(message, inner)
{
    /// <summary>Where the message leaves it to others to say in which file it is: the field that is wrong, such as "rows[2].every".</summary>
    public string? Field { get; init; }
}
