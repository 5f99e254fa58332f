using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Containers;

public enum AssetType
{
    GameAsset = 0,
    UIAsset = 1,
    PoolAsset = 2,
}

/// <summary>
/// Everything that can be asked for by key: collections of groups of assets, pools, and what is made at the start. Keys
/// compare exactly; the first of equal ones is found.
/// </summary>
public sealed class Assets
{
    public IReadOnlyList<AssetCollection> GameAssetCollections { get; init; } = [];

    public IReadOnlyList<AssetCollection> UIAssetCollections { get; init; } = [];

    public IReadOnlyList<ObjectPoolContainer> ObjectPoolContainers { get; init; } = [];

    public PreloadedAssetGroup PreloadedAssetGroup { get; init; } = new();

    public AssetCollection GetAssetCollection(AssetType type, string containerName)
    {
        var collections = type switch
        {
            AssetType.GameAsset => GameAssetCollections,
            AssetType.UIAsset => UIAssetCollections,
            _ => throw new KeyNotFoundException($"Asset Container not found: Asset Type: {type} | Container Name {containerName}"),
        };
        return collections.FirstOrDefault(collection => collection.CollectionKey == containerName)
            ?? throw new KeyNotFoundException($"Asset Container with key {containerName} not found");
    }

    /// <summary>The group that a path such as "UIAssets-UI-Assets" names.</summary>
    public AssetGroup GetAssetGroup(AssetType type, string path)
    {
        var (collectionKey, containerKey) = Extensions.GetKeys(path);
        return GetAssetCollection(type, collectionKey).GetAssetContainer(containerKey);
    }

    public ObjectPoolContainer GetObjectPoolContainer(string key) =>
        ObjectPoolContainers.FirstOrDefault(pool => pool.PoolKey == key)
        ?? throw new KeyNotFoundException($"Object Pool Container with key {key} not found");
}

/// <summary>The groups whose paths begin with the same word.</summary>
public sealed record AssetCollection(string CollectionKey, IReadOnlyList<AssetGroup> AssetContainers)
{
    public AssetGroup GetAssetContainer(string containerKey) =>
        AssetContainers.FirstOrDefault(group => group.ContainerKey == containerKey)
        ?? throw new KeyNotFoundException($"Asset Container not found: Collection Key: {CollectionKey} | Container Name {containerKey}");
}

/// <summary>Keeps returned objects for their next use, up to a number.</summary>
public sealed record ObjectPoolContainer(string PoolKey, AssetReference Reference, int MaxCapacity);
