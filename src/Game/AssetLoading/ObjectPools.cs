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

        return pool.Take() ?? create();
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

    /// <summary>Destroys what waits. Objects in use stay, and belong to no pool any more.</summary>
    public void Clear()
    {
        foreach (var pool in pools.Values)
            pool.Clear();

        pools.Clear();
    }

    private sealed class Pool(int capacity)
    {
        private readonly List<SceneObject> held = [];

        public SceneObject? Take()
        {
            // Some may have gone with their scene meanwhile.
            held.RemoveAll(static instance => !instance.Exists());
            if (held.Count == 0)
                return null;

            var last = held[^1];
            held.RemoveAt(held.Count - 1);
            return last;
        }

        public void Return(SceneObject instance)
        {
            if (held.Contains(instance))
                throw new InvalidOperationException($"'{instance}' was already given back to its pool.");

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
