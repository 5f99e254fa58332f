/*
 * Loads, converts and releases all assets that stand behind one key. The public methods pass their
 * keys to the current builder, where FindSeries looks up the references and the delivery loads
 * each of them, in turn or side by side. Those that return textures, materials or meshes load the
 * same objects first and then convert them through To, which throws for an asset of another type.
 */
using Engine.Graphics;
using MirelleAPI.Scripts.Containers;

namespace MirelleAPI.Scripts.Builders;

/// <content>
/// Several assets behind one key, always in their order: for "Ripples" of "Content-Textures" come "Ripples_0", "Ripples_1" and so on.
/// </content>
public sealed partial class ProjectBuilder
{
    /// <summary>
    /// Returns once all are loaded, one after another. The array is never empty, since a key
    /// without assets throws.
    /// </summary>
    public static object[] GetGameAssets(string containerKey, string assetKey) =>
        Current.LoadSeries(AssetType.GameAsset, containerKey, assetKey);

    /// <summary>Loads them side by side in the background.</summary>
    public static Task<object[]> GetGameAssetsAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.LoadSeriesAsync(AssetType.GameAsset, containerKey, assetKey, cancellation);

    public static object[] GetUIAssets(string containerKey, string assetKey) =>
        Current.LoadSeries(AssetType.UIAsset, containerKey, assetKey);

    /// <inheritdoc cref="GetGameAssetsAsync"/>
    public static Task<object[]> GetUIAssetsAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.LoadSeriesAsync(AssetType.UIAsset, containerKey, assetKey, cancellation);

    /// <summary>
    /// One asset of another type makes the whole call throw InvalidCastException, after all of them
    /// have been loaded.
    /// </summary>
    public static Texture[] GetGameTextures(string containerKey, string assetKey) => To<Texture>(GetGameAssets(containerKey, assetKey));

    public static Material[] GetGameMaterials(string containerKey, string assetKey) => To<Material>(GetGameAssets(containerKey, assetKey));

    /// <summary>The first mesh of each model.</summary>
    public static Mesh[] GetGameMeshes(string containerKey, string assetKey) => To<Mesh>(GetGameAssets(containerKey, assetKey));

    /// <inheritdoc cref="GetGameAssetsAsync"/>
    public static async Task<Texture[]> GetGameTexturesAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        To<Texture>(await GetGameAssetsAsync(containerKey, assetKey, cancellation));

    /// <inheritdoc cref="GetGameAssetsAsync"/>
    public static async Task<Material[]> GetGameMaterialsAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        To<Material>(await GetGameAssetsAsync(containerKey, assetKey, cancellation));

    /// <inheritdoc cref="GetGameMeshes"/>
    public static async Task<Mesh[]> GetGameMeshesAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        To<Mesh>(await GetGameAssetsAsync(containerKey, assetKey, cancellation));

    /// <inheritdoc cref="ReleaseGameAsset"/>
    public static void ReleaseGameAssets(string containerKey, string assetKey) => Current.ReleaseSeries(AssetType.GameAsset, containerKey, assetKey);

    /// <inheritdoc cref="ReleaseGameAsset"/>
    public static void ReleaseUIAssets(string containerKey, string assetKey) => Current.ReleaseSeries(AssetType.UIAsset, containerKey, assetKey);

    /// <summary>
    /// Null and an empty list both end in KeyNotFoundException, so those who load can count on at
    /// least one reference.
    /// </summary>
    private IReadOnlyList<AssetReference> FindSeries(AssetType type, string containerKey, string assetKey)
    {
        var container = GameAssets.GetAssetGroup(type, containerKey);
        return container.GetMultipleAssetReferences(assetKey) is { Count: > 0 } series
            ? series
            : throw new KeyNotFoundException($"Multiple references null/empty! Container: {container.ContainerKey}, Key: {assetKey}");
    }

    private object[] LoadSeries(AssetType type, string containerKey, string assetKey) =>
        [.. FindSeries(type, containerKey, assetKey).Select(delivery.LoadObjectSync)];

    /// <summary>
    /// WhenAll puts the results in the order of the references, whichever comes first: if
    /// "Ripples_1" is done before "Ripples_0", it still stands at index 1. If one fails, the others
    /// are still waited for before the exception reaches the caller.
    /// </summary>
    private async Task<object[]> LoadSeriesAsync(AssetType type, string containerKey, string assetKey, CancellationToken cancellation) =>
        await Task.WhenAll(FindSeries(type, containerKey, assetKey).Select(reference => delivery.LoadObjectAsync(reference, cancellation)));

    /// <summary>
    /// Asks the container itself and not FindSeries, so that a key without assets releases nothing
    /// instead of throwing.
    /// </summary>
    private void ReleaseSeries(AssetType type, string containerKey, string assetKey)
    {
        foreach (var reference in GameAssets.GetAssetGroup(type, containerKey).GetMultipleAssetReferences(assetKey) ?? [])
            delivery.ReleaseAsset(reference);
    }
}
