using System.Runtime.InteropServices;

namespace Engine.Content;

/// <summary>
/// Loads what the content folder holds and shares it: whoever asks for the same key gets the same object. Decoding runs
/// on worker threads. All members may be called from any thread.
/// </summary>
/// <remarks>
/// Releasing never pulls anything away from its users. It only lets go, and the memory is free once nobody uses the object.
/// </remarks>
public sealed class ContentStore
{
    private readonly Lock gate = new();
    private readonly Dictionary<Type, ContentType> types = [];
    private readonly Dictionary<ContentKey, SharedLoad> loads = [];
    private readonly Dictionary<ContentKey, WeakReference<object>> released = [];
    private readonly HashSet<ContentKey> missed = [];

    public ContentStore(ContentIndex index) => Index = index;

    public ContentIndex Index { get; }

    /// <summary>
    /// Decides about each file that must be read, and gets what decodes it. For those who keep objects beyond one store. Called in any thread.
    /// </summary>
    public Func<ContentFile, Func<ContentFile, object>, object> Reading { get; set; } = static (file, decode) => decode(file);

    /// <summary>
    /// Says where files of a type lie and how one becomes an object, in place of what was said before. The function runs on worker threads.
    /// </summary>
    /// <param name="stays">For what must be there at once when somebody wants it again: such objects are never released.</param>
    public void AddType<T>(string folder, string ending, Func<ContentFile, T> decode, bool stays = false) where T : class =>
        types[typeof(T)] = new ContentType(folder + "/", ending, decode, stays);

    public bool Has<T>(string key) where T : class => Index.Find(TypeOf(typeof(T)).FileName(key)) is not null;

    /// <summary>The keys of all files of a type.</summary>
    public IEnumerable<string> Keys<T>() where T : class
    {
        var type = TypeOf(typeof(T));
        return Index.Keys(type.Folder, type.Ending);
    }

    /// <summary>Waits for the object. For what is small, was loaded ahead, or is needed at once.</summary>
    public T Load<T>(string key) where T : class => (T)Load(ContentKey.Of<T>(key));

    /// <inheritdoc cref="Load{T}"/>
    public object Load(ContentKey key) => Find(key).Value;

    /// <summary>For what the game can do without: null when the file is missing or damaged, which is told once.</summary>
    /// <param name="instead">Tells people what the game does then, such as "The road stays bare."</param>
    public T? LoadOptional<T>(string key, string instead) where T : class
    {
        try
        {
            // Those who ask often shouldn't pay for an exception each time.
            if (Has<T>(key))
                return Load<T>(key);

            ReportMissed(ContentKey.Of<T>(key), $"There is no content file '{TypeOf(typeof(T)).FileName(key)}'. {instead}");
        }
        catch (ContentException exception)
        {
            ReportMissed(ContentKey.Of<T>(key), $"{exception.Message} {instead}");
        }

        return null;
    }

    /// <summary>Cancelling ends this wait only; others may wait for the same load.</summary>
    public async Task<T> LoadAsync<T>(string key, CancellationToken cancellation = default) where T : class =>
        (T)await Find(ContentKey.Of<T>(key)).InBackground().WaitAsync(cancellation);

    /// <summary>Loads all keys side by side, so that <see cref="Load{T}"/> then answers at once.</summary>
    /// <param name="progress">Gets the share of keys that are done, 0 to 1.</param>
    /// <returns>The objects, in the order of their keys.</returns>
    public async Task<object[]> LoadAllAsync(
        IReadOnlyCollection<ContentKey> keys, IProgress<float>? progress = null, CancellationToken cancellation = default)
    {
        var done = 0;
        return await Task.WhenAll(keys.Select(async key =>
        {
            var loaded = await Find(key).InBackground().WaitAsync(cancellation);
            progress?.Report((float)Interlocked.Increment(ref done) / keys.Count);
            return loaded;
        }));
    }

    /// <summary>Lets go of the object; the next request may load it anew.</summary>
    public void Release(ContentKey key)
    {
        lock (gate)
        {
            if (!TypeOf(key.Type).Stays && loads.Remove(key, out var load) && load.IsLoaded)
                released[key] = new WeakReference<object>(load.Value);
        }
    }

    /// <summary>Lets go of everything, so that only what somebody uses stays in memory.</summary>
    public void ReleaseUnused()
    {
        lock (gate)
        {
            foreach (var (key, _) in loads.Where(static load => load.Value.IsLoaded).ToArray())
                Release(key);
        }
    }

    /// <summary>The next who ask get what the files hold then. Whoever uses an object keeps it.</summary>
    public void Forget()
    {
        lock (gate)
        {
            loads.Clear();
            released.Clear();
            missed.Clear();
        }
    }

    private void ReportMissed(ContentKey key, string message)
    {
        bool isNew;
        lock (gate)
            isNew = missed.Add(key);

        if (isNew)
            Log.Warning(message);
    }

    /// <summary>The load that everybody shares, begun or not.</summary>
    private SharedLoad Find(ContentKey key)
    {
        lock (gate)
        {
            ref var load = ref CollectionsMarshal.GetValueRefOrAddDefault(loads, key, out var exists);
            if (!exists)
                load = Begin(key);

            return load!;
        }
    }

    /// <summary>Apart from <see cref="Find"/>, which would otherwise leave garbage even for what has long been loaded.</summary>
    private SharedLoad Begin(ContentKey key) =>
        released.Remove(key, out var kept) && kept.TryGetTarget(out var alive) ? new(() => alive) : new(() => Decode(key));

    private object Decode(ContentKey key)
    {
        var type = TypeOf(key.Type);
        try
        {
            return Reading(Index.Get(type.FileName(key.Name)), type.Decode);
        }
        catch (Exception exception)
        {
            // A failure isn't kept: the next request tries again.
            lock (gate)
                loads.Remove(key);

            if (exception is ContentException)
                throw;

            throw new ContentException($"'{type.FileName(key.Name)}' can't be read: {exception.Message}", exception);
        }
    }

    private ContentType TypeOf(Type type) =>
        types.GetValueOrDefault(type) ?? throw new InvalidOperationException($"No content folder holds {type.Name}.");

    /// <summary>Runs once: on a worker thread for those who await it, or in the thread of the first who can't wait.</summary>
    private sealed class SharedLoad
    {
        private readonly Lazy<object> value;
        private readonly Lazy<Task<object>> background;

        public SharedLoad(Func<object> load)
        {
            value = new Lazy<object>(load);
            background = new Lazy<Task<object>>(() => IsLoaded ? Task.FromResult(Value) : Task.Run(() => Value));
        }

        public bool IsLoaded => value.IsValueCreated;

        public object Value => value.Value;

        public Task<object> InBackground() => background.Value;
    }

    private sealed record ContentType(string Folder, string Ending, Func<ContentFile, object> Decode, bool Stays)
    {
        public string FileName(string key) => Folder + key + Ending;
    }
}

/// <summary>What to load: a type and the name of its file, without folder and ending.</summary>
public readonly record struct ContentKey(Type Type, string Name)
{
    public static ContentKey Of<T>(string name) where T : class => new(typeof(T), name);
}
