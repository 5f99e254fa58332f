using MirelleAPI.Scripts.Containers;

namespace MirelleAPI.Scripts.Builders;

/// <content>Objects, loaded assets and scenes. A container is named by a path such as "SpinnerCollection-Spinners".</content>
public sealed partial class ProjectBuilder
{
    /// <summary>A new object. Waits for what it is made of, unless that is loaded.</summary>
    /// <param name="position">In the world. Without it the object lies at its parent's origin.</param>
    public static SceneObject GetGameAsset(
        string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        Current.Get(AssetType.GameAsset, containerKey, assetKey, parent, position, rotation);

    /// <inheritdoc cref="GetGameAsset"/>
    public static SceneObject GetUIAsset(
        string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        Current.Get(AssetType.UIAsset, containerKey, assetKey, parent, position, rotation);

    /// <summary>A new object, once what it is made of has been loaded in the background.</summary>
    /// <param name="parent">What the object wakes under, so that its components see their final place.</param>
    public static Task<SceneObject> GetGameAssetAsync(
        string containerKey, string assetKey, CancellationToken cancellation, Transform? parent = null) =>
        Current.GetAsync(AssetType.GameAsset, containerKey, assetKey, cancellation, parent);

    /// <inheritdoc cref="GetGameAssetAsync"/>
    public static Task<SceneObject> GetUIAssetAsync(
        string containerKey, string assetKey, CancellationToken cancellation, Transform? parent = null) =>
        Current.GetAsync(AssetType.UIAsset, containerKey, assetKey, cancellation, parent);

    /// <summary>The shared asset itself, such as a sound. Once a template is loaded, its objects are made without waiting.</summary>
    public static async Task<T> LoadGameAssetAsync<T>(string containerKey, string assetKey, CancellationToken cancellation) where T : class =>
        (T)await Current.delivery.LoadObjectAsync(Current.Find(AssetType.GameAsset, containerKey, assetKey), cancellation);

    /// <inheritdoc cref="LoadGameAssetAsync"/>
    public static async Task<T> LoadUIAssetAsync<T>(string containerKey, string assetKey, CancellationToken cancellation) where T : class =>
        (T)await Current.delivery.LoadObjectAsync(Current.Find(AssetType.UIAsset, containerKey, assetKey), cancellation);

    /// <summary>Lets go of the loaded asset. Objects that use it are not touched.</summary>
    public static void ReleaseGameAsset(string containerKey, string assetKey) =>
        Current.delivery.ReleaseAsset(Current.Find(AssetType.GameAsset, containerKey, assetKey));

    /// <summary>Destroys an object of this asset at the end of the frame and lets go of what was loaded for it.</summary>
    public static void DestroyGameAsset(SceneObject? instance, string containerKey, string assetKey) =>
        Current.Destroy(instance, AssetType.GameAsset, containerKey, assetKey);

    /// <inheritdoc cref="DestroyGameAsset"/>
    public static void DestroyUIAsset(SceneObject? instance, string containerKey, string assetKey) =>
        Current.Destroy(instance, AssetType.UIAsset, containerKey, assetKey);

    public static bool IsGameAssetScene(string containerKey, string assetKey) =>
        Current.Find(AssetType.GameAsset, containerKey, assetKey) is SceneReference;

    public static Task<Scene> LoadGameSceneAdditiveAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.delivery.LoadSceneAsync(Current.Find(AssetType.GameAsset, containerKey, assetKey), cancellation);

    /// <summary>A scene by the name that it is registered under. Unless it is additive, it takes the place of all others.</summary>
    public static Task<Scene> LoadSceneAsync(string path, bool additive, CancellationToken cancellation) =>
        Current.delivery.LoadSceneAsync(path, additive, cancellation);

    public static void UnloadGameScene(Scene scene) => scene.World.Scenes.Unload(scene);

    private AssetReference Find(AssetType type, string containerKey, string assetKey) =>
        GameAssets.GetAssetGroup(type, containerKey).GetAssetReference(assetKey);

    private SceneObject Get(AssetType type, string containerKey, string assetKey, Transform? parent, Vector3? position, Quaternion? rotation) =>
        factory.Instantiate(delivery.LoadObjectSync(Find(type, containerKey, assetKey)), parent, position, rotation);

    private async Task<SceneObject> GetAsync(
        AssetType type, string containerKey, string assetKey, CancellationToken cancellation, Transform? parent)
    {
        var asset = await delivery.LoadObjectAsync(Find(type, containerKey, assetKey), cancellation);
        return await factory.InstantiateAsync(asset, cancellation, parent);
    }

    private void Destroy(SceneObject? instance, AssetType type, string containerKey, string assetKey)
    {
        if (!instance.Exists())
        {
            GameLog.Error("Cannot destroy a null object!");
            return;
        }

        instance.Destroy();
        delivery.ReleaseAsset(Find(type, containerKey, assetKey));
    }
}
