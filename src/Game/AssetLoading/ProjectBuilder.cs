using System.Reflection;
using Engine.Content;
using Game.AssetLoading;
using MirelleAPI.Scripts.Containers;
using MirelleAPI.Scripts.Utils;

namespace MirelleAPI.Scripts.Builders;

/// <summary>
/// The asset loader. Everybody asks its static operations for objects, sounds and scenes by container and key; the one
/// component behind them outlives every scene. <see cref="Initialize"/> runs at the start, behind the loading bar.
/// </summary>
public sealed partial class ProjectBuilder : Component
{
    /// <summary>Share of the loading bar that stands for the start of the loader itself.</summary>
    internal const float StartShare = 0.15f;

    private static ProjectBuilder? current;

    private ContentDelivery delivery = null!;
    private ObjectFactory factory = null!;

    public required Assets GameAssets { get; init; }

    /// <summary>True once <see cref="Initialize"/> has completed.</summary>
    public bool IsInitialized { get; private set; }

    private static ProjectBuilder Current =>
        current.OrNull() ?? throw new InvalidOperationException("Assets can't be loaded before there is a ProjectBuilder.");

    /// <param name="templates">Where the game's templates are.</param>
    public static ProjectBuilder Create(GameWorld world, Assembly templates) =>
        new SceneObject("ProjectBuilder", world.Scenes.Persistent)
            .Add(new ProjectBuilder { GameAssets = AssetCatalogue.Create(world, templates) });

    /// <summary>Makes the objects that must exist before the game starts.</summary>
    /// <param name="progress">Gets 0 to 1, never less than before.</param>
    public async Task Initialize(IProgress<float>? progress = null)
    {
        progress?.Report(0);
        if (World.Get<ContentStore>().Index.Files.Count == 0)
            throw new ContentLoadException("Initialization failed: there are no content files.");

        progress?.Report(StartShare);
        var preloading = new PreloadProgress(progress);
        await GameAssets.PreloadedAssetGroup.PreloadAssetsAsync(delivery, factory, World.Tasks, preloading, DestroyToken);
        IsInitialized = true;
    }

    /// <summary>Begins to free everything that nobody uses; a good moment is between two scenes.</summary>
    public void ReleaseUnusedAssets() => delivery.UnloadUnusedAssets();

    protected override void OnCreated()
    {
        delivery = new ContentDelivery(World);
        factory = new ObjectFactory(World);
        current = this;
    }

    protected override void OnDestroyed() => delivery.ReleaseAllAssets();

    private sealed class PreloadProgress(IProgress<float>? whole) : IProgress<float>
    {
        public void Report(float value) => whole?.Report(StartShare + ((1 - StartShare) * Numbers.Clamp01(value)));
    }
}
