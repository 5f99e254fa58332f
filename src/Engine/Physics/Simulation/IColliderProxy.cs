using Jitter2.Collision;

namespace Engine.Physics.Simulation;

/// <summary>What stands for a collider in the simulation. A mesh has one for each triangle.</summary>
internal interface IColliderProxy : IDynamicTreeProxy
{
    Collider Collider { get; }

    /// <summary>Null in the still world. Never changes while the proxy is in the simulation.</summary>
    BodyMotion? Carrier { get; }
}

/// <summary>Leads from the ids in the solver's contact data back to colliders.</summary>
internal sealed class ProxyTable
{
    private readonly Dictionary<ulong, IColliderProxy> proxies = [];

    public void Add(ulong id, IColliderProxy proxy) => proxies.Add(id, proxy);

    public void Remove(ulong id) => proxies.Remove(id);

    public bool TryFind(
        Jitter2.Dynamics.ArbiterKey key, [NotNullWhen(true)] out IColliderProxy? first, [NotNullWhen(true)] out IColliderProxy? second)
    {
        second = null;
        return proxies.TryGetValue(key.Key1, out first) && proxies.TryGetValue(key.Key2, out second);
    }
}
