namespace Engine.Preferences;

/// <summary>
/// Small values under text keys that outlive the program. Changes count at once and cost no more than a dictionary entry;
/// the file follows within a second, written in the background.
/// </summary>
/// <remarks>
/// The host calls <see cref="Flush"/> at pause, loss of focus and quit. Nobody else needs to: a killed program loses
/// the last second at most, and never the file. Two stores on one file don't damage it, but the one that writes last wins.
/// </remarks>
public sealed class PreferenceStore : IDisposable
{
    private static readonly TimeSpan WriteDelay = TimeSpan.FromSeconds(1);

    private readonly Lock entriesGate = new();
    private readonly Lock fileGate = new();
    private readonly Dictionary<string, PreferenceValue> entries;

    /// <summary>Texts that are still to be made. They are newer than the entries.</summary>
    private readonly Dictionary<string, Func<string>> unmade = [];

    /// <summary>What the file goes on saying, whatever the entries say; null where it says nothing.</summary>
    private readonly Dictionary<string, PreferenceValue?> keptInFile = [];
    private readonly PreferenceFile? file;
    private readonly Timer writer;
    private bool isChanged;
    private bool isDisposed;

    /// <summary>Reads the file, if there is one. Without a path nothing is kept, as tests like it.</summary>
    /// <param name="path">Of the file.</param>
    /// <param name="time">By which it is patient with others who hold the file.</param>
    public PreferenceStore(string? path = null, TimeProvider? time = null)
    {
        file = path is null ? null : new PreferenceFile(path, time ?? TimeProvider.System);
        entries = file?.Read() ?? [];
        Condition = file?.Condition ?? PreferenceCondition.Whole;
        // What could not be read must not be written over.
        if (Condition == PreferenceCondition.Unreachable)
            file = null;

        writer = new Timer(_ => Write());
        if (file is { IsOutdated: true })
            WriteSoon();
    }

    /// <summary>How the file was found at the start.</summary>
    public PreferenceCondition Condition { get; }

    /// <summary>
    /// For some seconds now nothing could be written, as on a full disk. Changes wait in memory, and are all written as soon as that works again.
    /// </summary>
    public bool IsBlocked => file?.IsBlocked == true;

    /// <summary>Whether even the last write failed. Known once the store is disposed.</summary>
    public bool HasLostChanges { get; private set; }

    /// <summary>Whether the end of the program waits some seconds for a file that was blocked before.</summary>
    public bool IsWorthWaiting { get; init; } = true;

    public bool Has(string key)
    {
        lock (entriesGate)
            return entries.ContainsKey(key) || unmade.ContainsKey(key);
    }

    /// <summary>The fallback also answers for a key that holds another type.</summary>
    [return: NotNullIfNotNull(nameof(fallback))]
    public string? GetString(string key, string? fallback = "") => Find(key, PreferenceType.Text)?.Text ?? fallback;

    /// <inheritdoc cref="GetString"/>
    public int GetInt(string key, int fallback = 0) => Find(key, PreferenceType.Integer)?.Integer ?? fallback;

    /// <inheritdoc cref="GetString"/>
    public float GetFloat(string key, float fallback = 0) => Find(key, PreferenceType.Number)?.Number ?? fallback;

    public void SetString(string key, string value) => Set(key, PreferenceValue.Of(value));

    /// <summary>
    /// For a long text that changes again and again: it is only made when somebody reads it, or when another thread writes the file. So
    /// what it is made of may only change in <see cref="ChangeTogether"/>.
    /// </summary>
    public void SetString(string key, Func<string> make)
    {
        lock (entriesGate)
        {
            unmade[key] = make;
            WriteSoon();
        }
    }

    public void SetInt(string key, int value) => Set(key, PreferenceValue.Of(value));

    public void SetFloat(string key, float value)
    {
        if (!float.IsFinite(value))
            throw new ArgumentOutOfRangeException(nameof(value), value, $"'{key}' needs a finite number.");

        Set(key, PreferenceValue.Of(value));
    }

    /// <summary>
    /// What changes until the end of the <c>using</c> reaches the disk in one write or not at all, such as a price and what it buys.
    /// </summary>
    public Lock.Scope ChangeTogether() => entriesGate.EnterScope();

    public void Delete(string key)
    {
        lock (entriesGate)
        {
            if (unmade.Remove(key) | entries.Remove(key))
                WriteSoon();
        }
    }

    public void DeleteAll()
    {
        lock (entriesGate)
        {
            unmade.Clear();
            entries.Clear();
            keptInFile.Clear();
            WriteSoon();
        }
    }

    /// <summary>
    /// From now on these can change like the others, but the file keeps what they say now, and so does the next start of the program. That ends
    /// when everything is deleted.
    /// </summary>
    public void KeepInFile(params ReadOnlySpan<string> keys)
    {
        lock (entriesGate)
        {
            foreach (var key in keys)
                keptInFile[key] = entries.TryGetValue(key, out var value) ? value : null;
        }
    }

    /// <summary>
    /// Returns when every change so far is on the disk; within <see cref="ChangeTogether"/> they only get there right after it.
    /// Costs some milliseconds, so it has no place in a running game.
    /// </summary>
    public void Flush()
    {
        // Not half of the changes, and no wait for a write that itself waits for them.
        if (entriesGate.IsHeldByCurrentThread)
            WriteNow();
        else
            Write();
    }

    /// <summary>Starts writing at once, in the background, for what not even the last second may take away.</summary>
    public void WriteNow()
    {
        lock (entriesGate)
        {
            if (isChanged && !isDisposed && file is not null)
                writer.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        }
    }

    public void Dispose()
    {
        lock (entriesGate)
            isDisposed = true;

        writer.Dispose();
        lock (fileGate)
        {
            if (file is not null && TakeChanges() is { } changed)
                HasLostChanges = !file.TryWriteAtLast(changed, isPatient: IsWorthWaiting || !IsBlocked);

            file?.RenewCopy();
        }
    }

    private PreferenceValue? Find(string key, PreferenceType type)
    {
        lock (entriesGate)
        {
            if (unmade.Remove(key, out var make))
                entries[key] = PreferenceValue.Of(make());

            return entries.TryGetValue(key, out var value) && value.Type == type ? value : null;
        }
    }

    private void Set(string key, PreferenceValue value)
    {
        lock (entriesGate)
        {
            if (!unmade.Remove(key) && entries.TryGetValue(key, out var old) && old == value)
                return;

            entries[key] = value;
            WriteSoon();
        }
    }

    private void WriteSoon()
    {
        // The timer of the first change serves all that follow, so that a value set every frame still gets written.
        if (!isChanged && !isDisposed && file is not null)
            writer.Change(WriteDelay, Timeout.InfiniteTimeSpan);

        isChanged = true;
    }

    private void Write()
    {
        lock (fileGate)
        {
            if (file is null || TakeChanges() is not { } changed || file.TryWrite(changed))
                return;

            lock (entriesGate)
                WriteSoon();
        }
    }

    /// <summary>A copy to write without holding up the game, or null when the file is up to date.</summary>
    private Dictionary<string, PreferenceValue>? TakeChanges()
    {
        lock (entriesGate)
        {
            if (!isChanged)
                return null;

            isChanged = false;
            foreach (var (key, make) in unmade)
                entries[key] = PreferenceValue.Of(make());

            unmade.Clear();
            var changed = new Dictionary<string, PreferenceValue>(entries);
            foreach (var (key, kept) in keptInFile)
            {
                changed.Remove(key);
                if (kept is { } value)
                    changed.Add(key, value);
            }

            return changed;
        }
    }
}
