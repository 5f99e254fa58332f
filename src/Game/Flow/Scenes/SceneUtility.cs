using Game.Levels;

namespace Game.Flow;

/// <summary>The scenes that the game consists of. New objects without a parent go to the active one.</summary>
public static class SceneUtility
{
    public const string PreInitSceneName = "Pre-Init";
    public const string InitSceneName = "Init";
    public const string MainSceneName = "Main";

    public static bool IsLevelScene(Scene? scene) =>
        scene is { IsLoaded: true } && LevelAssetKey.IsOfLevel(scene.Name);

    public static bool IsMainSceneLoaded(GameWorld world) => world.Scenes.Find(MainSceneName) is not null;

    /// <returns>False for a scene that isn't loaded. Then nothing changes.</returns>
    public static bool ActivateScene(Scene? scene)
    {
        if (scene is not { IsLoaded: true })
            return false;

        scene.World.Scenes.Active = scene;
        return true;
    }

    /// <inheritdoc cref="ActivateScene"/>
    public static bool ActivateMainScene(GameWorld world) => ActivateScene(world.Scenes.Find(MainSceneName));

    /// <summary>For what makes objects that are to outlive the level, also while the level is the active scene.</summary>
    public static T RunWithMainSceneActive<T>(GameWorld world, Func<T> work)
    {
        var before = world.Scenes.Active;
        if (!IsLevelScene(before) || !ActivateMainScene(world))
            return work();

        try
        {
            return work();
        }
        finally
        {
            ActivateScene(before);
        }
    }

    /// <inheritdoc cref="RunWithMainSceneActive{T}"/>
    public static void RunWithMainSceneActive(GameWorld world, Action work) => RunWithMainSceneActive(world, () =>
    {
        work();
        return true;
    });
}
