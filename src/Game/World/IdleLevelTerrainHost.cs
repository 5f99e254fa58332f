using Engine.Content;
using Game.World;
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
    private CancellationTokenSource? loading;

    /// <summary>The root of the level that stands; null when there is none.</summary>
    public Transform? ContentRoot => LevelSceneRoots.FindContentRoot(level);

    /// <summary>
    /// Replaces the level, also one that still loads: its load is cancelled. Most of the work runs on other threads. What fails
    /// is thrown, and then there is no level, as after a cancellation.
    /// </summary>
    public async Task SpawnTerrainAsync(LevelTerrainRequest request, CancellationToken cancellation)
    {
        ClearTerrain();
        if (CurrentWhirlix.Instance.Controller is { HasLaunched: true } whirlix)
            whirlix.Hold();

        using var life = CancellationTokenSource.CreateLinkedTokenSource(cancellation, DestroyToken);
        loading = life;
        try
        {
            level = await ProjectBuilder.LoadGameSceneAdditiveAsync(request.ContainerKey, request.AssetKey, life.Token);
            CompleteRules(request.AssetKey);
        }
        catch (KeyNotFoundException exception) when (request.ContainerKey == LevelTerrainRequest.Levels)
        {
            throw new ContentException($"There is no level '{request.AssetKey}': '{LevelScenes.FileName(request.AssetKey)}' is missing.", exception);
        }
        finally
        {
            if (loading == life)
                loading = null;
        }
    }

    public void ClearTerrain()
    {
        loading?.Cancel();
        if (level is not null)
            ProjectBuilder.UnloadGameScene(level);

        level = null;
    }

    protected override void OnDestroyed() => ClearTerrain();

    /// <summary>A level that no file describes, such as an object from a template, brings no more than its course.</summary>
    private void CompleteRules(string name)
    {
        if (ContentRoot?.Object.GetInChildren<FinishLine>() is not null)
            return;

        if (ContentRoot?.Object.GetInChildren<LevelCourse>() is { } course)
            LevelScenes.AddRules(name, course);
        else
            GameLog.Warning($"[IdleLevelTerrainHost] Level '{name}' has no LevelCourse, and so neither a finish nor an end for those who fall.");
    }
}
