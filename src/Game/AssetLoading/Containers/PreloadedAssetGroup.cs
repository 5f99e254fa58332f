using Game.AssetLoading;
using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Containers;

/// <summary>
/// Objects that exist before the game starts and outlive every scene. They come in waves: all assets of an order are loaded
/// side by side, then one object a frame is made of them, then the next order follows.
/// </summary>
public sealed class PreloadedAssetGroup
{
    public IReadOnlyList<ObjectReferenceByOrder> Container { get; init; } = [];

    internal async Task<SceneObject[]> PreloadAssetsAsync(
        ContentDelivery delivery, ObjectFactory factory, FrameTasks tasks, IProgress<float>? progress, CancellationToken cancellation)
    {
        var instances = new List<SceneObject>(Container.Count);
        foreach (var wave in Container.GroupBy(entry => entry.ExecutionOrder).OrderBy(wave => wave.Key))
        {
            var templates = await Task.WhenAll(wave.Select(entry => delivery.LoadTemplateAsync(entry.Reference, cancellation)));
            foreach (var template in templates)
            {
                var instance = await factory.InstantiateAsync(template, cancellation);
                instance.KeepAcrossScenes();
                instances.Add(instance);
                progress?.Report((float)instances.Count / Container.Count);
                await tasks.NextFrame(cancellation);
            }
        }

        progress?.Report(1);
        GameLog.Info($"Preloaded {instances.Count} assets");
        return [.. instances];
    }
}

public sealed record ObjectReferenceByOrder(AssetReference Reference, int ExecutionOrder);
