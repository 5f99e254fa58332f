/*
 * Holds the assets of one container and finds them by exact key, the first match winning. Both
 * sequences may be lazy, as they are for content folders, so a lookup enumerates them anew and a
 * later one can find files that an earlier one did not.
 */
namespace MirelleAPI.Scripts.Containers;

/// <summary>Assets by key.</summary>
public sealed record AssetGroup(string ContainerKey, IEnumerable<ObjectReference> Container)
{
    /// <summary>Entries of several assets. Null where there can't be any.</summary>
    public IEnumerable<MultipleObjectReference>? MultipleContainer { get; init; }

    public AssetReference GetAssetReference(string assetKey) =>
        Container.FirstOrDefault(entry => entry.Key == assetKey)?.Reference
        ?? throw new KeyNotFoundException($"Asset Key {assetKey} not found in container {ContainerKey}");

    /// <summary>Null, and a warning, where there can't be any.</summary>
    public IReadOnlyList<AssetReference>? GetMultipleAssetReferences(string assetKey)
    {
        if (MultipleContainer is null)
        {
            GameLog.Warning($"Trying to get multiple asset references while isMultipleAsseGroup is false in container {ContainerKey}");
            return null;
        }

        // An unknown key throws, whereas a group without MultipleContainer has returned null
        // above, so callers have to expect both outcomes.
        return MultipleContainer.FirstOrDefault(entry => entry.Key == assetKey)?.Reference
            ?? throw new KeyNotFoundException($"Multiple asset references for key '{assetKey}' not found in container '{ContainerKey}'");
    }
}

public sealed record ObjectReference(string Key, AssetReference Reference);

public sealed record MultipleObjectReference(string Key, IReadOnlyList<AssetReference> Reference);
