namespace Game.AssetLoading;

/// <summary>Objects that were given back wait here, switched off, for their next use.</summary>
internal sealed class ObjectPools
{
    private readonly Dictionary<string, Pool> pools = [];

    /// <summary>The object given back last, or a new one. It is inactive.</summary>
    public SceneObject Get(string key, int capacity, Func<SceneObject> create)
    {
        if (!pools.TryGetValue(key, out var pool))
            pools[key] = pool = new Pool(capacity);

        return pool.Take(create);
    }

    public void Return(string key, SceneObject instance)
    {
        if (!instance.Exists())
            return;

        if (pools.TryGetValue(key, out var pool))
        {
            pool.Return(instance);
            return;
        }

        GameLog.Warning($"No pool found for prefab: {key}");
        instance.Destroy();
    }

    public int CountActive(string key) => pools.TryGetValue(key, out var pool) ? pool.CountActive() : 0;

    /// <summary>Destroys what waits in one pool. Objects in use stay, and belong to no pool any more.</summary>
    public void Clear(string key)
    {
        if (pools.Remove(key, out var pool))
            pool.Clear();
    }

    /// <summary>The same for all pools.</summary>
    public void Clear()
    {
        foreach (var pool in pools.Values)
            pool.Clear();

        pools.Clear();
    }

    private sealed class Pool(int capacity)
    {
        private readonly List<SceneObject> held = [];
        private readonly List<SceneObject> inUse = [];

        public SceneObject Take(Func<SceneObject> create)
        {
            // Some may have gone with their scene meanwhile.
            held.RemoveAll(static instance => !instance.Exists());
            inUse.RemoveAll(static instance => !instance.Exists());
            var taken = held.Count > 0 ? held[^1] : create();
            held.Remove(taken);
            inUse.Add(taken);
            return taken;
        }

        public int CountActive() => inUse.Count(static instance => instance.Exists());

        public void Return(SceneObject instance)
        {
            if (held.Contains(instance))
                throw new InvalidOperationException($"'{instance}' was already given back to its pool.");

            inUse.Remove(instance);
            instance.IsActiveSelf = false;
            if (held.Count < capacity)
                held.Add(instance);
            else
                instance.Destroy();
        }

        public void Clear()
        {
            foreach (var instance in held)
                instance.Destroy();
        }
    }
}
