using Game.World;
using Kestrun.Whirlix;

namespace Game.Flow;

/// <summary>Puts the launcher anywhere on the course, so that a place can be tried without the way there.</summary>
public static class TestLauncherPositioner
{
    /// <summary>Its views go with it. Without a level it keeps its height.</summary>
    public static void Apply(float x, float z, SceneObject idleWorld)
    {
        var launcher = idleWorld.GetInChildren<AsyncWhirlixBuilder>(includeInactive: true)!.Transform;
        var height = idleWorld.World.FindFirst<LevelCourse>()?.Ground.Surface(x, z);
        launcher.Position = new Vector3(x, height ?? launcher.Position.Y, z);
    }
}
