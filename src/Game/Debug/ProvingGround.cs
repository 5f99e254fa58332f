using Engine.Content;
using Game.Flow;
using Scriptables;

namespace Game.Debug;

/// <summary>
/// The real game on a short course with a ramp, crates, cones, bushes and every kind of ground, to try out how things drive, look and
/// sound: <c>./play --scene proving-ground</c>.
/// </summary>
public static class ProvingGround
{
    public const string SceneName = "proving-ground";

    public static void Register(SceneManager scenes) => scenes.Register(SceneName, static (root, _, _) =>
    {
        root.World.Settings<GameSetttingsSO>().IsLevelTestLoopForced = true;
        BootScenes.BuildPreInit(root);
        return Task.CompletedTask;
    });
}
