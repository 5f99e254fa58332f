using Engine.Content;
using Game.AssetLoading;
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

    /// <summary>What an object is copied from. Its content is loaded when it is built, unless it is there already.</summary>
    public static Template FindTemplate(AssetReference reference) => reference switch
    {
        TemplateReference { Template: var template } => template,
        FileReference { Key: var key } when key.Type == typeof(Model) => new ModelTemplate(key),
        _ => throw new ContentLoadException($"'{reference}' is no object and can't be copied."),
    };

    /// <summary>Ends when the content that the template lists is loaded.</summary>
    public async Task<Template> LoadTemplateAsync(AssetReference reference, CancellationToken cancellation)
    {
        var template = FindTemplate(reference);
        await LoadContentAsync(reference, template.Content, cancellation);
        return template;
    }

    /// <summary>What a content file holds, or a template.</summary>
    public object LoadObjectSync(AssetReference reference)
    {
        if (reference is not FileReference { Key: var key })
            return FindTemplate(reference);

        try
        {
            return content.Load(key);
        }
        catch (ContentException exception)
        {
            throw new ContentLoadException(Failure(reference) + exception.Message, exception);
        }
    }

    /// <inheritdoc cref="LoadObjectSync"/>
    public async Task<object> LoadObjectAsync(AssetReference reference, CancellationToken cancellation) => reference is FileReference { Key: var key }
        ? (await LoadContentAsync(reference, [key], cancellation))[0]
        : await LoadTemplateAsync(reference, cancellation);

    /// <summary>Lets go of what was loaded for an asset. Others that use it are not touched.</summary>
    public void ReleaseAsset(AssetReference reference)
    {
        IReadOnlyCollection<ContentKey> keys = reference switch
        {
            TemplateReference { Template: var template } => template.Content,
            FileReference { Key: var key } => [key],
            _ => [],
        };
        foreach (var key in keys)
            content.Release(key);
    }

    public void ReleaseAllAssets() => content.ReleaseUnused();

    /// <summary>Begins to free what nobody uses, and does not wait for it.</summary>
    public void UnloadUnusedAssets()
    {
        content.ReleaseUnused();
        // A steady game allocates next to nothing, so the collector would come late by itself, and the last level stay in memory.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>An object gets a scene to itself.</summary>
    public Task<Scene> LoadSceneAsync(AssetReference reference, CancellationToken cancellation) => reference is SceneReference
        ? LoadSceneAsync(reference.Name, additive: true, cancellation)
        : Wrap(
            $"Failed to load {reference} as a scene: ",
            () => world.Scenes.Load(reference.Name, (root, _, token) => BuildIn(root, reference, token), additive: true, cancellation: cancellation)
                .Completion);

    /// <param name="name">Under which the scene is registered.</param>
    public Task<Scene> LoadSceneAsync(string name, bool additive, CancellationToken cancellation) =>
        Wrap($"Failed to load the scene {name}: ", () => world.Scenes.Load(name, additive, cancellation: cancellation).Completion);

    private static string Failure(AssetReference reference) => $"Operation failed for {reference}. Error: ";

    private static async Task<T> Wrap<T>(string prefix, Func<Task<T>> body)
    {
        try
        {
            return await body();
        }
        catch (Exception exception) when (exception is not (OperationCanceledException or ObjectDisposedException))
        {
            throw new ContentLoadException(prefix + exception.Message, exception);
        }
    }

    private Task<object[]> LoadContentAsync(AssetReference reference, IReadOnlyCollection<ContentKey> keys, CancellationToken cancellation) =>
        Wrap(Failure(reference), () => content.LoadAllAsync(keys, cancellation: cancellation));

    private async Task BuildIn(SceneObject scene, AssetReference reference, CancellationToken cancellation)
    {
        var template = await LoadTemplateAsync(reference, cancellation);
        template.Build(new SceneObject(template.Name, scene.Transform));
    }
}
