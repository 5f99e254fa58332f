namespace MirelleAPI.Scripts.Containers;

/// <summary>Assets by key.</summary>
public sealed record AssetGroup(string ContainerKey, IReadOnlyList<ObjectReference> Container)
{
    public AssetReference GetAssetReference(string assetKey) =>
        Container.FirstOrDefault(entry => entry.Key == assetKey)?.Reference
        ?? throw new KeyNotFoundException($"Asset Key {assetKey} not found in container {ContainerKey}");
}

public sealed record ObjectReference(string Key, AssetReference Reference);
