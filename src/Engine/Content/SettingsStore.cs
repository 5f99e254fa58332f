using System.Collections.Concurrent;
using System.IO.Enumeration;
using System.Reflection;
using System.Security.Cryptography;

namespace Engine.Content;

/// <summary>
/// Says where below "settings" the file of a record lies, such as "Crates/Crate". With a * in it, the
/// record describes many files.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SettingsFileAttribute(string key) : Attribute
{
    public string Key { get; } = key;

    /// <summary>The game ships no such file, since the record's defaults are what it wants. Any other that is missing is told in the log.</summary>
    public bool IsOptional { get; init; }
}

/// <summary>Fields that a file of this record may have, and that change nothing in this game.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UnusedFieldsAttribute(params string[] names) : Attribute
{
    /// <summary>As the file writes them.</summary>
    public IReadOnlyList<string> Names { get; } = names;
}

/// <summary>
/// The settings files of the game as records. Each file has one instance, which all readers share, and which follows the file when that is read
/// anew. All members may be called from any thread. A file that can't be read throws a <see cref="ContentException"/>.
/// </summary>
public sealed class SettingsStore(ContentIndex index)
{
    private const string Folder = "settings/";
    private const string Ending = ".json";

    private readonly ConcurrentDictionary<ContentKey, Lazy<Entry>> records = [];

    /// <summary>Files were read anew, and all records hold what these say. For whoever has made something from them.</summary>
    public event Action? Changed;

    /// <summary>The name of a settings file in the content index.</summary>
    public static string FileName(string key) => Folder + key + Ending;

    /// <summary>The record whose <see cref="SettingsFileAttribute"/> names one file.</summary>
    public T Get<T>() where T : class, new() => Get<T>(FileOf<T>.Key);

    /// <summary>Without a file, a record with all its defaults, which is then shared in the same way.</summary>
    public T Get<T>(string key) where T : class, new() => (T)Get(ContentKey.Of<T>(key));

    /// <summary>Null when there is no such file.</summary>
    public T? Find<T>(string key) where T : class, new() => index.Find(FileName(key)) is null ? null : Get<T>(key);

    /// <summary>The shared record of a type that is only known at run time.</summary>
    public object Get(Type type) => Get(new ContentKey(type, KeyOf(type)));

    /// <summary>A sum of the text that the record came from. A later start sees by it whether that has changed.</summary>
    public string SumOf<T>() where T : class, new() =>
        Convert.ToHexStringLower(SHA256.HashData(Find(ContentKey.Of<T>(FileOf<T>.Key)).Text));

    /// <summary>The next who ask get what the files say then. Whoever keeps a record still has the old one.</summary>
    public void Forget() => records.Clear();

    /// <summary>Likewise where another file has taken the place of the one that was read.</summary>
    public void ForgetReplaced()
    {
        foreach (var record in records)
        {
            if (record.Value is { IsValueCreated: true, Value.File: var file } && file != index.Find(FileName(record.Key.Name)))
                records.TryRemove(record);
        }
    }

    /// <summary>
    /// Brings all records up to what the files say now. What the game itself has changed in a record stays, unless the file says something new of
    /// just that. A file with a slip changes nothing. On the main thread.
    /// </summary>
    public SettingsUpdate ReadAnew(params IEnumerable<Assembly> assemblies)
    {
        var (changed, slips) = (new Dictionary<string, object>(), new List<ContentException>());
        foreach (var (key, entry) in records)
        {
            try
            {
                if (Update(key, entry.Value) is not { } updated)
                    continue;

                records[key] = new Lazy<Entry>(updated);
                changed[key.Name] = updated.Record;
            }
            catch (ContentException slip)
            {
                slips.Add(slip);
            }
        }

        var known = records.Keys.Select(static key => FileName(key.Name)).ToHashSet();
        var others = index.Files.Where(file => IsSettings(file) && !known.Contains(file.Name)).ToList();
        // They are new. One with a slip is as if it weren't there, so that nobody trips over it.
        var unsound = FindSlips(others, assemblies);
        foreach (var (file, slip) in unsound)
        {
            index.LeaveOut(file);
            slips.Add(slip);
        }

        if (changed.Count > 0 || unsound.Count < others.Count)
            Changed.Raise();

        return new SettingsUpdate(changed, slips);
    }

    /// <summary>The keys of all files that a record describes, such as "Levels/Level_1".</summary>
    public IEnumerable<string> Keys<T>() where T : class, new() =>
        index.Keys(Folder, Ending).Where(key => FileSystemName.MatchesSimpleExpression(FileOf<T>.Key, key, ignoreCase: false));

