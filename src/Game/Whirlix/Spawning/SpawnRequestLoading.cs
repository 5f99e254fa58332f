using Engine.Content;
using MirelleAPI.Scripts.Builders;
using MirelleAPI.Scripts.Utils;

namespace Kestrun.Whirlix;

public static class SpawnRequestLoading
{
    /// <summary>
    /// What a level asks for or, when that can't be loaded, the game's standard one: without a whirlix and a launcher there
    /// is no game.
    /// </summary>
    /// <returns>The object, and the request that brought it.</returns>
    public static async Task<(SceneObject Instance, WhirlixSpawnRequest Served)> LoadAsync(
        this WhirlixSpawnRequest request, WhirlixSpawnRequest standard, GameWorld world, CancellationToken cancellation)
    {
        var configuration = world.Settings<WhirlixBuilderConfiguration>();
        for (var left = configuration.EnableRetry ? configuration.MaxRetryCount : 0; ; left--)
        {
            try
            {
                return (await ProjectBuilder.GetGameAssetAsync(request.ContainerKey, request.AssetKey, cancellation), request);
            }
            catch (Exception exception) when (left > 0 && exception is (ContentLoadException or KeyNotFoundException))
            {
                // The standard one may have failed itself, as when a virus scanner holds a file for a moment.
                var next = request.AssetKey == standard.AssetKey ? "it will be tried once more" : $"'{standard.AssetKey}' takes its place";
                if (configuration.ShowDebugLogs)
                    GameLog.Exception(exception, $"[Spawning] '{request.AssetKey}' can't be loaded; {next}.");

                request = standard;
                await world.Tasks.Delay(configuration.RetryDelay, ClockKind.Unscaled, cancellation);
            }
        }
    }
}
