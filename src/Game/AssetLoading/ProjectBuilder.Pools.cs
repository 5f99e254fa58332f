using Game.AssetLoading;
using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Builders;

/// <content>Objects that come and go often, such as coins that fly to a counter.</content>
public sealed partial class ProjectBuilder
{
    private readonly ObjectPools pools = new();

    /// <summary>A pooled object at a place in the world, by default at its origin, below whatever it was given back under.</summary>
    public static SceneObject GetObjectFromPool(
        string poolKey, Vector3 position = default, Quaternion? rotation = null, Vector3? scale = null, bool isActive = true) =>
        Current.Take(poolKey, null, position, rotation ?? Quaternion.Identity, scale, isActive);

    /// <summary>A pooled object below a parent, at its origin unless a place in the world is given.</summary>
    public static SceneObject GetObjectFromPool(
        string poolKey, Transform parent, Vector3? position = null, Quaternion? rotation = null, Vector3? scale = null, bool isActive = true) =>
        Current.Take(poolKey, parent, position, rotation, scale, isActive);

    /// <summary>Switches the object off and keeps it for the next request. Giving the same one back twice is an error.</summary>
    public static void ReleaseObjectToPool(string poolKey, SceneObject instance) => Current.pools.Return(poolKey, instance);

    /// <summary>Destroys all objects that wait in pools. The game does so when it changes its mode.</summary>
    public static void ClearAllPools() => Current.pools.Clear();

    /// <summary>The same for one pool. The next request for it makes a new one.</summary>
    public static void ClearPool(string poolKey) => Current.pools.Clear(poolKey);

    /// <summary>How many objects of a pool are in use.</summary>
    public static int GetActiveCount(string poolKey) => Current.pools.CountActive(poolKey);

    private SceneObject Take(string poolKey, Transform? parent, Vector3? position, Quaternion? rotation, Vector3? scale, bool isActive)
    {
        var pool = GameAssets.GetObjectPoolContainer(poolKey);
        var instance = pools.Get(
            poolKey, pool.MaxCapacity, () => factory.Instantiate(ContentDelivery.FindTemplate(pool.Reference), isActive: false));
        if (parent is not null)
        {
            instance.Transform.SetParent(parent, keepWorldPose: false);
            instance.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        }

        instance.Transform.Place(position, rotation);
        if (scale is { } size)
            instance.Transform.LocalScale = size;

        instance.IsActiveSelf = isActive;
        return instance;
    }
}