    /// <summary>
    /// Reads all settings files, each as the record of these assemblies that names it, and throws when any is broken or nobody's.
    /// Run in the background while a game boots, it saves the main thread the wait; a test runs it to check the files.
    /// </summary>
    public void LoadAll(params IEnumerable<Assembly> assemblies)
    {
        var slips = FindSlips(index.Files, assemblies);
        if (slips.Count > 0)
            throw new AggregateException("Some settings files can't be used.", slips.Values);
    }

    /// <summary>Reads those of the files that are settings, likewise, and tells what is wrong with which.</summary>
    public IReadOnlyDictionary<ContentFile, ContentException> FindSlips(IEnumerable<ContentFile> files, params IEnumerable<Assembly> assemblies)
    {
        var types = assemblies.SelectMany(assembly => assembly.GetTypes())
            .Where(type => type.IsDefined(typeof(SettingsFileAttribute), false)).ToList();
        var slips = new Dictionary<ContentFile, ContentException>();
        foreach (var file in files.Where(IsSettings))
        {
            try
            {
                Load(file.Name[Folder.Length..^Ending.Length], types);
            }
            catch (Exception exception)
            {
                slips.Add(file, exception as ContentException ?? new ContentException($"{file.Name}: {exception.Message}", exception));
            }
        }

        return slips;
    }

    private static bool IsSettings(ContentFile file) =>
        file.Name.StartsWith(Folder, StringComparison.Ordinal) && file.Name.EndsWith(Ending, StringComparison.Ordinal);

    private static string KeyOf(Type type) =>
        type.GetCustomAttribute<SettingsFileAttribute>()?.Key
        ?? throw new InvalidOperationException($"{type.Name} has no [SettingsFile] that names its file.");

    private void Load(string key, List<Type> types)
    {
        var type = types.Find(type => FileSystemName.MatchesSimpleExpression(KeyOf(type), key, ignoreCase: false));
        Get(new ContentKey(type ?? throw new ContentException($"No record is read from '{FileName(key)}'."), key));
    }

    private object Get(ContentKey key) => Find(key).Record;

    private Entry Find(ContentKey key)
    {
        var record = records.GetOrAdd(key, static (key, store) => new Lazy<Entry>(() => store.Read(key)), this);
        try
        {
            return record.Value;
        }
        catch
        {
            // A failure isn't kept: the file may be repaired, or left out.
            records.TryRemove(KeyValuePair.Create(key, record));
            throw;
        }
    }

    private Entry Read(ContentKey key)
    {
        if (key.Name.Contains('*'))
            throw new InvalidOperationException($"{key.Type.Name} describes many files; one of them must be named.");

        if (index.Find(FileName(key.Name)) is { } file)
        {
            var text = ContentJson.ReadText(file);
            return new Entry(ContentJson.Read(file, text, key.Type), file, text);
        }

        if (key.Type.GetCustomAttribute<SettingsFileAttribute>() is not { IsOptional: true })
            Log.Warning($"There is no content file '{FileName(key.Name)}'. The game goes on with the defaults.");

        return new Entry(Activator.CreateInstance(key.Type)!, null, []);
    }

    /// <summary>Null when the file says what it said.</summary>
    private Entry? Update(ContentKey key, Entry entry)
    {
        var file = index.Find(FileName(key.Name));
        if (file is null ? entry.File is null : ContentJson.ReadText(file).AsSpan().SequenceEqual(entry.Text))
            return null;

        var now = Read(key);
        var before = entry.File is null ? Activator.CreateInstance(key.Type)! : ContentJson.Read(entry.File, entry.Text, key.Type);
        ContentJson.Update(entry.Record, before, now.Record);
        return now with { Record = entry.Record };
    }

    /// <param name="File">Null where there is none.</param>
    private sealed record Entry(object Record, ContentFile? File, byte[] Text);

    private static class FileOf<T>
    {
        public static readonly string Key = KeyOf(typeof(T));
    }
}

/// <summary>What came of reading the settings anew.</summary>
/// <param name="Changed">The records that say something new, by the keys of their files.</param>
/// <param name="Slips">Each names file, line and field. Of these files the last good values go on.</param>
public sealed record SettingsUpdate(IReadOnlyDictionary<string, object> Changed, IReadOnlyList<ContentException> Slips);

public static class SettingsOfWorld
{
    /// <summary>
    /// The settings of a kind, which follow their file while the game runs. So keep the record, not its values. A world without files, as in tests,
    /// has the defaults.
    /// </summary>
    public static T Settings<T>(this GameWorld world) where T : class, new() => world.Find<SettingsStore>()?.Get<T>() ?? Defaults<T>.Record;

    private static class Defaults<T> where T : class, new()
    {
        public static readonly T Record = new();
    }
}
