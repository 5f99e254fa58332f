using Engine.Content;
using MirelleAPI.Scripts.Containers;

namespace MirelleAPI.Scripts.Utils;

/// <summary>Loading failed. The message names the operation and the key.</summary>
public sealed class ContentLoadException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>
/// The asset loader's way to the content store and the scenes. Every failure becomes a <see cref="ContentLoadException"/>;
/// cancellations pass as they are.
/// </summary>
internal sealed class ContentDelivery(GameWorld world)
{
    private readonly ContentStore content = world.Get<ContentStore>();

    public object LoadObjectSync(AssetReference reference)
    {
        try
        {
            return reference.Load(content);
        }
        catch (Exception exception)
        {
            throw Failure($"Operation failed for {reference}. Error: ", exception);
        }
    }

    public Task<object> LoadObjectAsync(AssetReference reference, CancellationToken cancellation) =>
        Wrap($"Operation failed for {reference}. Error: ", () => reference.LoadAsync(content, cancellation));

    public void ReleaseAsset(AssetReference reference) => reference.Release(content);

    public void ReleaseAllAssets() => content.ReleaseUnused();

    /// <summary>Begins to free what nobody uses, and does not wait for it.</summary>
    public void UnloadUnusedAssets()
    {
        content.ReleaseUnused();
        // A steady game allocates next to nothing, so the collector would come late by itself, and the last level stay in memory.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    public Task<Scene> LoadSceneAsync(AssetReference reference, CancellationToken cancellation)
    {
        if (reference is not SceneReference { SceneName: var name })
            throw new ContentLoadException($"'{reference}' is no scene.");

        return Wrap($"Failed to load scene for key {name}: ", () => world.Scenes.Load(name, additive: true, cancellation: cancellation).Completion);
    }

    /// <param name="path">The name under which the scene is registered.</param>
    public Task<Scene> LoadSceneAsync(string path, bool additive, CancellationToken cancellation) =>
        Wrap($"Failed to load scene at path {path}: ", () => world.Scenes.Load(path, additive, cancellation: cancellation).Completion);

    private static async Task<T> Wrap<T>(string prefix, Func<Task<T>> body)
    {
        try
        {
            return await body();
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or ObjectDisposedException))
        {
            throw Failure(prefix, exception);
        }
    }

    private static ContentLoadException Failure(string prefix, Exception exception) => new(prefix + exception.Message, exception);
}
