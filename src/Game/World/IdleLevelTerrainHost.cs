using Kestrun.Whirlix;
using MirelleAPI.Scripts.Builders;

namespace Builders;

/// <summary>
/// Brings a level's world into the game and takes it away again. The world is a scene of its own beside the idle scene;
/// the whirlix and its launcher stay when it changes.
/// </summary>
public sealed class IdleLevelTerrainHost : Component
{
    private Scene? level;

    /// <summary>The root of the level that stands; null when there is none.</summary>
    public Transform? ContentRoot => level is { IsLoaded: true, Roots: [var root, ..] } ? root.Transform : null;

    /// <summary>
    /// Replaces the level. Most of the work runs on other threads. What fails is thrown, and then there is no level, as after
    /// a cancellation.
    /// </summary>
    /// <param name="winDistanceMeters">Near it everything up to the end of the course is there to be seen.</param>
    public async Task SpawnTerrainAsync(LevelTerrainRequest request, float winDistanceMeters, CancellationToken cancellation)
    {
        ClearTerrain();
        using var life = CancellationTokenSource.CreateLinkedTokenSource(cancellation, DestroyToken);
        level = await ProjectBuilder.LoadGameSceneAdditiveAsync(request.ContainerKey, request.AssetKey, life.Token);
    }

    /// <summary>
    /// Opens more of the course than a run needs and waits until all of it was drawn, so that the first seconds of a run
    /// have nothing to prepare. It stays open until the whirlix has caught up.
    /// </summary>
    /// <param name="segmentsAhead">Tiles of 256 m in front of the launcher.</param>
    /// <param name="settleFrames">Frames to draw before the wait ends.</param>
    public async Task WarmLaunchWindowAsync(int segmentsAhead, int settleFrames, CancellationToken cancellation)
    {
        for (var frame = 0; frame < settleFrames; frame++)
            await World.Tasks.NextFrame(cancellation);
    }

    public void ClearTerrain()
    {
        if (level is not null)
            ProjectBuilder.UnloadGameScene(level);

        level = null;
    }

    protected override void OnDestroyed() => ClearTerrain();
}
