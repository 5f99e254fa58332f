using MirelleAPI.Scripts.Containers;
using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Builders;

/// <content>New objects, and scenes. A container is named by a path such as "SpinnerCollection-Spinners".</content>
public sealed partial class ProjectBuilder
{
    /// <summary>A new object. Waits for what it is made of, unless that is loaded.</summary>
    /// <param name="position">In the world. Without it the object lies at its parent's origin.</param>
    public static SceneObject GetGameAsset(
        string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        Current.Get(AssetType.GameAsset, containerKey, assetKey, parent, position, rotation);

    /// <param name="instantiateInWorldSpace">Whether it stands and has the size that it would have without the parent.</param>
    /// <inheritdoc cref="GetGameAsset(string, string, Transform, Vector3?, Quaternion?)"/>
    public static SceneObject GetGameAsset(string containerKey, string assetKey, Transform parent, bool instantiateInWorldSpace) =>
        Current.Get(AssetType.GameAsset, containerKey, assetKey, parent, instantiateInWorldSpace);

    /// <summary>A new screen or another part of the interface.</summary>
    /// <inheritdoc cref="GetGameAsset(string, string, Transform, Vector3?, Quaternion?)"/>
    public static SceneObject GetUIAsset(
        string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        Current.Get(AssetType.UIAsset, containerKey, assetKey, parent, position, rotation);

    /// <inheritdoc cref="GetGameAsset(string, string, Transform, bool)"/>
    public static SceneObject GetUIAsset(string containerKey, string assetKey, Transform parent, bool instantiateInWorldSpace) =>
        Current.Get(AssetType.UIAsset, containerKey, assetKey, parent, instantiateInWorldSpace);

    /// <summary>A new object, once what it is made of has been loaded in the background.</summary>
    /// <param name="parent">What the object wakes under, so that its components see their final place.</param>
    public static Task<SceneObject> GetGameAssetAsync(
        string containerKey, string assetKey, CancellationToken cancellation, Transform? parent = null) =>
        Current.GetAsync(AssetType.GameAsset, containerKey, assetKey, cancellation, parent);

    /// <inheritdoc cref="GetGameAssetAsync"/>
    public static Task<SceneObject> GetUIAssetAsync(
        string containerKey, string assetKey, CancellationToken cancellation, Transform? parent = null) =>
        Current.GetAsync(AssetType.UIAsset, containerKey, assetKey, cancellation, parent);

    /// <summary>Destroys an object of this asset at the end of the frame and lets go of what was loaded for it.</summary>
    public static void DestroyGameAsset(SceneObject? instance, string containerKey, string assetKey) =>
        Current.Destroy(AssetType.GameAsset, instance, containerKey, assetKey);

    /// <inheritdoc cref="DestroyGameAsset"/>
    public static void DestroyUIAsset(SceneObject? instance, string containerKey, string assetKey) =>
        Current.Destroy(AssetType.UIAsset, instance, containerKey, assetKey);

    /// <summary>Destroys an object at the end of the frame, and keeps what was loaded for the next one.</summary>
    public static void DestroyInstant(SceneObject? instance) => instance?.Destroy();

    /// <summary>Whether <see cref="LoadGameSceneAdditiveAsync"/> finds a scene there, and not an object.</summary>
    public static Task<bool> IsGameAssetSceneAsync(string containerKey, string assetKey) =>
        Task.FromResult(Current.Find(AssetType.GameAsset, containerKey, assetKey) is SceneReference);

    /// <summary>A scene, or an object in a scene to itself.</summary>
    public static Task<Scene> LoadGameSceneAdditiveAsync(string containerKey, string assetKey, CancellationToken cancellation) =>
        Current.delivery.LoadSceneAsync(Current.Find(AssetType.GameAsset, containerKey, assetKey), cancellation);

    /// <summary>A scene by the name that it is registered under. Unless it is additive, it takes the place of all others.</summary>
    public static Task<Scene> LoadSceneAsync(string name, bool additive, CancellationToken cancellation) =>
        Current.delivery.LoadSceneAsync(name, additive, cancellation);

    public static void UnloadGameScene(Scene scene) => scene.World.Scenes.Unload(scene);

    private AssetReference Find(AssetType type, string containerKey, string assetKey) =>
        GameAssets.GetAssetGroup(type, containerKey).GetAssetReference(assetKey);

    private SceneObject Get(
        AssetType type, string containerKey, string assetKey, Transform? parent, Vector3? position, Quaternion? rotation) =>
        factory.Instantiate(ContentDelivery.FindTemplate(Find(type, containerKey, assetKey)), parent, position, rotation);

    private SceneObject Get(AssetType type, string containerKey, string assetKey, Transform parent, bool instantiateInWorldSpace)
    {
        var copy = factory.Instantiate(ContentDelivery.FindTemplate(Find(type, containerKey, assetKey)), parent, isActive: false);
        if (instantiateInWorldSpace)
        {
            copy.Transform.SetParent(null, keepWorldPose: false);
            copy.Transform.SetParent(parent, keepWorldPose: true);
        }

        copy.IsActiveSelf = true;
        return copy;
    }

    private async Task<SceneObject> GetAsync(
        AssetType type, string containerKey, string assetKey, CancellationToken cancellation, Transform? parent)
    {
        var template = await delivery.LoadTemplateAsync(Find(type, containerKey, assetKey), cancellation);
        return await factory.InstantiateAsync(template, cancellation, parent);
    }

    private void Destroy(AssetType type, SceneObject? instance, string containerKey, string assetKey)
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
