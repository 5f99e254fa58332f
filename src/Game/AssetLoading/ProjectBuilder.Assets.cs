using MirelleAPI.Scripts.Containers;
using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Builders;

/// <content>Objects and scenes. A container is named by a path such as "SpinnerCollection-Spinners".</content>
public sealed partial class ProjectBuilder
{
    /// <summary>A new object. Waits for what it is made of, unless that is loaded.</summary>
    /// <param name="position">In the world. Without it the object lies at its parent's origin.</param>
    public static SceneObject GetGameAsset(
        string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        Current.Get(AssetType.GameAsset, containerKey, assetKey, parent, position, rotation);

    /// <summary>A new screen or another part of the interface.</summary>
    public static SceneObject GetUIAsset(string containerKey, string assetKey) => Current.Get(AssetType.UIAsset, containerKey, assetKey);

    /// <summary>A new object, once what it is made of has been loaded in the background.</summary>
    /// <param name="parent">What the object wakes under, so that its components see their final place.</param>
    public static async Task<SceneObject> GetGameAssetAsync(
        string containerKey, string assetKey, CancellationToken cancellation, Transform? parent = null)
    {
        var builder = Current;
        var template = await builder.delivery.LoadObjectAsync(builder.Find(AssetType.GameAsset, containerKey, assetKey), cancellation);
        return await builder.factory.InstantiateAsync(template, cancellation, parent);
    }

    /// <summary>Destroys an object of this asset at the end of the frame and lets go of what was loaded for it.</summary>
    public static void DestroyGameAsset(SceneObject? instance, string containerKey, string assetKey)
    {
        if (!instance.Exists())
        {
            GameLog.Error("Cannot destroy a null object!");
            return;
        }

        instance.Destroy();
        Current.delivery.ReleaseAsset(Current.Find(AssetType.GameAsset, containerKey, assetKey));
    }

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
        AssetType type, string containerKey, string assetKey, Transform? parent = null, Vector3? position = null, Quaternion? rotation = null) =>
        factory.Instantiate(ContentDelivery.LoadObjectSync(Find(type, containerKey, assetKey)), parent, position, rotation);
}
