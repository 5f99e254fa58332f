using Engine.Content;
using Engine.Graphics;
using MirelleAPI.Scripts.Containers;

namespace MirelleAPI.Scripts.Builders;

/// <content>
/// Assets themselves, shared by all who ask, in place of objects made of them: templates, and what content files hold. "Content-Materials" and its
/// like are the containers of such files.
/// </content>
public sealed partial class ProjectBuilder
{
    /// <summary>Loads in the background.</summary>
    public static Task<object> LoadGameAssetAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.delivery.LoadObjectAsync(Current.Find(AssetType.GameAsset, containerKey, assetKey), cancellation);

    /// <inheritdoc cref="LoadGameAssetAsync"/>
    public static Task<object> LoadUIAssetAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.delivery.LoadObjectAsync(Current.Find(AssetType.UIAsset, containerKey, assetKey), cancellation);

    /// <summary>Null when the asset is something else.</summary>
    public static Material? GetMaterial(string containerKey, string assetKey) => As<Material>(Current.Load(containerKey, assetKey));

    /// <inheritdoc cref="GetMaterial"/>
    public static Texture? GetTexture(string containerKey, string assetKey) => As<Texture>(Current.Load(containerKey, assetKey));

    /// <summary>The first mesh of a model. Null when the asset is something else.</summary>
    public static Mesh? GetMesh(string containerKey, string assetKey) => As<Mesh>(Current.Load(containerKey, assetKey));

    /// <summary>All of a container, in the order of their keys.</summary>
    public static Material[] LoadAllMaterials(string containerKey) => To<Material>(Current.LoadAll(containerKey));

    /// <inheritdoc cref="LoadAllMaterials"/>
    public static Texture[] LoadAllTextures(string containerKey) => To<Texture>(Current.LoadAll(containerKey));

    /// <summary>The next who asks may load it anew. Whoever uses it keeps it.</summary>
    public static void ReleaseGameAsset(string containerKey, string assetKey) =>
        Current.delivery.ReleaseAsset(Current.Find(AssetType.GameAsset, containerKey, assetKey));

    private static T[] To<T>(IEnumerable<object> assets) where T : class =>
        [.. assets.Select(static asset => As<T>(asset) ?? throw new InvalidCastException($"{asset.GetType().Name} is no {typeof(T).Name}."))];

    /// <summary>A model stands for its first mesh.</summary>
    private static T? As<T>(object asset) where T : class =>
        asset as T ?? (asset as Model)?.Nodes.Select(static node => node.Mesh).OfType<T>().FirstOrDefault();

    private object Load(string containerKey, string assetKey) => delivery.LoadObjectSync(Find(AssetType.GameAsset, containerKey, assetKey));

    private IEnumerable<object> LoadAll(string containerKey) =>
        GameAssets.GetAssetGroup(AssetType.GameAsset, containerKey).Container.Select(entry => delivery.LoadObjectSync(entry.Reference));
}
